/*
 * Tests the start-up sequence with real services, except for a few replaced methods that would
 * reach storage, the network or the phone. `start` sets up the test bed, runs `StartUp.begin`
 * under fake timers and checks on the way that the listeners wait for the first page. It returns
 * the values and spies that the tests then examine, among them the subject that plays the part of
 * the dictionary download.
 */
import { TestBed } from '@angular/core/testing';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { type Dictionary, TranslateProvider } from '@services/foundation/translate';
import { Subject } from 'rxjs';
import { DeepLinkRouting } from './deep-links';
import { PushRouting } from './push-routing';
import { SessionRestore } from './session';
import { MenuItems } from './side-menu/menu-items';
import { StartContent } from './start-content';
import { readKept, StartUp } from './start-up';

// Much of what is started here never stops. With fake timers, none of it can run during a later test.
beforeEach(() => void vi.useFakeTimers());

async function start({ stored = {}, failing = false }: { stored?: Record<string, unknown>; failing?: boolean }) {
  TestBed.configureTestingModule({ providers: [{ provide: NavigationProvider, useValue: {} }] });
  const dictionary = new Subject<Dictionary>();
  vi.spyOn(TestBed.inject(TranslateProvider), 'load').mockReturnValue(dictionary);
  const storage = TestBed.inject(KeyValueStorage);
  // A key that isn't in `stored`, or is there as undefined, reads as null. That is how the 'not
  // stored' case works.
  vi.spyOn(storage, 'get').mockImplementation(async (key) => (stored[key] ?? null) as never);
  vi.spyOn(storage, 'set').mockResolvedValue();
  vi.spyOn(TestBed.inject(SessionRestore), 'recuperarInformacion').mockResolvedValue();
  vi.spyOn(TestBed.inject(MenuItems), 'load').mockResolvedValue();
  const loadContent = vi.spyOn(TestBed.inject(StartContent), 'loadContent').mockReturnValue();
  if (failing) {
    const device = TestBed.inject(Device);
    vi.spyOn(device, 'appVersion').mockRejectedValue(new Error('appVersion'));
    vi.spyOn(device, 'statusBar').mockImplementation(() => {
      throw new Error('statusBar');
    });
  }
  // These spies still run the real methods and only record the calls.
  const listeners = [
    vi.spyOn(TestBed.inject(PushRouting), 'handlerNotification'),
    vi.spyOn(TestBed.inject(DeepLinkRouting), 'subscribeRoutes'),
  ];
  const openLink = TestBed.inject(OpenLinkProvider);
  if (failing)
    vi.spyOn(openLink, 'listenClick').mockImplementation(() => {
      throw new Error('listenClick');
    });
  const startUp = TestBed.inject(StartUp);
  // Not awaited yet: `begin` waits for a timer that moves only when the test advances it, so
  // awaiting here would never end.
  const starting = startUp.begin(await readKept(storage), () => undefined);
  // Advancing by 0 ms lets the pending promises settle without using up the wait for the first
  // page. By then the root page has been chosen.
  await vi.advanceTimersByTimeAsync(0);
  const page = startUp.rootPage()?.page;
  const { versionApp } = TestBed.inject(GlobalVarsProvider);
  // Everything else waits for the first page. This test displays none, so the rest starts after the longest wait.
  for (const listener of listeners) expect(listener).not.toHaveBeenCalled();
  // 4000 ms is more than the 3000 ms that `StartUp` waits at the longest, so the rest of the start
  // begins.
  await vi.advanceTimersByTimeAsync(4000);
  await starting;
  for (const listener of listeners) expect(listener).toHaveBeenCalledOnce();
  return { dictionary, loadContent, page, versionApp };
}

it.each([
  ['not stored', undefined, 'BienvenidaPage'],
  ['the string "true"', 'true', 'BienvenidaPage'],
  ['true', true, 'TiendaPrincipalV4Page'],
])('opens the right page when "bienvenida" is %s, even if functions of the phone fail', async (_what, kept, page) => {
  for (const failing of [false, true]) {
    expect((await start({ stored: { bienvenida: kept }, failing })).page).toBe(page);
    // The services are singletons of the test bed. Without the reset, the second round would find
    // them already created and could not configure the module again.
    TestBed.resetTestingModule();
  }
});

it('uses the stored dictionary and its switches at once, and loads the start content after the last copy that arrives', async () => {
  const { dictionary, loadContent, versionApp } = await start({ stored: { translations: { a: 'b' } } });
  expect(versionApp).toBe(await TestBed.inject(Device).appVersion());
  expect(TestBed.inject(TranslateProvider).instant('a')).toBe('b');
  // The first copy equals the stored dictionary and the second differs, yet neither may start the
  // content. Only the completion of the stream does.
  for (const copy of [{ a: 'b' }, { a: 'c' }]) dictionary.next(copy);
  expect(loadContent).not.toHaveBeenCalled();
  dictionary.complete();
  expect(loadContent).toHaveBeenCalledOnce();
});
