/*
 * Checks that a refusal of either request in `register` reaches the customer as a `PaymentStop`,
 * before a dialog is built.
 */
import { TestBed } from '@angular/core/testing';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { EMPTY } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { VoucherPayment } from './voucher';

it.each([
  ['procesar', failure(400, '{"message":"Tu vale venció"}'), 'Tu vale venció'],
  ['procesar', failure(500), 'ha-ocurrido-algo-inesperado'],
  ['config', { error: 'No hay saldo' }, 'No hay saldo'],
])('if the voucher is refused at "%s", the customer reads why and can try again', async (step, answer, text) => {
  const { http } = facadeWith();
  vi.spyOn(TestBed.inject(ScriptLoaderProvider), 'loadScript').mockReturnValue(EMPTY);
  const dialog = vi.fn();
  vi.stubGlobal('KzvaleCheckout', dialog);
  // `register` posts procesar before config, so the config row needs this first answer to succeed;
  // in the other rows the second answer replaces it.
  http.on('POST', 'kzvaleelectronico/procesar', {}).on('POST', `kzvaleelectronico/${step}`, answer);
  const payment = TestBed.inject(VoucherPayment).pay({ cartItem: { orderId: '7' } } as never, { payMethodId: 'Vale' });
  const stop = await payment.catch((failed) => failed);
  // An undefined `backToPayment` means that the stop doesn't send the customer back to the payment
  // page.
  expect([stop.text, stop.options.backToPayment, dialog.mock.calls.length]).toEqual([text, undefined, 0]);
});
