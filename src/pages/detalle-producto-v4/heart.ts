import { computed, inject, Injectable, signal } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { Wishlist } from '@services/api/records/wishlist';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { NavigationProvider } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { Failures } from '@services/shop/failures';
import { FavouritesProvider, isFavourite } from '@services/shop/favourites';
import { getPrecioOferta } from '@services/shop/catalogue';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { ProductDetail, type Size } from './product-detail';

type Outcome = { list: Wishlist | null } | { failure: unknown } | 'signed out';

/** Tells whether the marked size is a favourite, and changes that when the user taps the heart. */
@Injectable()
export class Heart {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly analytics = inject(AppsflyerProvider);
  private readonly detail = inject(ProductDetail);
  private readonly failures = inject(Failures);
  private readonly favourites = inject(FavouritesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly translate = inject(TranslateProvider);

  private readonly list = signal<Wishlist | null>(null);
  /** What the heart shows after a tap, until the servers have responded. */
  private readonly wanted = signal<boolean | null>(null);

  readonly known = signal(false);
  /** The sizes of the product that are favourites. */
  readonly liked = computed(() => {
    const items = (this.globalVars.logged && this.list()?.item) || [];
    return this.detail.sizes().filter((size) => items.some((item) => isFavourite(item, this.detail.skuOf(size))));
  });
  /** The size that the heart is about: the chosen one, or else the first. */
  private readonly size = computed(() => this.detail.chosen() ?? this.detail.sizes()[0]);
  readonly on = computed(() => this.wanted() ?? this.liked().some(({ id }) => id === this.size().id));

  /** Reads the favourites. If the request fails, the heart stays as it is. */
  async check(): Promise<void> {
    if (this.globalVars.logged) {
      const before = this.list();
      const read = await this.favourites.read(this.detail.storeId).catch(() => before);
      // If the list was changed during the request, the changed one is newer.
      if (this.list() === before) this.list.set(read);
    }
    this.known.set(true);
  }

  async toggle(): Promise<void> {
    const on = !this.on();
    if (!this.globalVars.logged) {
      if (!(await this.signIn())) return;
      await this.check();
    }
    this.detail.suggest(this.liked());
    // After the sign-in, it can turn out to be a favourite already.
    if (this.on() !== on) await this.change(on, this.size());
  }

  private async change(on: boolean, size: Size, again = false): Promise<void> {
    const sku = this.detail.skuOf(size);
    const text = this.translate.instant(on ? 'add-favoritos' : 'delete-favoritos');
    if (!again) this.haptics.impact();
    this.wanted.set(on);
    const outcome = await this.servers.ask(() => this.send(on, sku, again), { content: text });
    this.wanted.set(null);
    if (!outcome) return;
    if (outcome === 'signed out') {
      if (await this.signIn()) await this.change(on, size, true);
    } else if ('failure' in outcome) {
      void this.failures.alert(outcome.failure);
    } else {
      this.list.set(outcome.list);
      if (on) this.added(sku);
    }
  }

  private async send(on: boolean, sku: CatalogEntryView, again: boolean): Promise<Outcome> {
    const { storeId } = this.detail;
    try {
      return { list: await (on ? this.favourites.add(sku, storeId) : this.favourites.remove(sku, storeId)) };
    } catch (failure) {
      if (!again && (await this.sessionEnd.handle(failure, { keepPage: true }))) return 'signed out';
      // A failed removal only shows a message: return the error, so that `Servers.ask` doesn't deal with it.
      if (!on) return { failure };
      throw failure;
    }
  }

  private added(sku: CatalogEntryView): void {
    this.analytics.trackAddToWishlist({
      af_content_id: sku.uniqueID,
      af_content_type: this.detail.trail(),
      af_price: getPrecioOferta(sku),
    });
    if (!this.on()) void this.alerts.accept('', this.translate.instant('no-se-agrego-a-fav'));
  }

  private async signIn(): Promise<boolean> {
    await this.navigation.openModal('TabsInicioRegistroPage');
    return this.globalVars.logged;
  }
}
