/*
 * Checks which picture address the pipe returns for a product, with the dictionary and the app
 * version set by hand for each row.
 */
import { TestBed } from '@angular/core/testing';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { BuiltImageUrlPipe } from './built-image-url.pipe';

// The expected addresses drop the leading zeros, and an `ItemBean` also loses its last part:
// 00123-456-27 becomes 123-456. A row without a size gets the default folder.
it.each([
  ['1', 'ItemBean', '00123-456-27', undefined, 'https://img/zoom/123-456_1.jpg'],
  ['1', 'ProductBean', '00123-456', '/default/', 'https://img/default/123-456_1.jpg'],
  ['0', 'ItemBean', '00123-456-27', undefined, 'thumb.jpg'],
  ['1', 'ItemBean', null, undefined, 'https://img/zoom/_1.jpg'],
])('switched to %s, the picture of the %s %s (%s) is %s', (on, catalogEntryTypeCode, partNumber, size, address) => {
  const texts: Record<string, string> = {
    'carga-de-imagenes-de-url-construida-4.2.0': on,
    'prefix-carga-de-imagenes-de-url-construida': 'https://img/zoom/',
    'sufix-carga-de-imagenes-de-url-construida': '_{index}.jpg',
  };
  // The name of the switch ends in the app version, so it must match the `versionApp` set below.
  TestBed.inject(TranslateProvider).begin(texts);
  TestBed.inject(GlobalVarsProvider).versionApp = '4.2.0';
  const pipe = TestBed.runInInjectionContext(() => new BuiltImageUrlPipe());
  const entry = { catalogEntryTypeCode, partNumber, thumbnail: 'thumb.jpg' } as CatalogEntryView;
  expect(pipe.transform(entry, size)).toBe(address);
});
