import { Component, computed, inject, input, signal } from '@angular/core';
import { NavigationApp } from '@platform/navigation-app';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { StoreWithStock } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { withoutAccents } from '@services/foundation/values';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { ProductLineComponent } from '@ui-kit/components/product-line/product-line.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { map } from 'rxjs';
import { comingDays, openingNow } from './opening-hours';

export interface OtherStoresStockNavParams {
  /** The size that is missing in the store where the user is. */
  producto: CatalogEntryView;
  parentProducto: CatalogEntryView;
  /** The stores that have the size, nearest first. */
  physicalStores: StoreWithStock[];
  /** The sizes that are sold online. */
  enLinea: { partNumber?: string }[];
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DisponibiliddEnOtrasTiendasFisicasPage: OtherStoresStockNavParams;
  }
}

/**
 * A sheet with the nearby stores that have a size. If there are none, the user can buy the size online or, if that
 * isn't possible either, ask for a message when it is available. Closes with the role "close" or "agregarCarrito".
 */
@Component({
  selector: 'page-disponibilidd-en-otras-tiendas-fisicas',
  imports: [IconComponent, ProductLineComponent, TranslatePipe],
  templateUrl: './disponibilidd-en-otras-tiendas-fisicas.page.html',
  styleUrl: './disponibilidd-en-otras-tiendas-fisicas.page.css',
})
export class DisponibiliddEnOtrasTiendasFisicasPage {
  readonly params = input.required<OtherStoresStockNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly navigationApp = inject(NavigationApp);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);
  protected readonly page = thisPage();

  /** The id of the store whose opening hours for the week are shown. */
  protected readonly unfolded = signal<string | null>(null);
  protected readonly soldOnline = computed(() =>
    this.params().enLinea.some(({ partNumber }) => partNumber === this.params().producto.partNumber),
  );
  protected readonly stores = computed(() => {
    const now = new Date();
    return this.params().physicalStores.map(({ id, name, distance, stock, lat, lon, hours = '' }) => ({
      id,
      name,
      distance: this.distanceText(distance),
      stock: this.stockText(Number(stock)),
      place: { lat: Number(lat), lng: Number(lon) },
      ...(typeof hours === 'string'
        ? { hours, opening: null, week: [] }
        : { hours: '', opening: openingNow(hours, now), week: comingDays(hours, now) }),
    }));
  });

  /** Returns an empty text if the number isn't known. */
  private stockText(pieces: number): string {
    if (Number.isNaN(pieces)) return '';
    return pieces === 1 ? 'Solo queda un producto' : `${Math.round(pieces)} productos`;
  }
  private distanceText(distance: StoreWithStock['distance'] | undefined): string {
    const km = Number.parseFloat(String(distance));
    if (Number.isNaN(km)) return 'Distancia no disponible';
    const text = km < 1 ? `${Math.round(km * 1000)} m.` : `${Math.round(km)} km.`;
    return this.translate.fill(this.translate.instant('a-x-distancia-de-tu-ubicacion'), { distance: text });
  }

  protected comoLlegar(place: { lat: number; lng: number }): void {
    this.navigationApp.showWay(place);
  }

  protected async notificarme(): Promise<void> {
    if (!this.globalVars.logged) await this.navigation.openModal('TabsInicioRegistroPage');
    if (!this.globalVars.logged) return;
    const { producto, parentProducto } = this.params();
    const valueOf = (name: string) => producto.attributes?.find(({ identifier }) => identifier === name)?.values?.[0];
    const form = {
      talla: valueOf('Talla')?.value ?? '',
      partNumber: parentProducto.partNumber,
      publico: withoutAccents(valueOf('Genero')?.identifier),
      tipo: withoutAccents(valueOf('Familia')?.identifier),
      correo: this.globalVars.person?.logonId ?? '',
      suscripcion: false,
    };
    if (!(await this.servers.ask(() => this.api.notificarDisponibilidad(form).pipe(map(() => true))))) return;
    await this.alerts.accept('', this.translate.instant('notificacion-disponibilidad-enviada'));
    await this.page.close(undefined, 'close');
  }
}
