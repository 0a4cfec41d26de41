import { provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideDictionary } from '@services/shop/dictionary-loader';
import { provideLogConfiguration } from '@services/foundation/log';
import { PAGES } from '@services/foundation/navigation';
import { AppComponent } from './app/app.component';
import { applyContentSecurity } from './app/content-security';
import { provideIonic } from './app/ionic';
import { pageRegistry } from './app/page-registry';
import { settings } from './settings';

function start(): void {
  if (settings.sandbox) void import('@platform/device-console');
  void bootstrapApplication(AppComponent, {
    providers: [
      provideZonelessChangeDetection(),
      provideIonic(),
      { provide: PAGES, useValue: pageRegistry },
      provideDictionary(),
      provideLogConfiguration(),
    ],
  });
}

applyContentSecurity();
// Not from here: for a request sent meanwhile, a browser under observation would read this whole file a second time.
queueMicrotask(start);
