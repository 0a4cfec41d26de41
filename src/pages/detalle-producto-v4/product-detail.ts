import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { CatalogEntryView, ProductsAnswer } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { withoutAccents } from '@services/foundation/values';
import { Failures } from '@services/shop/failures';
import { HelperProvider } from '@services/shop/helper';
import { getPrecioOferta, idsOnline, type SkuValue } from '@services/shop/helper/catalogue';
import { shownPrices } from '@services/shop/helper/offers';
import { catchError, EMPTY, map, type Observable, of, type Subscription, switchMap, tap, throwError } from 'rxjs';
import type { ProductDetailNavParams } from './params';
import { productPictures } from './product-pictures';

/** A size that can be had: it has a SKU. */
export type Size = SkuValue & { id: string; partNumber: string };

const NOT_FOUND = { status: 404 };

/** The product of one page: what is known of it, which sizes sell online, and which of them is chosen. */
@Injectable()
export class ProductDetail {
  private readonly analytics = inject(AppsflyerProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly helper = inject(HelperProvider);
  private readonly lifetime = inject(DestroyRef);
  private readonly translate = inject(TranslateProvider);
  private readonly readPictures = productPictures();

  /** The chain whose product this is. */
  readonly storeId = this.globalVars.storeId as StoreId;
  private readonly params = signal<ProductDetailNavParams>({});
  /** The categories that led here. */
  readonly trail = computed(() => this.params().breadCrumbTrailEntryView ?? '');
  private loading?: Subscription;

  readonly state = signal<'loading' | 'shown' | 'missing' | 'failed'>('loading');
  /** The whole product, once it has come. */
  readonly product = signal<CatalogEntryView | null>(null);
  /** What can be shown: first what the caller knew of it. */
  readonly entry = computed(() => this.product() ?? this.params().known ?? null);
  readonly electronics = computed(
    () => !!this.entry()?.productoElectronico && this.translate.isActive('activo-productos-electronicos'),
  );
  readonly sellsOnline = computed(
    () => this.globalVars.ventaEnLinea === '1' && shownPrices(this.entry()?.price).display,
  );
  readonly pictures = signal<{ img: string }[]>([]);
  readonly sizes = computed(() => this.sizesOf(this.product()));
  /** What the shop adds to the price, as markup: undefined while it is on its way, null when there is nothing. */
  readonly priceNote = signal<string | null | undefined>(undefined);
  /** How the question stands which of them sell online. */
  readonly stock = signal<'loading' | 'shown' | 'failed'>('loading');
  readonly online = signal<Size[]>([]);

  /** By the person's own hand, or for him. */
  private readonly choice = signal<{ size: Size; own: boolean } | null>(null);
  readonly chosen = computed(() => this.choice()?.size ?? null);
  readonly ownChoice = computed(() => this.choice()?.own ?? false);

  /** There is nothing to choose from. */
  readonly singleSize = computed(() => {
    const plain = (text: string) => withoutAccents(text).toUpperCase();
    const name = plain(this.translate.instant('nombre-talla-unica'));
    return this.sizes().every(({ value }) => plain(value) === name);
  });
  /** The size that the screen marks as chosen. This one is ordered, and no other. */
  readonly marked = computed(() => {
    if (this.singleSize()) return this.online()[0] ?? null;
    return this.online().find(({ id }) => id === this.chosen()?.id) ?? null;
  });

  open(params: ProductDetailNavParams): Promise<void> {
    this.params.set(params);
    return this.load();
  }

  /** Asks for everything anew. What stands on the screen stays until the answer comes. */
  load(): Promise<void> {
    this.loading?.unsubscribe();
    if (this.state() !== 'shown') this.state.set('loading');
    this.readPriceNote();
    const entry = this.entry();
    if (entry) this.showPictures(entry);
    let answered = false;
    return new Promise((done) => {
      this.loading = this.find()
        .pipe(
          tap((product) => {
            this.show(product, answered);
            if (!entry || !this.helper.buildsAddresses()) this.showPictures(product);
            answered = true;
          }),
          // A kept copy is all there is then; its sizes are still on their way
          catchError((failure) => (answered ? EMPTY : throwError(() => failure))),
          switchMap(() => this.askStock()),
          takeUntilDestroyed(this.lifetime),
        )
        .subscribe({
          next: () => done(),
          error: (failure) => {
            this.fail(failure);
            done();
          },
        });
      this.loading.add(done);
    });
  }

  retryStock(): void {
    this.askStock().pipe(takeUntilDestroyed(this.lifetime)).subscribe();
  }

  /** A tap of the person, which nothing but another tap changes. */
  choose(size: Size): void {
    this.choice.set({ size, own: true });
  }
  /** Chooses for a person who hasn't, and never replaces a size that the screen marks. */
  suggest(size: Size | undefined): void {
    if (size && !this.ownChoice() && !this.marked()) this.choice.set({ size, own: false });
  }

  skuOf(size: Size): CatalogEntryView {
    return this.product()!.sKUs!.find(({ uniqueID }) => uniqueID === size.id)!;
  }

  private sizesOf(product: CatalogEntryView | null): Size[] {
    return product ? this.helper.getEntryAttr(product).filter((size): size is Size => !!size.id) : [];
  }

  private find(): Observable<CatalogEntryView> {
    const { id, partNumber } = this.params();
    // A kept copy shows at once, where nothing fresher does.
    const useCache = !this.entry();
    const byId = (key: string | number) => this.api.findProductById(String(key), useCache);
    const request: () => Observable<ProductsAnswer> = () => {
      if (id || id === 0) return byId(id);
      return partNumber ? this.api.findProductByPartNumber(partNumber, useCache) : throwError(() => NOT_FOUND);
    };
    return request().pipe(
      switchMap((answer) => {
        const [{ sKUs, parentCatalogEntryID }] = answer.catalogEntryView!;
        // A label or a message may name one size: its product is what can be shown.
        return !sKUs && parentCatalogEntryID ? byId(parentCatalogEntryID) : of(answer);
      }),
      map((answer) => {
        const product = answer.catalogEntryView![0];
        if (!this.sizesOf(product).length) throw NOT_FOUND;
        return product;
      }),
    );
  }

  private readPriceNote(): void {
    const name = this.translate.instant(`nombre-espot-partNumber-precio-producto-${this.storeId}`);
    const note = this.translate.isActive(`activo-${name}`) ? this.api.findByNameSpot(name) : of(null);
    note.pipe(catchError(() => of(null))).subscribe((markup) => this.priceNote.set(markup));
  }

  private show(product: CatalogEntryView, again: boolean): void {
    this.product.set(product);
    this.state.set('shown');
    if (again) return;
    this.analytics.trackContentView({
      af_price: getPrecioOferta(product),
      af_content_id: product.uniqueID,
      af_content_type: this.trail(),
    });
    // The script that fills <syndigo-powerpage> takes its pages from here.
    const page = window as { SYNDI?: string[] };
    if (this.globalVars.syndigoSrc) (page.SYNDI ??= []).push(product.partNumber);
  }

  private fail(failure: { status?: number }): void {
    if (failure?.status === NOT_FOUND.status) this.state.set('missing');
    else if (this.state() === 'loading') this.state.set('failed');
    else void this.failures.alert(failure);
  }

  /** Never fails: the page shows how it ended. */
  private askStock(): Observable<unknown> {
    const sizes = this.sizes();
    if (this.stock() === 'failed') this.stock.set('loading');
    return this.api.getInventoryAvailabilityByProductId(sizes.map(({ id }) => id)).pipe(
      tap((stock) => {
        const online = idsOnline(stock);
        this.online.set(sizes.filter(({ id }) => online.includes(id)));
        this.stock.set('shown');
        // The size that was opened, else the person's own.
        const own = this.globalVars.person?.attributes?.[0]?.pProfileAttrValue;
        const opened = sizes.find(({ id }) => id === this.params().known?.uniqueID);
        this.suggest(opened ?? sizes.find(({ value }) => value === own));
      }),
      catchError(() => {
        this.online.set([]);
        this.stock.set('failed');
        return of(null);
      }),
    );
  }

  /** A picture stays until there is at least another in its place. */
  private showPictures(product: CatalogEntryView): void {
    this.readPictures(product)
      .pipe(takeUntilDestroyed(this.lifetime))
      .subscribe(({ pictures, complete }) => {
        // Where there is none at all, the empty address shows the shop's "no picture".
        const shown = complete && !pictures.length ? [''] : pictures;
        if (complete || shown.length > this.pictures().length) this.pictures.set(shown.map((img) => ({ img })));
      });
  }
}
