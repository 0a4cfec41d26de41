import { TestBed } from '@angular/core/testing';
import { BrowserWindow } from '@platform/browser';
import { phone } from '@platform/phone';
import { Subject } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { BanamexPayment } from './banamex';
import { BankPages } from './bank-pages';
import type { PaymentAttempt } from './way-to-pay';

/** A browser over the app that the test drives. */
function browser() {
  const [loadStart, exit] = [new Subject<string>(), new Subject<void>()];
  const close = vi.fn(() => exit.next());
  const open = vi.fn((_url: string) => ({ loadStart, exit, close }));
  const window = TestBed.inject(BrowserWindow);
  vi.spyOn(window, 'openSystemView').mockImplementation(open);
  vi.spyOn(window, 'openInApp').mockImplementation(open);
  return { loadStart, exit, close, open };
}
const returned = (gateway: string, status: string) =>
  phone.links.next(`appkz://link?action=regresarApp&pasarela=${gateway}&status=${status}`);

it('takes the first return link of its own gateway, also just after the view has closed', async () => {
  vi.useFakeTimers();
  facadeWith();
  const { exit, close } = browser();
  returned('bank', 'TOO EARLY');
  const answers = [0, 1, 2].map(() => TestBed.inject(BankPages).inView('page', 'bank'));
  phone.links.next('appkz://%');
  returned('aplazo', 'success');
  exit.next();
  await vi.advanceTimersByTimeAsync(900);
  returned('bank', 'PROCEED');
  returned('bank', 'LATE');
  expect(await Promise.all(answers)).toEqual(['PROCEED', 'PROCEED', 'PROCEED']);
  expect(close).toHaveBeenCalledTimes(3);

  const left = TestBed.inject(BankPages).inView('page', 'bank');
  exit.next();
  await vi.advanceTimersByTimeAsync(1000);
  expect(await left).toBeNull();
  vi.useRealTimers();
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
