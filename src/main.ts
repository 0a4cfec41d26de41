/*
 * Starts the app: the stored data is read first, then the Angular application is created, and
 * `StartUp` decides when the root component appears.
 */
import { provideZonelessChangeDetection } from '@angular/core';
import { createApplication } from '@angular/platform-browser';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PAGES } from '@services/foundation/navigation';
import { provideDictionary } from '@services/shop/dictionary-loader';
import { AppComponent } from './app/app.component';
import { applyContentSecurity } from './app/content-security';
import { provideIonic } from './app/ionic';
import { pageRegistry } from './app/page-registry';
import { readKept, StartUp } from './app/start-up';

/** Reads the stored data that the first screen needs before Angular starts, so that the screen is right at once. */
async function start(): Promise<void> {
  const storage = new KeyValueStorage();
  const kept = await readKept(storage);
  const app = await createApplication({
    providers: [
      provideZonelessChangeDetection(),
      provideIonic(),
      provideDictionary(),
      { provide: KeyValueStorage, useValue: storage },
      { provide: PAGES, useValue: pageRegistry },
    ],
  });
  // The root component is bootstrapped in a callback, because `StartUp` must set the root page
  // before anything is displayed.
  await app.injector.get(StartUp).begin(kept, () => app.bootstrap(AppComponent));
}

applyContentSecurity();
void start();
