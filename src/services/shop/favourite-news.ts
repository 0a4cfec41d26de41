import { inject, Injectable } from '@angular/core';
import type { Noticia } from '@services/api/records/content';
import { ApiResourcesProvider } from '@services/api/resources';
import { FAVORITO_NOTICIA, TRANSPORT_HTTP } from '@services/api/topics';
import { firstValueFrom } from 'rxjs';

const isDone = (answer: { header?: number | string }) => Number(answer.header) === 200;
const done = <T extends { header?: number | string }>(answer: T): T => {
  if (!isDone(answer)) throw answer;
  return answer;
};

/** The news that the customer has marked. */
@Injectable({ providedIn: 'root' })
export class FavouriteNews {
  private readonly api = inject(ApiResourcesProvider);

  async ids(): Promise<string[]> {
    const favourites = done(await firstValueFrom(this.api.getFavoritos(FAVORITO_NOTICIA)));
    return favourites.message?.favoritos?.map(({ item_id }) => String(item_id)) ?? [];
  }
  async add({ id }: Noticia): Promise<true> {
    done(await firstValueFrom(this.api.addFavorito(id, FAVORITO_NOTICIA)));
    return true;
  }
  async remove({ id }: Noticia): Promise<true> {
    done(await firstValueFrom(this.api.removeFavorito(id, FAVORITO_NOTICIA)));
    return true;
  }

  /** The articles themselves. One that can't be had is left out. */
  async read(): Promise<Noticia[]> {
    const ids = await this.ids();
    const articles = await Promise.allSettled(
      ids.map((id) => firstValueFrom(this.api.getNoticiaById(id, TRANSPORT_HTTP))),
    );
    const answers = articles.flatMap((article) => (article.status === 'fulfilled' ? article.value : []));
    if (ids.length && !answers.length) throw articles;
    return answers.flatMap((answer) => (isDone(answer) && answer.data) || []);
  }
}
