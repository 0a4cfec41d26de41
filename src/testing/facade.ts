/*
 * Builds the API facade on a FakeHttp and a dictionary made of the given texts, so that tests can
 * run requests without a network. Responses can be set on the returned `http` afterwards, since it
 * looks them up when a request is sent. `outcome` lets a test compare successes and failures in
 * the same way.
 */
import { TestBed } from '@angular/core/testing';
import { NativeHttp } from '@platform/native-http';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom, type Observable, of } from 'rxjs';
import { FakeHttp } from './fake-http';

/** The API facade with a fake network and these texts in the dictionary. */
export function facadeWith(texts: Record<string, string> = {}) {
  const http = new FakeHttp();
  // Drops the services of an earlier call; `configureTestingModule` would throw once one had been
  // injected.
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [
      { provide: NativeHttp, useValue: http },
      { provide: NavigationProvider, useValue: { closeOverlays: async () => undefined } },
    ],
  });
  const globalVars = TestBed.inject(GlobalVarsProvider);
  globalVars.isConnectNetwork = true;
  globalVars.versionApp = '9';
  const translate = TestBed.inject(TranslateProvider);
  vi.spyOn(translate, 'load').mockImplementation(() => of(texts));
  // With `{ a: '1' }`, `isOn('a')` is true, while for the absent `b` `instant` returns 'b' itself
  // and `setting` returns null.
  vi.spyOn(translate, 'instant').mockImplementation((key) => texts[key] ?? key);
  vi.spyOn(translate, 'isOn').mockImplementation((key) => texts[key] === '1');
  vi.spyOn(translate, 'setting').mockImplementation((key) => texts[key] ?? null);
  return { http, api: TestBed.inject(ApiResourcesProvider), globalVars };
}

/** The request's first value or, if it fails, `{ failed: <the error> }`. */
export const outcome = (request: Observable<unknown>) =>
  firstValueFrom(request).catch((failed: unknown) => ({ failed }));
