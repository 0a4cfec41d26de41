import { TestBed } from '@angular/core/testing';
import { OrderGate } from '@services/foundation/order-gate';
import { LoaderProvider } from '@services/foundation/loader';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { EMPTY } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { PayPalPayment } from './paypal';
import { PaymentStop } from './way-to-pay';

/** Draws PayPal's button in a place that is on no page. Returns how the payment ends, and what PayPal's script calls. */
async function begin() {
  facadeWith();
  vi.spyOn(TestBed.inject(ScriptLoaderProvider), 'loadScript').mockReturnValue(EMPTY);
  vi.spyOn(TestBed.inject(LoaderProvider), 'createAndPresent').mockResolvedValue(undefined as never);
  const Buttons = vi.fn((_options: Record<string, (data?: object) => void>) => ({
    isEligible: () => true,
    render: async () => undefined,
  }));
  vi.stubGlobal('paypal', { FUNDING: {}, Buttons });
  const attempt = { cartItem: { orderId: '7' }, button: document.createElement('div') } as never;
  const end = TestBed.inject(PayPalPayment).pay(attempt);
  await vi.waitFor(() => expect(Buttons).toHaveBeenCalled());
  return { end, script: Buttons.mock.calls[0][0] };
}

it('ends the payment if the customer approves after the summary was closed', async () => {
  const { end, script } = await begin();
  script.onClick();
  expect(TestBed.inject(OrderGate).isOpen).toBe(false);
  script.onApprove({ orderID: 'P1' });
  await expect(end).rejects.toThrow(PaymentStop);
});

it("leads back to the payment page if the button itself doesn't work, instead of drawing it for ever", async () => {
  const { end, script } = await begin();
  script.onError();
  await expect(end).rejects.toMatchObject({ options: { backToPayment: true } });
});
