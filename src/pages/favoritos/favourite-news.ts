import { computed, inject, Injectable, signal } from '@angular/core';
import type { Noticia } from '@services/api/records/content';
import { ApiResourcesProvider } from '@services/api/resources';
import { FAVORITO_NOTICIA, TRANSPORT_HTTP } from '@services/api/topics';
import { firstValueFrom } from 'rxjs';

const isDone = (answer: { header?: number | string }) => Number(answer.header) === 200;

/** The news that the customer marked. */
@Injectable()
export class FavouriteNews {
  private readonly api = inject(ApiResourcesProvider);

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
    this.found.set(await this.read().catch(() => 'failed' as const));
  }

  /** Takes it off the customer's list; `drop` then takes it from the screen. */
  async remove({ id }: Noticia): Promise<true> {
    const answer = await firstValueFrom(this.api.removeFavorito(id, FAVORITO_NOTICIA));
    if (!isDone(answer)) throw answer;
    return true;
  }
  drop(news: Noticia): void {
    this.found.set(this.list().filter((other) => other !== news));
  }

  /** An article that can't be had is left out. */
  private async read(): Promise<Noticia[]> {
    const favourites = await firstValueFrom(this.api.getFavoritos(FAVORITO_NOTICIA));
    if (!isDone(favourites)) throw favourites;
    const ids = favourites.message?.favoritos?.map(({ item_id }) => item_id) ?? [];
    const articles = await Promise.allSettled(
      ids.map((id) => firstValueFrom(this.api.getNoticiaById(id, TRANSPORT_HTTP))),
    );
    const answers = articles.flatMap((article) => (article.status === 'fulfilled' ? article.value : []));
    if (ids.length && !answers.length) throw articles;
    return answers.flatMap((answer) => (isDone(answer) && answer.data) || []);
  }
}
