import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { CatalogEntryView, ProductsAnswer } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { TranslateProvider } from '@services/foundation/translate';
import { withoutAccents } from '@services/foundation/values';
import { Failures } from '@services/shop/failures';
import { catalogueReader, getPrecioOferta, idsOnline, type SkuValue } from '@services/shop/catalogue';
import { imageOperations } from '@services/shop/images';
import { isPriced } from '@services/shop/offers';
import { catchError, EMPTY, map, type Observable, of, type Subscription, switchMap, tap, throwError } from 'rxjs';
import type { ProductDetailNavParams } from './params';
import { productPictures } from './product-pictures';

/** A size that can be ordered, because it has a SKU. */
export type Size = SkuValue & { id: string; partNumber: string };

const NOT_FOUND = { status: 404 };

/** The product on one product page: its data, the sizes that are sold online, and the chosen size. */
@Injectable()
export class ProductDetail {
  private readonly analytics = inject(AppsflyerProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly catalogue = catalogueReader();
  private readonly images = imageOperations();
  private readonly lifetime = inject(DestroyRef);
  private readonly translate = inject(TranslateProvider);
  private readonly readPictures = productPictures();

  /** The chain that sells the product. */
  readonly storeId = this.globalVars.storeId as StoreId;
  private readonly params = signal<ProductDetailNavParams>({});
  readonly trail = computed(() => this.params().breadCrumbTrailEntryView ?? '');
  private loading?: Subscription;

  readonly state = signal<'loading' | 'shown' | 'missing' | 'failed'>('loading');
  /** The complete product, once it is loaded. */
  readonly product = signal<CatalogEntryView | null>(null);
  /** The data to show. Until the product is loaded, this is what the caller already knew. */
  readonly entry = computed(() => this.product() ?? this.params().known ?? null);
  readonly electronics = computed(
    () => !!this.entry()?.productoElectronico && this.translate.isActive('activo-productos-electronicos'),
  );
  readonly sellsOnline = computed(() => this.globalVars.ventaEnLinea === '1' && isPriced(this.entry()?.price));
  /** The shop has stopped selling online for a while. */
  readonly isPaused = computed(() => !!this.globalVars.ventaEnLinea && this.globalVars.ventaEnLinea !== '1');
  readonly pictures = signal<{ img: string }[]>([]);
  readonly sizes = computed(() => this.sizesOf(this.product()));
  /** The shop's note about the price, as markup. Undefined while it loads, and null when there is none. */
  readonly priceNote = signal<string | null | undefined>(undefined);
  /** Whether `online` is loaded. */
  readonly stock = signal<'loading' | 'shown' | 'failed'>('loading');
  readonly online = signal<Size[]>([]);
  private readonly stockQuestions = new Latest();

  /** The size that the user wants. It may not be sold online. */
  readonly chosen = signal<Size | null>(null);

  /** The product has no sizes to choose from. */
  readonly singleSize = computed(() => {
    const plain = (text: string) => withoutAccents(text).toUpperCase();
    const name = plain(this.translate.instant('nombre-talla-unica'));
    return this.sizes().every(({ value }) => plain(value) === name);
  });
  /** The size that is marked on the screen. Only this one can be ordered. */
  readonly marked = computed(() => {
    if (this.singleSize()) return this.online()[0] ?? null;
    return this.online().find(({ id }) => id === this.chosen()?.id) ?? null;
  });

  open(params: ProductDetailNavParams): Promise<void> {
    this.params.set(params);
    return this.load();
  }

  /** Loads everything again. The screen keeps the old data in the meantime. */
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
            if (!entry || !this.images.buildsAddresses()) this.showPictures(product);
            answered = true;
          }),
          // If only the newer copy fails, keep the cached one. Its stock is still being loaded.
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

  /** Sets the size that the user taps. Only another tap changes it. */
  choose(size: Size): void {
    this.chosen.set(size);
  }
  /** Marks the size that the user probably wants. Does nothing if one is chosen already. */
  suggest(favourites: Size[]): void {
    if (!this.chosen()) this.chosen.set(this.likeliest(favourites) ?? null);
  }

  skuOf(size: Size): CatalogEntryView {
    return this.product()!.sKUs!.find(({ uniqueID }) => uniqueID === size.id)!;
  }

  private sizesOf(product: CatalogEntryView | null): Size[] {
    return product ? this.catalogue.getEntryAttr(product).filter((size): size is Size => !!size.id) : [];
  }

  /** What the user has asked for or chosen before goes before the size in their profile. */
  private likeliest(favourites: Size[]): Size | undefined {
    const { asked = [], known } = this.params();
    const sizes = this.sizes();
    const own = sizes.find(({ value }) => value === this.globalVars.person?.attributes?.[0]?.pProfileAttrValue);
    const oneOf = (wanted: Size[]) => wanted.find((size) => size === own) ?? wanted[0];

    const among = (names: string[]) =>
      sizes.filter(({ value, partNumber }) => names.includes(value) || names.includes(partNumber));
    const wanted = asked.find((names) => among(names).length);
    // With several sizes filtered, any other than the customer's own would be a guess.
    if (wanted) return among(wanted).find((size) => size === own || wanted.length === 1);
    // The heart saves the first size when none is marked. So a favourite of that size may be nobody's choice.
    const isChoice = (size: Size) => size === own || size !== sizes[0];
    const opened = sizes.find(({ id }) => id === known?.uniqueID);
    if (opened) return isChoice(opened) ? opened : undefined;
    return oneOf(favourites.filter(isChoice)) ?? own;
  }

  private find(): Observable<CatalogEntryView> {
    const { id, partNumber } = this.params();
    // Ask for a cached copy first, unless the caller already gave us something to show.
    const useCache = !this.entry();
    const byId = (key: string | number) => this.api.findProductById(String(key), useCache, this.storeId);
    const request: () => Observable<ProductsAnswer> = () => {
      if (id || id === 0) return byId(id);
      if (!partNumber) return throwError(() => NOT_FOUND);
      return this.api.findProductByPartNumber(partNumber, useCache, this.storeId);
    };
    return request().pipe(
      switchMap((answer) => {
        const [{ sKUs, parentCatalogEntryID }] = answer.catalogEntryView!;
        // A shelf label or a message can name a single size. Load the product that it belongs to.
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
    // The script that fills `<syndigo-powerpage>` takes the part numbers from this array.
    const page = window as { SYNDI?: string[] };
    if (this.globalVars.syndigoSrc) (page.SYNDI ??= []).push(product.partNumber);
  }

  private fail(failure: { status?: number }): void {
    if (failure?.status === NOT_FOUND.status) this.state.set('missing');
    else if (this.state() === 'loading') this.state.set('failed');
    else void this.failures.alert(failure);
  }

  /** Never fails: the page shows an error from `stock`. */
  private askStock(): Observable<unknown> {
    return this.readStock().pipe(catchError(() => of(null)));
  }

  /** Loads which sizes are sold online. */
  readStock(): Observable<unknown> {
    const isLatest = this.stockQuestions.ask();
    const sizes = this.sizes();
    if (this.stock() === 'failed') this.stock.set('loading');
    const ids = sizes.map(({ id }) => id);
    return this.api.getInventoryAvailabilityByProductId(ids, this.storeId).pipe(
      tap({
        next: (stock) => {
          const online = idsOnline(stock);
          this.online.set(sizes.filter(({ id }) => online.includes(id)));
          this.stock.set('shown');
        },
        error: () => {
          if (!isLatest()) return; // a later answer may be there already
          this.online.set([]);
          this.stock.set('failed');
        },
      }),
    );
  }

  /** Keeps the current pictures until there are more new ones, or until the new ones are complete. */
  private showPictures(product: CatalogEntryView): void {
    this.readPictures(product)
      .pipe(takeUntilDestroyed(this.lifetime))
      .subscribe(({ pictures, complete }) => {
        // If the product has no pictures, an empty address shows the "no picture" image.
        const shown = complete && !pictures.length ? [''] : pictures;
        if (complete || shown.length > this.pictures().length) this.pictures.set(shown.map((img) => ({ img })));
      });
  }
}
