import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Noticia } from '@services/api/records/content';
import { ApiResourcesProvider } from '@services/api/resources';
import { TRANSPORT_HTTP } from '@services/api/topics';
import { chainOf } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { Toasts } from '@services/foundation/toasts';
import { TranslateProvider } from '@services/foundation/translate';
import { ChainProvider, keepToChain } from '@services/shop/chain';
import { FavouriteNews } from '@services/shop/favourite-news';
import { getCustomImg } from '@services/shop/images';
import { FIRST_PRODUCTS } from '@services/shop/product-search';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { IonImgLoaderComponent } from '@ui-kit/components/img-loader/img-loader.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';
import { tappedLink, withButtons } from './article-links';

export interface NoticiaNavParams {
  noticia?: Noticia | null;
  /** The article's id, for a caller that doesn't have the article. The page loads it then. */
  id?: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    NoticiaV4Page: NoticiaNavParams;
  }
}

/** Shows an article. Its buttons open products, categories or searches in the chain that each of them names. */
@Component({
  selector: 'page-noticia-v4',
  imports: [
    DateFormatPipe,
    IconComponent,
    IonContent,
    IonImgLoaderComponent,
    LoadStateComponent,
    PageHeaderComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  template: `<page-header [title]="'noticia' | translate" />
    <ion-content class="white">
      <load-state [state]="state()" empty="noticia-no-encontrada" (retry)="load()">
        <div class="bone"></div>
      </load-state>
      @if (noticia(); as noticia) {
        <figure class="news-picture">
          <img-loader [useImg]="true" [src]="picture()" [fallbackUrl]="'falballback-url-productos' | translate" />
          @if (known()) {
            <button
              class="like"
              aria-label="Favorito"
              [class.on]="marked()"
              [attr.aria-pressed]="marked()"
              (click)="toggle(noticia)"
            >
              <app-icon name="heart" />
            </button>
          }
        </figure>
        <article class="article">
          <h2 class="title">{{ noticia.titulo }}</h2>
          <p class="sub">{{ noticia.created | dateFormat: 'DD [de] MMMM [del] YYYY' }}</p>
          <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- the clicks come from the buttons in the markup -->
          <div class="prose" [innerHTML]="body().markup | safeHtml" (click)="follow($event)"></div>
        </article>
      }
    </ion-content>`,
  styles: `
    .bone {
      aspect-ratio: 828 / 600;
    }
    .news-picture {
      position: relative;
    }
    .news-picture ::ng-deep img {
      width: 100%;
      aspect-ratio: 828 / 600;
      border-radius: 0 0 var(--r-l) var(--r-l);
      object-fit: cover;
    }
    .news-picture .like {
      top: auto;
      right: var(--gutter);
      bottom: -24px;
    }
    .article {
      padding: var(--s6) var(--gutter) var(--gutter);
    }
    .article .sub {
      margin: var(--s2) 0 var(--gutter);
    }
    .prose {
      font-size: 0.9375rem;
    }
  `,
})
export class NoticiaV4Page implements OnInit {
  readonly params = input<NoticiaNavParams>({});

  private readonly api = inject(ApiResourcesProvider);
  private readonly chain = inject(ChainProvider);
  private readonly favourites = inject(FavouriteNews);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly toasts = inject(Toasts);
  private readonly translate = inject(TranslateProvider);

  protected readonly state = signal<'loading' | 'shown' | 'empty' | 'failed'>('loading');
  protected readonly noticia = signal<Noticia | null>(null);
  protected readonly picture = computed(() => getCustomImg(this.noticia() ?? {}, 'vista'));
  protected readonly body = computed(() =>
    withButtons(this.noticia()?.descripcion_es ?? '', this.translate.instant('ir-a-comprar')),
  );
  /** Whether the article is a favourite. Only valid when `known` is true. */
  protected readonly marked = signal(false);
  protected readonly known = signal(false);

  constructor() {
    keepToChain();
  }
  ngOnInit(): void {
    void this.load();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    try {
      const { noticia, id } = this.params();
      this.noticia.set(noticia ?? (id ? await this.read(id) : null));
      this.state.set(this.noticia() ? 'shown' : 'empty');
    } catch {
      this.state.set('failed');
    }
    if (this.noticia()) await this.readMark();
  }

  private async read(id: string): Promise<Noticia | null> {
    return (await firstValueFrom(this.api.getNoticiaById(id, TRANSPORT_HTTP))).data;
  }

  private async readMark(): Promise<void> {
    const ids = this.globalVars.logged ? await this.favourites.ids().catch(() => null) : [];
    if (!ids) return;
    this.marked.set(ids.includes(String(this.noticia()?.id)));
    this.known.set(true);
  }

  protected async toggle(noticia: Noticia): Promise<void> {
    if (!this.globalVars.logged) {
      await this.navigation.openModal('TabsInicioRegistroPage');
      if (!this.globalVars.logged) return;
      await this.readMark();
      if (this.marked()) return; // it already was a favourite
    }
    const on = !this.marked();
    if (!(await this.servers.ask(() => (on ? this.favourites.add(noticia) : this.favourites.remove(noticia))))) return;
    this.marked.set(on);
    this.toasts.show(this.translate.instant(`noticia-${on ? 'agregada-a' : 'eliminada-de'}-favoritos`));
  }

  /** Opens the link whose button was tapped, in the chain that it belongs to. */
  protected follow(event: Event): void {
    const link = tappedLink(event, this.body().links);
    if (!link) return;
    const storeId = chainOf(link.store)?.storeId ?? this.globalVars.storeId!;
    const opening = () => this.chain.follow(storeId);
    if (link.product) void this.stack.push('DetalleProductoV4Page', { id: link.product }, { opening });
    else {
      const list = {
        ...(link.search ? { searchTerm: link.search } : { id: link.category }),
        PAGE_NAME: 'NoticiaV4Page',
        paramsProductos: { storeId, ...FIRST_PRODUCTS },
      };
      void this.stack.push('ProductosV4Page', list, { opening });
    }
  }
}
