import { afterNextRender, Component, ElementRef, inject, Injector, input, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NavigationApp } from '@platform/navigation-app';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { InventoryStore } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { TranslateProvider } from '@services/foundation/translate';
import { Servers } from '@services/shop/servers';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PickComponent } from '@ui-kit/components/pick/pick.component';
import type { PickerItem } from '@ui-kit/components/picker/pickers';
import { ProductLineComponent } from '@ui-kit/components/product-line/product-line.component';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { distinctUntilChanged } from 'rxjs';
import { placeName, StorePlaces } from './store-places';

export interface StoreStockNavParams {
  /** The size to look for. */
  producto: CatalogEntryView;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DisponibilidadTiendasPage: StoreStockNavParams;
  }
}

type StoreRow = NonNullable<InventoryStore['response']['data']>[number];

/** Shows how many pieces of a size the stores of a city have. */
@Component({
  selector: 'page-disponibilidad-tiendas',
  imports: [
    IonContent,
    ReactiveFormsModule,
    FormFieldComponent,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    PickComponent,
    ProductLineComponent,
    TranslatePipe,
  ],
  providers: [StorePlaces],
  templateUrl: './disponibilidad-tiendas.page.html',
  styles: `
    .stock {
      padding-top: 0;
      padding-bottom: 0;
    }
    .stock > * {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--s4);
      min-height: 52px;
    }
    .stock .way {
      flex: 0 1 auto;
    }
    .stock > * + * {
      border-top: 1px solid var(--line);
    }
  `,
})
export class DisponibilidadTiendasPage {
  readonly params = input.required<StoreStockNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly injector = inject(Injector);
  private readonly navigationApp = inject(NavigationApp);
  private readonly places = inject(StorePlaces);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);
  private readonly results = viewChild<ElementRef<Element>>('results');

  protected readonly form = inject(NonNullableFormBuilder).group({ state: '', city: '', onlyInStock: false });
  protected readonly states = signal<PickerItem[]>([]);
  protected readonly cities = signal<PickerItem[]>([]);
  /** The list that could not be loaded. */
  protected readonly failed = signal<'states' | 'cities' | null>(null);
  /** True when the chosen state has no city with stores. */
  protected readonly noCities = signal(false);
  protected readonly tiendas = signal<StoreRow[]>([]);

  constructor() {
    const { state, city } = this.form.controls;
    state.valueChanges.pipe(distinctUntilChanged(), takeUntilDestroyed()).subscribe(() => this.loadCities());
    // The stores that were found are in another place.
    city.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.tiendas.set([]));
    void this.loadStates();
  }

  protected async loadStates(): Promise<void> {
    this.failed.set(null);
    try {
      const states = await this.places.states();
      this.states.set(states.map((state) => ({ text: placeName(state), value: state.uniqueID })));
      this.form.controls.state.setValue(states[0].uniqueID);
    } catch {
      this.failed.set('states');
    }
  }

  protected async loadCities(): Promise<void> {
    const { state, city } = this.form.controls;
    const chosen = state.value;
    const isOutdated = () => state.value !== chosen;
    this.failed.set(null);
    this.noCities.set(false);
    this.cities.set([]);
    city.setValue('');
    try {
      const cities = (await this.places.cities(chosen)).map(placeName);
      if (isOutdated()) return;
      this.cities.set(cities.map((name) => ({ text: name, value: name })));
      this.noCities.set(!cities.length);
      city.setValue(cities[0] ?? '');
    } catch {
      if (!isOutdated()) this.failed.set('cities');
    }
  }

  protected async onClickBuscar(): Promise<void> {
    const { state, city, onlyInStock } = this.form.getRawValue();
    const request = {
      sku: this.params().producto.partNumber,
      state: this.states().find(({ value }) => value === state)?.text ?? '',
      city,
      showBy: onlyInStock ? '1' : '0',
    } as const;
    const answer = await this.servers.ask(() => this.api.getDisponibilidadTienda(request));
    if (!answer) return this.tiendas.set([]);
    const { response, msg } = answer;
    if (!response.data?.length) {
      return void this.alerts.accept('', msg || this.translate.instant('mensaje-error-tiendas-disponibles'));
    }
    this.tiendas.set(response.data);
    const show = () => this.results()?.nativeElement.scrollIntoView({ behavior: 'smooth' });
    afterNextRender(show, { injector: this.injector });
  }

  protected onClickTienda({ latitud, longitud }: StoreRow): void {
    this.navigationApp.showWay({ lat: Number(latitud), lng: Number(longitud) });
  }
}
