import { TestBed } from '@angular/core/testing';
import { OrderGate } from '@services/foundation/order-gate';
import { LoaderProvider } from '@services/foundation/loader';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { EMPTY } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { PayPalPayment } from './paypal';
import { PaymentStop } from './way-to-pay';

it('ends the payment if the customer approves after the summary was closed', async () => {
  facadeWith();
  vi.spyOn(TestBed.inject(ScriptLoaderProvider), 'loadScript').mockReturnValue(EMPTY);
  vi.spyOn(TestBed.inject(LoaderProvider), 'createAndPresent').mockResolvedValue(undefined as never);
  const Buttons = vi.fn((_options: Record<string, (data?: object) => void>) => ({
    isEligible: () => true,
    render: async () => undefined,
  }));
  vi.stubGlobal('paypal', { FUNDING: {}, Buttons });
  const closed = document.createElement('div');
  const attempt = { cartItem: { orderId: '7' }, button: closed } as never;
  const end = TestBed.inject(PayPalPayment).pay(attempt);
  await vi.waitFor(() => expect(Buttons).toHaveBeenCalled());
  const [[{ onClick, onApprove }]] = Buttons.mock.calls;
  onClick();
  expect(TestBed.inject(OrderGate).isOpen).toBe(false);
  onApprove({ orderID: 'P1' });
  await expect(end).rejects.toThrow(PaymentStop);
});
