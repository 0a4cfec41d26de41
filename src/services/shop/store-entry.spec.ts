/*
 * Checks when a store opens from outside its pages and which calls leave the screen alone. The
 * real StoreEntry, GlobalVarsProvider and OrderGate run against a faked page stack and loader
 * message. A test lets `open()` proceed by setting `navCtrlTiendaPrincipal` and then calling
 * `TestBed.tick()`, because StoreEntry reads the stack through `toObservable`, which emits from an
 * effect.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationProvider, type PageStack } from '@services/foundation/navigation';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { OrderGate } from '@services/foundation/order-gate';
import { LoaderProvider } from '@services/foundation/loader';
import { StoreEntry } from './store-entry';

/**
 * The timer fires after the pending promise callbacks have run, so a check that something hasn't
 * happened yet doesn't pass merely because it came too early.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

function start() {
  TestBed.configureTestingModule({
    providers: [{ provide: NavigationProvider, useValue: { closeOverlays: async () => undefined } }],
  });
  const globalVars = TestBed.inject(GlobalVarsProvider);
  const loader = TestBed.inject(LoaderProvider);
  const show = vi.spyOn(loader, 'createAndPresentWithoutOverlay').mockResolvedValue();
  const hide = vi.spyOn(loader, 'dismiss');
  const setRoot = vi.fn(async () => true);
  return {
    entry: TestBed.inject(StoreEntry),
    globalVars,
    show,
    hide,
    setRoot,
    root: { setRoot } as unknown as PageStack,
  };
}

it('waits until the welcome is finished, then opens the store with its page', async () => {
  const { entry, globalVars, show, setRoot, root } = start();
  const opened = entry.open('715839934', 'DetalleProductoV4Page', { id: '7' });
  await settled();
  expect(show).not.toHaveBeenCalled();
  globalVars.navCtrlTiendaPrincipal = root;
  TestBed.tick();
  await opened;
  expect(setRoot).toHaveBeenCalledOnce();
  expect(globalVars.propParamsPush).toEqual({ goTo: 'DetalleProductoV4Page', data: { storeId: '715839934', id: '7' } });
});

it('does not disturb a payment in progress, nor its loader', async () => {
  const { entry, globalVars, show, hide, setRoot, root } = start();
  globalVars.navCtrlTiendaPrincipal = root;
  const gate = TestBed.inject(OrderGate);
  gate.close(entry);
  // Without this the stack is never emitted, and `open()` would wait for it instead of reaching
  // the gate.
  TestBed.tick();
  await entry.open('715839934');
  for (const untouched of [show, hide, setRoot]) expect(untouched).not.toHaveBeenCalled();

  // Also if the payment starts while the message is being opened
  gate.open(entry);
  // The gate is still open at the first check and closes while the loader is being presented, so
  // only the second check can stop this call.
  show.mockImplementation(async () => gate.close(entry));
  await entry.open('715839934');
  for (const untouched of [hide, setRoot]) expect(untouched).not.toHaveBeenCalled();
  expect(globalVars.storeId).toBeUndefined();
});

it('keeps the current store if the id does not belong to one of ours', async () => {
  const { entry, globalVars, root } = start();
  globalVars.navCtrlTiendaPrincipal = root;
  globalVars.storeId = '1';
  TestBed.tick();
  await entry.open('abc');
  expect([globalVars.storeId, globalVars.propParamsPush?.data.storeId]).toEqual(['1', '1']);
});

it('opens the last of several messages', async () => {
  const { entry, globalVars, setRoot, root } = start();
  globalVars.navCtrlTiendaPrincipal = root;
  TestBed.tick();
  // Both calls are pending together, so the second makes the first one's `counts()` false before
  // the first reaches the switch.
  await Promise.all([
    entry.open('1', 'NoticiaV4Page', { id: '1' }),
    entry.open('1', 'DetalleProductoV4Page', { id: '2' }),
  ]);
  expect(setRoot).toHaveBeenCalledOnce();
  expect(globalVars.propParamsPush?.goTo).toBe('DetalleProductoV4Page');
});
