import { computed, DestroyRef, ElementRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { isShown } from '@platform/back-button';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import type { CatalogGroupView } from '@services/api/records/catalogue';
import type { Attraction, ContentLocation, Noticia } from '@services/api/records/content';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { chainOf } from '@services/foundation/chains';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Departments } from '@services/shop/departments';
import { Failures } from '@services/shop/failures';
import { imageOperations } from '@services/shop/images';
import { OpenCartProvider } from '@services/shop/open-cart';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom, from, map, type Observable, race, timer } from 'rxjs';

/** What a section of the page shows. */
export type Section<T> = { state: 'shown'; list: T[] } | { state: 'loading' | 'empty' | 'failed' };
const listed = <T>(list: T[]): Section<T> => (list.length ? { state: 'shown', list } : { state: 'empty' });

/**
 * Loads the content of the home page. Responses are stored for the chain that they were requested for, and are only
 * shown while that chain is still the current one.
 */
@Injectable()
export class HomeContent {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly failures = inject(Failures);
  private readonly storage = inject(KeyValueStorage);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly departmentsOfChain = inject(Departments);
  private readonly config = inject(AppConfigProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly images = imageOperations();
  private readonly lifetime = inject(DestroyRef);
  private readonly page = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly translate = inject(TranslateProvider);

  readonly departments = signal<Section<CatalogGroupView>>({ state: 'loading' });
  readonly news = signal<Section<Noticia>>({ state: 'loading' });
  readonly banners = signal<Section<Attraction>>({ state: 'loading' });
  private readonly sections = [this.departments, this.news, this.banners];
  private readonly states = computed(() => this.sections.map((section) => section().state));
  /** True when nothing could be loaded. The page says so then. */
  readonly down = computed(() => this.states().every((state) => state === 'failed'));
  /** The id of the chain that the sections belong to. */
  readonly shownFor = signal('');

  /**
   * Loads all sections at the same time. Resolves when each of them has its first response or has failed, or after a
   * time limit.
   */
  async load(): Promise<void> {
    const storeId = String(this.globalVars.storeId);
    if (storeId !== this.shownFor()) for (const section of this.sections) section.set({ state: 'loading' });
    this.shownFor.set(storeId);
    this.turn('failed', 'loading');
    const location = chainOf(storeId)?.ubicacion ?? 'Global';
    const everything = Promise.all([
      this.cart.updateCountItems(storeId),
      this.getCategories(storeId),
      this.getBanner(storeId, location),
      this.getUltimasNoticias(storeId, location),
    ]);
    const limit = this.config.env.time.outRequest;
    const ends = race(from(everything).pipe(map(() => false)), timer(limit).pipe(map(() => true)));
    const late = await firstValueFrom(ends.pipe(takeUntilDestroyed(this.lifetime)), { defaultValue: false });
    if (!this.isCurrent(storeId)) return;
    // Responses that arrive later are still shown.
    this.turn('loading', 'failed');
    if (!isShown(this.page)) return; // the user is on another page by now, and this one loads again when they return
    const text = (key: string) => this.translate.instant(key);
    // When nothing could be loaded, the page says so, and no alert is needed. Without a connection, show the alert as
    // well.
    if (this.down() && this.globalVars.isConnectNetwork) return;
    if (late) {
      void this.failures.alertUnexpected({ name: 'TimeoutError' });
    } else if (this.departments().state === 'failed') {
      void this.alerts.accept(text('tienda'), text('categorias-no-encontradas'));
    }
  }

  /**
   * Whether to load the content again when the page is opened, because it belongs to another chain or is incomplete.
   */
  outdated(): boolean {
    return this.shownFor() !== String(this.globalVars.storeId) || this.states().includes('failed');
  }

  private isCurrent(storeId: string): boolean {
    return !this.lifetime.destroyed && String(this.globalVars.storeId) === storeId;
  }

  private getCategories(storeId: string): Promise<void> {
    return this.untilFirst(this.departmentsOfChain.load(storeId), (list) => {
      if (!list) this.fail(this.departments, storeId);
      else if (this.isCurrent(storeId)) this.departments.set(listed(this.images.replaceUrlImg(list, storeId)));
    });
  }

  private getBanner(storeId: string, location: ContentLocation): Promise<void> {
    return this.untilFirst(
      this.api.getBannerData(location),
      (answer) => {
        if (!this.isCurrent(storeId)) return;
        const list = this.images.getAttractionByAspectRatio(answer?.data?.attractions ?? []);
        this.banners.set(listed(list));
      },
      () => this.fail(this.banners, storeId),
    );
  }

  private getUltimasNoticias(storeId: string, location: ContentLocation): Promise<void> {
    const key = `ultimas-noticias-${location}`;
    const show = (list: Noticia[]) => this.isCurrent(storeId) && this.news.set(listed(list));
    return this.untilFirst(
      this.api.getNoticiasData({ limit: 3, ubicacion: location }),
      (answer) => {
        const news = answer?.data?.noticias ?? [];
        if (news.length) void this.storage.set(key, news);
        if (news.length || this.news().state !== 'shown') show(news);
      },
      async () => {
        const stored = await this.storage.get<Noticia[]>(key);
        if (stored?.length) show(stored);
        else this.fail(this.news, storeId);
      },
    );
  }

  private fail(section: (typeof this.sections)[number], storeId: string): void {
    if (this.isCurrent(storeId) && section().state === 'loading') section.set({ state: 'failed' });
  }
  private turn(from: 'loading' | 'failed', to: 'loading' | 'failed'): void {
    for (const section of this.sections) if (section().state === from) section.set({ state: to });
  }

  /** Handles every response. Resolves after the first one, or after a failure. */
  private untilFirst<T>(
    answers: Observable<T>,
    show: (answer: T) => unknown,
    onFailure: (error: unknown) => unknown = () => undefined,
  ): Promise<void> {
    return new Promise((resolve) => {
      const handle = async (work: () => unknown) => {
        try {
          await work();
        } catch (error) {
          await onFailure(error);
        }
        resolve();
      };
      answers.subscribe({
        next: (answer) => void handle(() => show(answer)),
        error: (error) => void handle(() => onFailure(error)),
        complete: resolve,
      });
    });
  }
}
