import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ContentLocation, Noticia } from '@services/api/records/content';
import { ApiResourcesProvider } from '@services/api/resources';
import { BackgroundProcessProvider } from '@services/foundation/background-process';
import { AppConstants } from '@services/foundation/constants';
import { PageStack } from '@services/foundation/navigation';
import { getCustomImg } from '@services/shop/images';
import { IonImgLoaderComponent } from '@ui-kit/components/img-loader/img-loader.component';
import { ListEndComponent } from '@ui-kit/components/list-end/list-end.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { PagedList } from '@ui-kit/paged-list';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { map, type Observable, of, switchMap } from 'rxjs';

export interface NoticiasNavParams {
  /** Leave it out for the news of both chains. */
  ubicacion?: ContentLocation;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    NoticiasV4Page: NoticiasNavParams;
  }
}

const PAGE_SIZE = 20;

/** Lists the news in two columns. Shows the news stored on the phone until the current news arrives. */
@Component({
  selector: 'page-noticias-v4',
  imports: [
    IonContent,
    IonImgLoaderComponent,
    ListEndComponent,
    PageHeaderComponent,
    PullRefreshComponent,
    TranslatePipe,
  ],
  template: `<page-header logo />
    <ion-content>
      <ion-refresher [reload]="reload" />
      <h1 class="title page-title">{{ 'noticias' | translate }}</h1>
      <div class="stories">
        @for (noticia of shown(); track noticia.id) {
          <button class="story" (click)="open(noticia)">
            <figure>
              <img-loader
                [useImg]="true"
                [src]="picture(noticia)"
                [fallbackUrl]="'falballback-url-noticias' | translate"
              />
            </figure>
            <h2>{{ noticia.titulo }}</h2>
          </button>
        }
      </div>
      <list-end [list]="noticias" empty="no-hay-noticias">
        <div class="stories" aria-hidden="true">
          @for (story of [1, 2, 3, 4]; track story) {
            <div class="story"><i class="bone picture"></i><i class="bone"></i></div>
          }
        </div>
      </list-end>
    </ion-content>`,
  styleUrl: './noticias-v4.page.css',
})
export class NoticiasV4Page implements OnInit {
  readonly params = input<NoticiasNavParams>({});

  private readonly api = inject(ApiResourcesProvider);
  private readonly background = inject(BackgroundProcessProvider);
  private readonly stack = inject(PageStack);

  protected readonly noticias = new PagedList<Noticia>((page) => {
    // Before loading more pages, wait until the app has loaded the content of its first screens.
    const turn: Observable<unknown> = page === 1 ? of(page) : this.background.idle;
    return turn.pipe(
      switchMap(() => this.read(page)),
      map(({ data }) => data?.noticias ?? []),
      map((items) => ({ items, last: items.length < PAGE_SIZE })),
    );
  });
  /**
   * Without duplicates. If news is published in the meantime, the next page starts with news that is already in the
   * list.
   */
  protected readonly shown = computed(() => [
    ...new Map(this.noticias.items().map((noticia) => [noticia.id, noticia])).values(),
  ]);
  protected readonly picture = (noticia: Noticia) => getCustomImg(noticia);
  protected readonly reload = () => this.noticias.restart({ keep: true });

  ngOnInit(): void {
    void this.noticias.restart();
  }

  private read(page: number) {
    const ubicacion = this.params().ubicacion || AppConstants.UBICACION_GLOBAL;
    return this.api.getNoticiasData({ limit: PAGE_SIZE, page, ubicacion });
  }

  protected open(noticia: Noticia): void {
    void this.stack.push('NoticiaV4Page', { noticia });
  }
}
