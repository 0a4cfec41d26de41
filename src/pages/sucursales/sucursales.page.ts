import {
  afterNextRender,
  afterRenderEffect,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { type Coordinates, Geolocation } from '@platform/location';
import { NavigationApp } from '@platform/navigation-app';
import { type PlacePrediction, Places } from '@platform/places';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { getDistanceBetweenPoints } from '@services/foundation/values';
import { chains } from '@services/foundation/chains';
import { storeNameOf } from '@services/shop/nearest-store';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { catchError, firstValueFrom, of, Subject, switchMap, timer } from 'rxjs';
import { ListadoItemsDragComponent } from './listado-items-drag.component';
import { hasPlace, placeOf, type ShownStore, StoreMap } from './store-map';

/** How far the user must drag the map until stores are searched again, in kilometres. */
const FAR = 20;
/** How long the user must stop typing until cities are searched, in milliseconds. */
const TYPING_PAUSE = 250;
/** Accepts a position of any age, so that the phone responds immediately. */
const POSITION: PositionOptions = { enableHighAccuracy: true, maximumAge: Infinity };

/** Shows the stores of both chains on a map: near the phone, near a city, or where the user has dragged the map. */
@Component({
  selector: 'page-sucursales',
  imports: [
    IconComponent,
    IonContent,
    ListadoItemsDragComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './sucursales.page.html',
  styleUrl: './sucursales.page.css',
  // The map creates elements of its own, which need the styles too.
  encapsulation: ViewEncapsulation.None,
})
export class SucursalesPage {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly geolocation = inject(Geolocation);
  private readonly navigationApp = inject(NavigationApp);
  private readonly places = inject(Places);
  private readonly servers = inject(Servers);
  private readonly taptic = inject(TapticEngineProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly ground = viewChild.required<ElementRef<HTMLElement>>('ground');
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly card = viewChild<ElementRef<HTMLElement>>('card');
  private readonly page = thisPage();

  /** The stores on the map, or null until some have been found. */
  protected readonly totalStores = signal<ShownStore[] | null>(null);
  protected readonly showListado = signal(false);
  protected readonly tiendaSeleccionada = signal<ShownStore | null>(null);
  /** Cities that start with the text in the search field. Null when the field is empty. */
  protected readonly predictions = signal<PlacePrediction[] | null>(null);
  protected readonly predictionsFailed = signal(false);
  private readonly typed = new Subject<string>();

  private map?: StoreMap;
  /** The place where stores were last searched. */
  private lookedAt?: Coordinates;
  private geopositionActual?: Coordinates;
  private searches = 0;

  protected readonly nameOf = storeNameOf;
  protected readonly hasPlace = hasPlace;
  protected readonly digitsOf = (phone?: string) => phone?.replace(/[^\d+]/g, '');

  constructor() {
    inject(DestroyRef).onDestroy(() => this.map?.remove());
    afterNextRender(() => void this.locate());
    this.page.onBack(() => {
      if (this.showListado()) this.showListado.set(false);
      else if (this.tiendaSeleccionada()) this.tiendaSeleccionada.set(null);
      else void this.page.back();
    });
    this.typed
      .pipe(
        // An empty text has no delay, and also cancels the search for the previous text.
        switchMap((text) =>
          text.trim() ? timer(TYPING_PAUSE).pipe(switchMap(() => this.places.predictions(text))) : of(null),
        ),
        catchError((_, again) => {
          this.predictions.set([]);
          this.predictionsFailed.set(true);
          return again;
        }),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        this.predictions.set(found);
        this.predictionsFailed.set(false);
      });
    // Move the map so that the chosen store is visible above its card.
    afterRenderEffect(() => {
      const store = this.tiendaSeleccionada();
      const covered = this.card()?.nativeElement.offsetHeight;
      untracked(() => {
        this.map?.choose(store);
        if (store && hasPlace(store) && covered) this.map?.look(placeOf(store), covered);
      });
    });
  }

  /** Shows the stores near the phone. */
  protected async locate(): Promise<void> {
    this.clearSearch();
    this.tiendaSeleccionada.set(null);
    const found = await this.servers.ask(
      async () => {
        this.geopositionActual = await this.geolocation.currentPosition(POSITION).catch(() => this.geopositionActual);
        if (!this.geopositionActual) return null;
        this.showMap(this.geopositionActual);
        this.map?.showMe(this.geopositionActual);
        return this.findStores(this.geopositionActual);
      },
      { explain: () => this.offerRetry(() => this.locate()) },
    );
    if (found?.length) this.showStores(found);
    else if (found) this.say('sucursales-title', 'sucursales-no-encontradas');
    else if (found === null) this.say('ha-ocurrido-algo-inesperado', 'no-fue-posible-obtener-su-posicion-actual');
  }

  protected onInputSearchBar(text: string): void {
    this.tiendaSeleccionada.set(null);
    this.typed.next(text);
  }

  /** Called on Enter. The suggestions on the screen may still be those for an earlier text. */
  protected search(event: Event): void {
    event.preventDefault();
    const text = this.field().nativeElement.value.trim();
    if (text) void this.seleccionarLugar(text);
  }

  /** Shows the stores near a suggested city. For a text, that is the first city that the search suggests for it. */
  protected async seleccionarLugar(wanted: PlacePrediction | string): Promise<void> {
    this.field().nativeElement.blur();
    const answer = await this.servers.ask(
      async () => {
        const city = typeof wanted === 'string' ? (await this.places.predictions(wanted)).at(0) : wanted;
        const place = city && (await this.places.find(city));
        return { city, place, found: place ? await this.findStores(place) : [] };
      },
      { explain: () => this.offerRetry(() => this.seleccionarLugar(wanted)) },
    );
    if (!answer) return;
    const { city, place, found } = answer;
    if (!place || !found.length) return this.say('sucursales-title', 'sucursales-no-encontradas');
    this.clearSearch(city?.description);
    this.showMap(place);
    this.showStores(found, place);
  }

  /** Opens or closes the list. Without any store to list, searches again first. */
  protected async mostrarListado(): Promise<void> {
    this.tiendaSeleccionada.set(null);
    if (!this.totalStores()) await this.locate();
    if (this.totalStores()) this.showListado.update((shown) => !shown);
  }

  protected select(store: ShownStore): void {
    this.showListado.set(false);
    this.tiendaSeleccionada.set(store);
  }

  protected comoLLegar(store: ShownStore): void {
    this.taptic.impact();
    this.navigationApp.showWay(placeOf(store), this.geopositionActual);
  }

  protected addressOf({ addressLine = [], postalCode, city, stateOrProvinceName, country }: ShownStore): string {
    const parts = [...addressLine, postalCode, city, stateOrProvinceName, country];
    return parts.flatMap((part) => part?.trim() || []).join(', ');
  }

  /** Moves the map to a place. The first call creates the map. */
  private showMap(place: Coordinates): void {
    this.lookedAt = place;
    if (this.map) return this.map.lookAround(place);
    const ground = this.ground().nativeElement;
    this.map = new StoreMap(ground, place, () => void this.onDragEndMap());
  }

  private async onDragEndMap(): Promise<void> {
    const { centre } = this.map!;
    if (getDistanceBetweenPoints(this.lookedAt!, centre, 'km') < FAR) return;
    this.lookedAt = centre;
    const search = this.searches + 1;
    const found = await this.findStores(centre).catch(() => []);
    // If another search was started in the meantime, its result is the one to show.
    if (found.length && search === this.searches) this.showStores(found, centre);
  }

  /** Returns the stores of both chains. If one chain doesn't respond, returns those of the other, or fails without any. */
  private async findStores({ lat, lng }: Coordinates): Promise<ShownStore[]> {
    this.searches++;
    const position = { coords: { latitude: lat, longitude: lng } };
    const answers = await Promise.allSettled(
      chains.map(async (chain) => {
        const { PhysicalStore = [] } = await firstValueFrom(this.api.findStores(position, chain.storeId));
        return PhysicalStore.map((store) => this.fromHere({ ...store, chain }));
      }),
    );
    const found = answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : []));
    if (!found.length && answers.some(({ status }) => status === 'rejected')) throw new Error('Stores unknown');
    return found;
  }

  /** The servers say how far a store is from the searched place. Customers want to know how far it is from them. */
  private fromHere(store: ShownStore): ShownStore {
    const here = this.geopositionActual;
    const known = here && hasPlace(store);
    return { ...store, distance: known ? `${getDistanceBetweenPoints(here, placeOf(store), 'km')}` : undefined };
  }

  private showStores(stores: ShownStore[], searched?: Coordinates): void {
    this.totalStores.set(stores);
    this.map?.showStores(stores, (store) => this.select(store), searched);
  }

  private say(title: string, message: string): void {
    void this.alerts.accept(this.translate.instant(title), this.translate.instant(message));
  }
  private async offerRetry(search: () => Promise<void>): Promise<void> {
    const answer = await this.alerts.cancelOk('', 'No pudimos cargar las tiendas', 'intentar-de-nuevo');
    if (answer === SIMPLE_ALERT_OK) await search();
  }

  private clearSearch(text = ''): void {
    this.field().nativeElement.value = text;
    this.typed.next('');
  }
}
