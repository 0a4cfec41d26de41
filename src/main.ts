import { provideZonelessChangeDetection } from '@angular/core';
import { createApplication } from '@angular/platform-browser';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PAGES } from '@services/foundation/navigation';
import { provideDictionary } from '@services/shop/dictionary-loader';
import { AppComponent } from './app/app.component';
import { applyContentSecurity } from './app/content-security';
import { provideIonic } from './app/ionic';
import { pageRegistry } from './app/page-registry';
import { StartUp } from './app/start-up';

async function start(): Promise<void> {
  const storage = new KeyValueStorage();
  storage.get('').catch(() => undefined); // opens it meanwhile
  const app = await createApplication({
    providers: [
      provideZonelessChangeDetection(),
      provideIonic(),
      provideDictionary(),
      { provide: KeyValueStorage, useValue: storage },
      { provide: PAGES, useValue: pageRegistry },
    ],
  });
  await app.injector.get(StartUp).begin(() => app.bootstrap(AppComponent));
}

applyContentSecurity();
// Not from here: for a request sent meanwhile, a browser under observation would read this whole file a second time.
queueMicrotask(start);
