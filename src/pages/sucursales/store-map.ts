import type { Coordinates } from '@platform/location';
import type { PhysicalStore } from '@services/api/records/store';
import type { Chain } from '@services/foundation/chains';
import { storeNameOf } from '@services/shop/nearest-store';
import { icon, LayerGroup, Map as LeafletMap, Marker, TileLayer } from 'leaflet';
import { settings } from '../../settings';

const ZOOM = 13;
const PIN = 50;
const CHOSEN_PIN = 66;

/** A store with the chain that it belongs to. */
export interface ShownStore extends PhysicalStore {
  chain: Chain;
}

/** Whether the servers know where the store is. */
export const hasPlace = (store: ShownStore) => !!Number(store.latitude) && !!Number(store.longitude);
export const placeOf = ({ latitude, longitude }: ShownStore): Coordinates => ({
  lat: Number(latitude),
  lng: Number(longitude),
});

const SEARCHED_PLACE = {
  icon: icon({ iconUrl: 'assets/img/searched-place.svg', iconSize: [32, 40], iconAnchor: [16, 40] }),
  alt: 'Lugar buscado',
  interactive: false,
  keyboard: false,
};
const pinIcon = ({ pin }: Chain, size: number) =>
  icon({ iconUrl: pin, iconSize: [size, size], iconAnchor: [size / 2, size] });

/** The map with the user's position and the pins of the stores. */
export class StoreMap {
  private readonly map: LeafletMap;
  private readonly pins = new LayerGroup();
  private readonly markers = new Map<ShownStore, Marker>();
  private chosen: ShownStore | null = null;
  private readonly me = new Marker([0, 0], {
    icon: icon({ iconUrl: 'assets/img/current-location.svg', iconSize: [28, 28] }),
    alt: 'Tu ubicación',
    interactive: false,
    keyboard: false,
  });

  constructor(element: HTMLElement, centre: Coordinates, moved: () => void) {
    this.map = new LeafletMap(element, { attributionControl: false, zoomControl: false })
      .setView(centre, ZOOM)
      .addLayer(new TileLayer(settings.map.tiles, { minZoom: 10, maxZoom: 17 }))
      .addLayer(this.pins);
    this.map.on('dragend', moved).on('move', () => this.drawPins());
  }

  get centre(): Coordinates {
    return this.map.getCenter();
  }

  showMe(place: Coordinates): void {
    this.me.setLatLng(place).addTo(this.map);
  }

  /**
   * Moves the map to a place. `covered` is the height of what covers the bottom of the map: the place is shown above
   * it.
   */
  look(place: Coordinates, covered = 0, zoom = this.map.getZoom()): void {
    const point = this.map.project(place, zoom).add([0, covered / 2]);
    this.map.setView(this.map.unproject(point, zoom), zoom);
  }

  lookAround(place: Coordinates): void {
    this.look(place, 0, ZOOM);
  }

  /** Replaces the stores on the map. `searched` marks the place near which they were searched. */
  showStores(stores: ShownStore[], tapped: (store: ShownStore) => void, searched?: Coordinates): void {
    this.pins.clearLayers();
    this.markers.clear();
    if (searched) new Marker(searched, SEARCHED_PLACE).addTo(this.pins);
    for (const store of stores.filter(hasPlace)) {
      const marker = new Marker(placeOf(store), { icon: pinIcon(store.chain, PIN), alt: storeNameOf(store) });
      marker.on('click', () => tapped(store));
      this.markers.set(store, marker);
    }
    this.drawPins();
  }

  /** Highlights the pin of a store. With null, no pin is highlighted. */
  choose(chosen: ShownStore | null): void {
    if (this.chosen) this.changePin(this.chosen, PIN, 0);
    if (chosen) this.changePin(chosen, CHOSEN_PIN, 1000);
    this.chosen = chosen;
  }

  remove(): void {
    this.map.remove();
  }

  /** Draws the pins in and around the visible part of the map. To draw hundreds at once takes too long. */
  private drawPins(): void {
    const around = this.map.getBounds().pad(0.5);
    for (const marker of this.markers.values()) if (around.contains(marker.getLatLng())) marker.addTo(this.pins);
  }

  private changePin(store: ShownStore, size: number, zIndex: number): void {
    this.markers.get(store)?.setIcon(pinIcon(store.chain, size)).setZIndexOffset(zIndex);
  }
}
