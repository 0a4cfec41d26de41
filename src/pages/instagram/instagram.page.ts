import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import {
  type InstagramCursor,
  InstagramProvider,
  type InstagramPost,
  NOT_SET_UP,
} from '@services/engagement/instagram';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { IonImgLoaderComponent } from '@ui-kit/components/img-loader/img-loader.component';
import { ListEndComponent } from '@ui-kit/components/list-end/list-end.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { OpenLinkListenerDirective } from '@ui-kit/directives/open-link-listener.directive';
import { PagedList } from '@ui-kit/paged-list';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { catchError, from, map, of, throwError } from 'rxjs';

/** Shows the latest Instagram posts of the stores. */
@Component({
  selector: 'page-instagram',
  imports: [
    IonContent,
    IconComponent,
    IonImgLoaderComponent,
    ListEndComponent,
    OpenLinkListenerDirective,
    PageHeaderComponent,
    PullRefreshComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  template: `<page-header
      ><h1><img class="logo" src="assets/img/clubkz.svg" alt="club kz" /></h1
    ></page-header>
    <ion-content>
      <ion-refresher [reload]="reload" />
      <div class="page">
        @for (post of posts.items(); track $index) {
          <article class="post">
            <header>
              <img [src]="post.profile_picture_url" alt="" /><b>{{ post.username }}</b>
            </header>
            @if (post.media_type === 'VIDEO') {
              <video controls playsinline [src]="post.media_url"></video>
            } @else if (post.media_type === 'IMAGE' || post.media_type === 'CAROUSEL_ALBUM') {
              <img-loader [useImg]="true" minHeight="335px" [src]="post.media_url" />
            }
            <p class="likes"><app-icon name="heart" small /> {{ post.like_count }} {{ 'me-gusta' | translate }}</p>
            <p class="prose" open-link-listener [innerHTML]="post.caption | safeHtml"></p>
          </article>
        }
        <list-end
          [list]="posts"
          empty="no-se-encontraron-publicaciones-recientes"
          hint="las-ultimas-publicaciones-de-instagram-apareceran-aqui"
        >
          <div class="card bone picture" aria-hidden="true"></div>
        </list-end>
      </div>
    </ion-content>`,
  styleUrl: './instagram.page.css',
})
export class InstagramPage {
  private readonly instagram = inject(InstagramProvider);
  private older?: InstagramCursor[];
  private loadedOlder = false;

  /**
   * Each page of the list continues at the cursors of the accounts, and the list ends when a page has no posts. If the
   * user refreshes the list after loading older posts, it only has the latest ones.
   */
  protected readonly posts = new PagedList<InstagramPost>((page) => {
    this.loadedOlder ||= page > 1;
    return from(this.instagram.read(page === 1 ? undefined : this.older)).pipe(
      catchError((failure) => (failure === NOT_SET_UP ? of({ posts: [], older: [] }) : throwError(() => failure))),
      map(({ posts, older }) => {
        this.older = older;
        return { items: posts, last: !older.length || (page === 1 ? this.loadedOlder : !posts.length) };
      }),
    );
  });
  protected readonly reload = () => this.posts.restart({ keep: true });

  constructor() {
    void this.posts.restart();
  }
}
