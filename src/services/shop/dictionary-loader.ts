import { inject, Injectable, type Provider } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import { concat, defer, filter, firstValueFrom, type Observable, timeout } from 'rxjs';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { LogProvider } from '@services/foundation/log';
import { type Dictionary, TranslateLoader } from '@services/foundation/translate';

const KEPT_COPY = 'translations';
const LONGEST_WAIT = 10_000;

/** The dictionary of the web services: the copy kept on the phone at once, then the fresh one. Never fails. */
@Injectable({ providedIn: 'root' })
export class ApiTranslateLoader extends TranslateLoader {
  private readonly api = inject(ApiResourcesProvider);
  private readonly device = inject(Device);
  private readonly log = inject(LogProvider);
  private readonly storage = inject(KeyValueStorage);

  getTranslation(_lang: string): Observable<Dictionary> {
    const kept = defer(() => this.kept()).pipe(filter((dictionary) => dictionary !== null));
    return concat(
      kept,
      defer(() => this.fresh()),
    );
  }

  private async kept(): Promise<Dictionary | null> {
    await this.device.ready();
    return this.storage.get<Dictionary>(KEPT_COPY).catch(() => null);
  }

  /** Without an answer the kept copy comes again, or an empty dictionary when there is none. */
  private async fresh(): Promise<Dictionary> {
    const dictionary = await this.download();
    if (!dictionary) {
      const kept = await this.kept();
      const source = kept
        ? 'Se obtiene diccionario del storage'
        : 'No existe diccionario en el storage, se obtiene de constantes';
      console.info('getTranslation', source);
      return kept ?? {};
    }
    console.info('getTranslation', 'Se obtiene diccionario de la webapp');
    await this.storage
      .set(KEPT_COPY, dictionary)
      .catch((error) => this.log.error('ApiTranslateLoader', 'getTranslation', error));
    MPerformanceProvider.measure(PerformanceMeasures.CARGA_APP.GET_DICC);
    return dictionary;
  }

  private async download(): Promise<Dictionary | null> {
    try {
      const answer = await firstValueFrom(this.api.getDiccionario().pipe(timeout(LONGEST_WAIT)));
      const dictionary = answer?.data?.diccionarios ?? {};
      // An empty one must not take the place of the kept copy.
      return Object.keys(dictionary).length ? dictionary : null;
    } catch {
      return null;
    }
  }
}

/** Has the texts come from the web services. */
export function provideDictionary(): Provider[] {
  return [{ provide: TranslateLoader, useExisting: ApiTranslateLoader }];
}
