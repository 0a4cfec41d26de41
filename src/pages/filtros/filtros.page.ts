import { Component, computed, input, linkedSignal, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { FacetView, ProductListQuery } from '@services/api/records/catalogue';
import { AppConstants } from '@services/foundation/constants';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { thisPage } from '@services/foundation/this-page';
import { wait } from '@services/foundation/values';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { BtnClickActiveDirective } from '@ui-kit/directives/btn-click-active.directive';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { type FilterGroup, filterGroups } from './filter-groups';

export interface FiltrosNavParams {
  /** The query of the list. The page returns it with the user's changes. */
  paramsProductos: ProductListQuery;
  facetsProductos: FacetView[];
  /** Loads what the user can choose from when no filter is set. */
  allFacets: () => Promise<FacetView[]>;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    FiltrosPage: FiltrosNavParams;
  }
  interface PageAnswers {
    FiltrosPage: Pick<FiltrosNavParams, 'paramsProductos'>;
  }
}

/** The range of the price slider, and its step. */
const PRICES = { min: 100, max: 10_000, step: 100 };

/** Sorts and filters a product list. */
@Component({
  selector: 'page-filtros',
  imports: [IonContent, BtnClickActiveDirective, IconComponent, MoneyFormatPipe, PageHeaderComponent, TranslatePipe],
  templateUrl: './filtros.page.html',
  styleUrl: './filtros.page.css',
})
export class FiltrosPage {
  readonly params = input.required<FiltrosNavParams>();

  private readonly page = thisPage<'FiltrosPage'>();
  private readonly groupsOf = filterGroups();

  protected readonly orders = [
    { code: AppConstants.ORDER_BY_RELEVANCE, text: 'filtro-relevancia' },
    { code: AppConstants.ORDER_BY_NEWEST, text: 'mas-nuevo' },
    { code: AppConstants.ORDER_BY_PRICE_LOW, sign: '$', label: 'Menor precio primero' },
    { code: AppConstants.ORDER_BY_PRICE_HIGH, sign: '$$$', label: 'Mayor precio primero' },
  ];
  protected readonly prices = PRICES;

  protected readonly query = computed(() => this.params().paramsProductos);
  protected readonly order = linkedSignal(() => this.query().orderBy ?? AppConstants.ORDER_BY_RELEVANCE);
  /** Null until the user moves a knob of the price slider. The list isn't filtered by price then. */
  private readonly range = linkedSignal(() => {
    const { minPrice, maxPrice } = this.query();
    return minPrice || maxPrice ? { lower: Number(minPrice || 10), upper: Number(maxPrice || PRICES.max) } : null;
  });
  protected readonly bounds = computed(() => this.range() ?? { lower: 10, upper: PRICES.max });
  protected readonly chosen = linkedSignal<string[]>(() => this.query().facets ?? []);

  private readonly facets = linkedSignal(() => this.params().facetsProductos);
  protected readonly groups = computed(() => this.groupsOf(this.facets()));
  protected readonly open = signal<ReadonlySet<string>>(new Set());
  protected readonly canClear = computed(() => this.chosen().length > 0 || !!this.range());

  constructor() {
    this.page.onBack(() => {
      MPerformanceProvider.start(PerformanceMeasures.PRODUCTOS.DE_FILTROS.INTERFAZ);
      MPerformanceProvider.start(PerformanceMeasures.PRODUCTOS.DE_FILTROS.CONTENIDO);
      void this.page.back();
    });
  }
  ionViewDidEnter(): void {
    MPerformanceProvider.measure(PerformanceMeasures.FILTROS.INTERFAZ);
  }

  /** Moves one knob of the price slider. The knobs always stay at least one step apart. */
  protected move(knob: 'lower' | 'upper', slider: HTMLInputElement): void {
    const { lower, upper } = this.bounds();
    const value = Number(slider.value);
    const kept = knob === 'lower' ? Math.min(value, upper - PRICES.step) : Math.max(value, lower + PRICES.step);
    slider.value = String(kept);
    this.range.set({ lower, upper, [knob]: kept });
  }
  /** Returns the position of a price on the slider, from 0 to 1. */
  protected place(price: number): number {
    return Math.max(0, (price - PRICES.min) / (PRICES.max - PRICES.min));
  }

  protected async toggle(id: string, group: Element): Promise<void> {
    this.open.update((open) => new Set(open.has(id) ? [...open].filter((other) => other !== id) : [...open, id]));
    await wait(300); // until it has opened
    group.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  }
  /** Returns the labels of the entries that are chosen in a group. */
  protected chosenOf({ entries }: FilterGroup): string {
    const chosen = entries.filter(({ value }) => this.chosen().includes(value));
    return chosen.map(({ label }) => label).join(', ');
  }
  protected choose(value: string, on: boolean): void {
    this.chosen.update((values) => [...values.filter((other) => other !== value), ...(on ? [value] : [])]);
    if (!this.canClear()) void this.offerAll();
  }
  protected clear(): void {
    this.chosen.set([]);
    this.range.set(null);
    void this.offerAll();
  }
  /** The list still has its old filters, so what it offers fits only those. */
  private async offerAll(): Promise<void> {
    const all = await this.params()
      .allFacets()
      .catch(() => []);
    if (all.length) this.facets.set(all);
  }

  protected aplicarFiltros(): void {
    const { minPrice: _min, maxPrice: _max, ...query } = this.query();
    const range = this.range();
    const paramsProductos: ProductListQuery = {
      ...query,
      pageNumber: 1,
      orderBy: this.order(),
      facets: this.chosen(),
      ...(range && { minPrice: range.lower, maxPrice: range.upper }),
    };
    void this.page.close({ paramsProductos });
  }
}
