import { TestBed } from '@angular/core/testing';
import { BrowserWindow } from '@platform/browser';
import { phone } from '@platform/phone';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { Subject } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { BanamexPayment } from './banamex';
import { GatewayPages, returnLinkOf } from './gateway-pages';
import type { PaymentAttempt } from './way-to-pay';

/** A phone whose browser the test drives, and a visit to a bank's page in it. */
function browser(overApp = true) {
  const [loadStart, exit] = [new Subject<string>(), new Subject<void>()];
  const close = vi.fn(() => exit.next());
  const open = vi.fn((_url: string) => ({ loadStart, exit, close }));
  const window = TestBed.inject(BrowserWindow);
  vi.spyOn(window, 'openSystemView').mockImplementation(open);
  vi.spyOn(window, 'openInApp').mockImplementation(open);
  const outside = vi.spyOn(window, 'openOutside').mockReturnValue();
  TestBed.inject(OpenLinkProvider).isAvailable = overApp;
  const visit = () => TestBed.inject(GatewayPages).visit('https://bank.mx', 'phone', returnLinkOf('bank'));
  return { loadStart, exit, close, open, outside, visit };
}
const returned = (gateway: string, status: string) =>
  phone.links.next(`appkz://link?action=regresarApp&pasarela=${gateway}&status=${status}`);

describe("a page in the phone's browser", () => {
  beforeEach(() => vi.useFakeTimers());

  it('ends with the first link of its own gateway, also just after it was closed', async () => {
    facadeWith();
    const { exit, close, visit } = browser();
    returned('bank', 'TOO EARLY');
    const outcomes = [0, 1, 2].map(() => visit());
    phone.links.next('appkz://%');
    returned('aplazo', 'success');
    phone.resume.next(); // from a look at the bank's text message
    await vi.advanceTimersByTimeAsync(1000);
    exit.next();
    await vi.advanceTimersByTimeAsync(900);
    returned('bank', 'PROCEED');
    returned('bank', 'LATE');
    expect(await Promise.all(outcomes)).toEqual(['PROCEED', 'PROCEED', 'PROCEED']);
    expect(close).toHaveBeenCalledTimes(3);
  });

  it.each([
    ['over the app is left when it closes', true],
    ['outside the app is left when the customer returns', false],
  ])('%s', async (_title, overApp) => {
    facadeWith();
    const { exit, visit, outside } = browser(overApp);
    const outcome = visit();
    expect(outside).toHaveBeenCalledTimes(overApp ? 0 : 1);
    (overApp ? exit : phone.resume).next();
    await vi.advanceTimersByTimeAsync(1000);
    expect(await outcome).toBeNull();
  });
});

it.each([
  ['/callback?x=1', 'paid'],
  ['/cancel', 'not paid'],
  ['/error', 'not paid'],
  ['/callback-of-others', 'not paid'],
])('the page that asks for the whole card ends at %s: %s', async (path, end) => {
  const { http } = facadeWith();
  http.on('POST', 'GetSessionAjax', { response: 'S1' }).on('POST', 'banamex/config', { uuid: 'U1' });
  const { open, loadStart, exit } = browser();
  const order = { orderId: '7', orderItem: [{ addressLine: ['Durango|245|', 'Roma'], city: 'CDMX' }] };
  const paid = TestBed.inject(BanamexPayment)
    .pay({ cartItem: order } as unknown as PaymentAttempt, { payMethodId: 'Banamex', piAmount: '1149.3' })
    .then(
      () => 'paid',
      () => 'not paid',
    );
  await vi.waitFor(() => expect(open.mock.calls[0]?.[0]).toMatch(/banamex_v9\?uuid=U1$/));
  expect(http.sent('banamex/config')[0]!.body).toMatchObject({
    order: { amount: 1149.3, id: '7' },
    billing: { address: { street: 'Durango 245  Roma', city: 'CDMX' } },
    session: { id: 'S1' },
  });
  loadStart.next(location.origin + path);
  exit.next();
  expect(await paid).toBe(end);
});
