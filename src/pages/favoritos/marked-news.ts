import { computed, inject, Injectable, signal } from '@angular/core';
import type { Noticia } from '@services/api/records/content';
import { FavouriteNews } from '@services/shop/favourite-news';

/** The news that the customer has marked as favourites. */
@Injectable()
export class MarkedNews {
  private readonly favourites = inject(FavouriteNews);

  private readonly found = signal<Noticia[] | 'loading' | 'failed'>('loading');
  readonly list = computed(() => {
    const found = this.found();
    return typeof found === 'string' ? [] : found;
  });
  readonly state = computed(() => {
    const found = this.found();
    if (typeof found === 'string') return found;
    return found.length ? 'shown' : 'empty';
  });

  async load(): Promise<void> {
    this.found.set(await this.favourites.read().catch(() => 'failed' as const));
  }

  /** Removes the news from the customer's favourites. Call `drop` afterwards to remove it from the screen. */
  remove(news: Noticia): Promise<true> {
    return this.favourites.remove(news);
  }
  drop(news: Noticia): void {
    this.found.set(this.list().filter((other) => other !== news));
  }
}
