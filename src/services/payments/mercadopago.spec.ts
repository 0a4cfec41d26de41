import { TestBed } from '@angular/core/testing';
import { LogProvider } from '@services/foundation/log';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { EMPTY } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { MercadoPagoPayment } from './mercadopago';

it.each(['getInstallments', 'createToken'])('logs why "%s" is refused, without the card', async (refusing) => {
  const { http } = facadeWith();
  http.on('GET', 'online_store', { resultList: [{ userData: { mp_public_key: 'K' } }] });
  vi.spyOn(TestBed.inject(ScriptLoaderProvider), 'loadScript').mockReturnValue(EMPTY);
  const log = vi.spyOn(TestBed.inject(LogProvider), 'error');
  const card = { cardNumber: '5123450000000008', securityCode: '8391' };
  const repeated = { card_number: card.cardNumber, security_code: card.securityCode };
  const call = (name: string) => (_card: object, answer: (status: number, response: object) => void) =>
    name === refusing ? answer(400, { error: 'bad_request', ...repeated }) : answer(200, [{ id: '1' }]);
  const calls = ['getPaymentMethod', 'getInstallments', 'createToken'].map((name) => [name, call(name)]);
  vi.stubGlobal('Mercadopago', { setPublishableKey() {}, clearSession() {}, ...Object.fromEntries(calls) });

  const attempt = { cartItem: { orderId: '7' }, mercadoPagoCard: card } as never;
  await expect(TestBed.inject(MercadoPagoPayment).pay(attempt, { payMethodId: 'MP' })).rejects.toThrow();
  const logged = JSON.stringify(log.mock.calls);
  expect(logged).toContain('bad_request');
  expect(logged).not.toMatch(/512345|8391/);
});
