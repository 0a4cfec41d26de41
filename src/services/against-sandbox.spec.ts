/*
 * Runs the API classes against a live sandbox server that is started once for all tests here. A
 * test calls `start`, which resets the server, sets up the injector and signs in, and then works
 * through the shared `api`. Posts to `faults` and `expire` make the server misbehave, and
 * `sandbox.requests` tells what reached it. `api` is only set by `start`, so the helpers that use
 * it must come after that call.
 */
import { TestBed } from '@angular/core/testing';
import { initialize } from '@ionic/core/components';
import { appVersion } from '@platform/app-version';
import { environment } from '@services/foundation/config';
import { provideDictionary } from '@services/shop/dictionary-loader';
import { SessionEnd } from '@services/shop/session-end';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { settings } from '../settings';
import { outcome } from '../testing/facade';
import { startSandbox } from '../testing/live-sandbox';
import { NetworkProvider } from './api/network';
import type { UserIdentity } from './api/records/person';
import { ApiResourcesProvider } from './api/resources';

const ANA = { logonId: 'ana@quenforta.example', logonPassword: 'Muestra1' };

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let api: ApiResourcesProvider;

beforeAll(async () => {
  // Without animations, overlays come and go at once, which the tests that look for loaders and
  // alerts in the document rely on.
  initialize({ animated: false });
  sandbox = await startSandbox();
}, 60_000);
// What outlives a test keeps still when it is offline.
afterEach(() => void (TestBed.inject(GlobalVarsProvider).isConnectNetwork = false));
afterAll(() => sandbox.stop());

/** The app as it stands after its start: connected, with its texts, and somebody signed in. */
async function start(signIn: 'login' | 'loginGuest') {
  // The server outlives the single test, so its state is reset before anything else asks it.
  await sandbox.post('reset');
  const navigation = { provide: NavigationProvider, useValue: { closeOverlays: async () => undefined } };
  TestBed.configureTestingModule({ providers: [provideDictionary(), navigation] });
  // The instance isn't used. Injecting it is what makes it exist and run its constructor.
  TestBed.inject(NetworkProvider);
  TestBed.inject(GlobalVarsProvider).versionApp = appVersion;
  api = TestBed.inject(ApiResourcesProvider);
  // `lastValueFrom` waits until the loading has completed, not just for its first value.
  await lastValueFrom(TestBed.inject(TranslateProvider).load());
  const identity = await firstValueFrom(api[signIn](ANA));
  // The guest tests read the identity back under this same key to see whether the session was
  // replaced.
  await api.secureStorage.set('userIdentity', identity);
  return identity;
}

/**
 * Puts one piece of the first variant of a fixed product in the cart and returns the cart. Needs
 * `start` first.
 */
async function fillCart() {
  const { catalogEntryView } = await firstValueFrom(api.findProductByPartNumber('00006-001'));
  const { uniqueID, partNumber } = catalogEntryView![0].sKUs![0];
  await firstValueFrom(api.addOrderItem([{ productId: uniqueID, partNumber, quantity: '1' }]));
  return firstValueFrom(api.getCart());
}

it('leaves no secret in the log when the payment of a remembered member fails', async () => {
  // Takes both tokens out of the identity and stores Basic credentials in their place, so that the
  // member counts as remembered and the password is part of what must stay out of the log.
  const { WCToken: _, WCTrustedToken: __, ...identity } = await start('login');
  const credential = btoa(`${ANA.logonId}:${ANA.logonPassword}`);
  await api.secureStorage.set('userIdentity', { ...identity, Authorization: `Basic ${credential}` });
  const order = await fillCart();
  const [{ token }] = (await firstValueFrom(api.getCardsTokensBanamex(identity.userId))).data!.cards!;
  const [account, cvv] = ['5123450000000008', '84726'];

  // `value` stands before `name`, so in the text each secret precedes the word that identifies it.
  // Cutting four characters off the end leaves `"name":"cv`, which makes the quoted part invalid
  // JSON.
  const protocolData = Object.entries({ token, account, cvv }).map(([name, value]) => ({ value, name }));
  // The server quotes what it was sent, cut off.
  const body = `Rejected: ${JSON.stringify(protocolData).slice(0, -4)}`;
  // `times` is 2 because each of the two payments below has to run into the fault once.
  await sandbox.post('faults', { url: 'payment', status: 500, body, times: 2 });
  for (const payment of [
    api.addPaymentInstruction(order.orderId, [{ payMethodId: 'BanamexEVO', protocolData }]),
    api.createSessionWithTokenBanamex(order, cvv, token, order.grandTotal!),
  ]) {
    expect(await outcome(payment)).toMatchObject({ failed: { status: 500 } });
  }

  // The log sends every five seconds.
  const received = await vi.waitFor(async () => {
    const text = JSON.stringify((await sandbox.requests('/api/v1/log')).map((request) => request.body));
    // Both failures must be in the log, in this order, before the text is examined. Without this
    // the search for secrets could pass on a log that is still empty.
    expect(text).toMatch(/payment_instruction.*createsessionwithtoken/);
    return text;
  }, 10_000);
  for (const secret of [ANA.logonPassword, credential, 'Basic ', token, account, cvv]) {
    expect(received).not.toContain(secret);
  }
}, 20_000);

describe('when the server has ended a guest session', () => {
  // Returns the texts of the overlays that are in the document now; an empty array means that none
  // is left.
  const shown = (overlay: string) => Array.from(document.querySelectorAll(overlay), (element) => element.textContent);
  const userId = async () => ((await api.secureStorage.get('userIdentity')) as UserIdentity).userId;

  /** Two requests of a page fail at once. Fulfilled when both are dealt with. */
  async function failTwice(): Promise<void> {
    await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
    // Both requests start before either is awaited, so both meet the ended session.
    const requests = [firstValueFrom(api.getCart()), firstValueFrom(api.findPersonBySelf())];
    const results = (await Promise.allSettled<unknown>(requests)) as PromiseRejectedResult[];
    const sessionEnd = TestBed.inject(SessionEnd);
    // `handle` is called for both failures before either call is awaited. That overlap is what
    // could open two sessions, and both calls must report the failure as dealt with.
    expect(await Promise.all(results.map(({ reason }) => sessionEnd.handle(reason)))).toEqual([true, true]);
  }

  it('begins one new session, says so, and leaves no loader', async () => {
    const before = (await start('loginGuest')).userId;
    // The delay keeps the loader on the screen long enough to be seen.
    await sandbox.post('faults', { url: 'guestidentity', delayMs: 300 });
    // Not awaited yet, because the loader has to be observed while the new session is still being
    // opened.
    const dealtWith = failTwice();
    await vi.waitFor(() =>
      expect(shown('ion-loading')).toEqual(['Tu sesión de invitado terminó. Estamos abriendo una nueva.']),
    );
    await dealtWith;
    await vi.waitFor(() => expect(shown('ion-loading')).toEqual([]));
    // One request comes from `start` and one from the renewal. A third would mean that each
    // failure had opened its own session.
    expect(await sandbox.requests('guestidentity')).toHaveLength(2);
    expect(await userId()).not.toBe(before);
    // The new guest has no cart, which the server answers with 204.
    expect(await firstValueFrom(api.getCart(false))).toEqual({ status: 204 });
  });

  it('shows one alert and leaves no loader when no new one can be had', async () => {
    await start('loginGuest');
    // Set only after `start`, which needs the same address to sign the guest in.
    await sandbox.post('faults', { url: 'guestidentity', status: 500 });
    await failTwice();
    // The array has exactly one element, so a second alert would fail the test.
    await vi.waitFor(() => expect(shown('ion-alert')).toEqual([expect.stringContaining('Tu sesión está cerrada')]));
    expect(shown('ion-loading')).toEqual([]);
    document.querySelector<HTMLElement>('ion-alert button')!.click();
    await vi.waitFor(() => expect(shown('ion-alert')).toEqual([]));
  });
});

it('reaches what has blanks, slashes and accents in its name', async () => {
  await start('login');
  await firstValueFrom(api.findProductsBySearchTerm('playera 50%/niño'));
  await fillCart();
  await firstValueFrom(api.applyPromotioncode({ promoCode: 'A/B 10' }));
  await firstValueFrom(api.removePromotionCode('A/B 10'));
  await firstValueFrom(api.deletePersonContact({ nickName: 'Casa de mamá' }));
  const contacts = await firstValueFrom(api.getAllPersonContact());
  expect(contacts.map(({ nickName }) => nickName)).not.toContain('Casa de mamá');

  // Keeps only requests that succeeded, without their query. A blank becomes %20, a percent sign
  // %25 and a slash %2F; a bare slash would split the name into two path segments.
  const answered = (await sandbox.requests()).filter(({ status }) => status < 300).map(({ url }) => url.split('?')[0]);
  expect(answered).toEqual(
    expect.arrayContaining([
      '/search/resources/store/1/productview/bySearchTerm/playera%2050%25%2Fni%C3%B1o',
      '/wcs/resources/store/1/cart/@self/assigned_promotion_code/A%2FB%2010',
      '/wcs/resources/store/1/person/@self/contact/Casa%20de%20mam%C3%A1',
    ]),
  );
});

it('buys once and to the cent, though the answer to the order is lost, and returns a line', async () => {
  await start('login');
  const { orderId, orderItem } = await fillCart();
  await lastValueFrom(api.updateOrderItem([{ orderItemId: orderItem![0].orderItemId, quantity: 3 }], orderId));
  await firstValueFrom(api.applyPromotioncode({ promoCode: 'A/B 10' }));

  const [{ addressId }] = await firstValueFrom(api.getAllPersonContact());
  const lines = orderItem!.map(({ orderItemId }) => ({ orderItemId, addressId: addressId!, shipModeId: '1' }));
  // Three at 1,649.00, less a tenth.
  expect(await firstValueFrom(api.updateOrderShippingInfo({ orderItem: lines }))).toMatchObject({
    grandTotal: '4452.30',
    totalAdjustment: '-494.70',
  });

  const pay = (piAmount: string) =>
    firstValueFrom(api.addPaymentInstruction(orderId, [{ payMethodId: 'BillMeLater', piAmount }], true));
  // One cent too little: 3 × 1649.00 is 4947.00, and less 494.70 that makes 4452.30. The checkout
  // must refuse this amount.
  await pay('4452.29');
  expect(await outcome(api.checkout(orderId))).toMatchObject({ failed: { status: 400 } });
  // The answer holds a single instruction, so the second payment has replaced the first and not
  // been added to it.
  expect(await pay('4452.30')).toMatchObject([{ piAmount: '4452.30' }]);
  // The server carries out the order and then drops the connection, so the app sees status 0 for
  // an order that exists.
  await sandbox.post('faults', { url: '/checkout', drop: true, after: true });
  expect(await outcome(api.checkout(orderId))).toMatchObject({ failed: { status: 0 } });
  // One is the refused checkout and one the dropped. A third would mean that the app had repeated
  // an order whose outcome it didn't know.
  expect(await sandbox.requests('/checkout')).toHaveLength(2);
  // The order is found with its total and the cart is gone, which shows that the purchase went
  // through despite the failure.
  expect(await firstValueFrom(api.findByOrderId(orderId))).toMatchObject({ orderStatus: 'M', grandTotal: '4452.30' });
  expect(await firstValueFrom(api.getCart(false))).toEqual({ status: 204 });

  const { Order: orders } = await firstValueFrom(api.findOrderHistory({ pageSize: 20 }));
  const delivered = orders!.find(({ orderStatus }) => orderStatus === 'D')!;
  const [{ orderItemId }] = delivered.orderItem!;
  const wish = { orderItemId, reason: '1', comments: '', tipoDevolucion: '2', quantity: 1, size: '0' };
  // Sends the same return each time it is called; the first must succeed and the second be
  // refused.
  const giveBack = () => outcome(api.saveByOrderIdStatusRefund(delivered.orderId, [wish]));
  expect(await giveBack()).toMatchObject({ response: { STATUS: 'SUCCESS' } });
  expect(await giveBack()).toMatchObject({ failed: { status: 400 } });
  const { refund } = await firstValueFrom(api.findByOrderId(delivered.orderId));
  // The type sent as the text '2' comes back as a number for the order and as text for the line.
  expect(refund).toMatchObject({ codeDevolution: 2, returnedItems: { [orderItemId]: { type: '2' } } });
});

it('has the statement of a store card over the broker', async () => {
  const [{ transport }, { mqtt }] = [settings, environment];
  const { port } = mqtt;
  // `settings` and `environment` are shared objects that the injector doesn't rebuild. Registering
  // this before the changes restores them even when the test fails.
  onTestFinished(() => {
    settings.transport = transport;
    mqtt.port = port;
  });
  settings.transport = 'MQTT';
  // The broker is reached on the sandbox's own port, known only once it runs. Transport and port
  // are both set before `start` creates the services.
  mqtt.port = Number(new URL(sandbox.address).port);

  await start('loginGuest');
  const statement = await firstValueFrom(api.estadoDeCuentaRazoz('6003110000004821'));
  expect(statement.TarjetaHabiente).toBe('DIEGO PAREDES CRUZ');
});
