import { TestBed } from '@angular/core/testing';
import { LoaderProvider } from '@services/foundation/loader';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { EMPTY } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { PayPalPayment } from './paypal';

it('lets messages open again if the customer approves after the summary was closed', async () => {
  const { globalVars } = facadeWith();
  vi.spyOn(TestBed.inject(ScriptLoaderProvider), 'loadScript').mockReturnValue(EMPTY);
  vi.spyOn(TestBed.inject(LoaderProvider), 'createAndPresent').mockResolvedValue(undefined as never);
  const Buttons = vi.fn((_options: Record<string, (data?: object) => void>) => ({
    isEligible: () => true,
    render: async () => undefined,
  }));
  vi.stubGlobal('paypal', { FUNDING: {}, Buttons });
  const closed = document.createElement('div');
  void TestBed.inject(PayPalPayment).pay({ cartItem: { orderId: '7' }, button: closed } as never);
  await vi.waitFor(() => expect(Buttons).toHaveBeenCalled());
  const [[{ onClick, onApprove }]] = Buttons.mock.calls;
  onClick();
  expect(globalVars.returnToRoot).toBe(false);
  onApprove({ orderID: 'P1' });
  expect(globalVars.returnToRoot).toBe(true);
});
