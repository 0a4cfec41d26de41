/*
 * Reads and changes the favourite news through the web services, whose answers carry their own
 * result code in `header`. Answers about the favourites pass through `checked`, which turns
 * another code than 200 into a rejection. `read` builds on `ids` and then requests the articles in
 * parallel.
 */
import { inject, Injectable } from '@angular/core';
import type { Noticia } from '@services/api/records/content';
import { ApiResourcesProvider } from '@services/api/resources';
import { FAVORITO_NOTICIA, TRANSPORT_HTTP } from '@services/api/topics';
import { firstValueFrom } from 'rxjs';

/**
 * The code may be a number or a text. A missing one becomes NaN, which equals nothing and so
 * counts as a failure.
 */
const isOk = (answer: { header?: number | string }) => Number(answer.header) === 200;
const checked = <T extends { header?: number | string }>(answer: T): T => {
  // Throws the answer itself, not an `Error`, so the caller can still read its fields.
  if (!isOk(answer)) throw answer;
  return answer;
};

/** The news that the customer has marked as favourites. */
@Injectable({ providedIn: 'root' })
export class FavouriteNews {
  private readonly api = inject(ApiResourcesProvider);

  async ids(): Promise<string[]> {
    const favourites = checked(await firstValueFrom(this.api.getFavoritos(FAVORITO_NOTICIA)));
    return favourites.message?.favoritos?.map(({ item_id }) => String(item_id)) ?? [];
  }
  async add({ id }: Noticia): Promise<true> {
    checked(await firstValueFrom(this.api.addFavorito(id, FAVORITO_NOTICIA)));
    return true;
  }
  async remove({ id }: Noticia): Promise<true> {
    checked(await firstValueFrom(this.api.removeFavorito(id, FAVORITO_NOTICIA)));
    return true;
  }

  /** Loads the articles. Those that can't be loaded are left out. Fails if that is all of them. */
  async read(): Promise<Noticia[]> {
    const ids = await this.ids();
    // Each request catches its own failure. Otherwise a single one would make `Promise.all` reject
    // and lose the other articles.
    const load = (id: string) => firstValueFrom(this.api.getNoticiaById(id, TRANSPORT_HTTP)).catch(() => null);
    const answers = (await Promise.all(ids.map(load))).filter((answer) => answer !== null);
    // Having no favourites isn't a failure and gives an empty list.
    if (ids.length && !answers.length) throw new Error('No article could be loaded');
    return answers.flatMap((answer) => (isOk(answer) && answer.data) || []);
  }
}
