import { inject, Injectable, type Provider } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import { concat, defer, filter, firstValueFrom, type Observable, timeout } from 'rxjs';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { LogProvider } from '@services/foundation/log';
import { type Dictionary, TranslateLoader } from '@services/foundation/translate';

const STORED_COPY = 'translations';
const LONGEST_WAIT = 10_000;

/**
 * Loads the dictionary of the web services. Emits the copy stored on the phone first, and then the new one. Never
 * fails.
 */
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
    return this.storage.get<Dictionary>(STORED_COPY).catch(() => null);
  }

  /** If the download fails, returns the stored copy again, or an empty dictionary if there is none. */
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
      .set(STORED_COPY, dictionary)
      .catch((error) => this.log.error('ApiTranslateLoader', 'getTranslation', error));
    MPerformanceProvider.measure(PerformanceMeasures.CARGA_APP.GET_DICC);
    return dictionary;
  }

  private async download(): Promise<Dictionary | null> {
    try {
      const answer = await firstValueFrom(this.api.getDiccionario().pipe(timeout(LONGEST_WAIT)));
      const dictionary = answer?.data?.diccionarios ?? {};
      // An empty dictionary must not replace the stored copy.
      return Object.keys(dictionary).length ? dictionary : null;
    } catch {
      return null;
    }
  }
}

/** Makes `TranslateProvider` load its texts from the web services. */
export function provideDictionary(): Provider[] {
  return [{ provide: TranslateLoader, useExisting: ApiTranslateLoader }];
}
