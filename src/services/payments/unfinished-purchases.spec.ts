import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { facadeWith } from '../../testing/facade';
import { Purchases } from './purchases';
import { UnfinishedPurchases } from './unfinished-purchases';

it('after a sign-in, what the customer has read in their cart meanwhile is left out', async () => {
  const { http, globalVars } = facadeWith();
  http.on('GET', '/order/7', { orderId: '7', orderStatus: 'P', grandTotal: '100.00' });
  globalVars.person = { userId: '5' };
  globalVars.storeId = '1';
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'cancelOk').mockResolvedValue('CANCEL');
  const order = { orderId: '7', storeId: '1', userId: '5', member: true, paymentMethod: 'Vale', cents: 10_000 };
  const clubkzPuntos = { count: 0, cents: 0, problem: '' };
  await TestBed.inject(Purchases).keep({ ...order, clubkzPuntos, state: 'paid' }, 'paid');

  const unfinished = TestBed.inject(UnfinishedPurchases);
  const signedIn = Date.now() - 1;
  await unfinished.settle();
  await unfinished.settle({ everywhere: true, since: signedIn });
  expect(alert).toHaveBeenCalledTimes(1);
  await unfinished.settle({ everywhere: true, since: Date.now() });
  expect(alert).toHaveBeenCalledTimes(2);
});
