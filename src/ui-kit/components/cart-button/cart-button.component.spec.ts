import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { PurchaseNews } from '@services/payments/purchase-news';
import { CartButtonComponent } from './cart-button.component';

it.each([
  ['says that an empty cart is empty', true, 1],
  ['says only what became of the order when the customer hears of it now', false, 0],
])('%s', async (_, canPay, alerts) => {
  TestBed.configureTestingModule({ providers: [{ provide: PageStack, useValue: {} }] });
  TestBed.inject(GlobalVarsProvider).ventaEnLinea = '1';
  const settle = vi.spyOn(TestBed.inject(PurchaseNews), 'settle').mockResolvedValue(canPay);
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  const fixture = TestBed.createComponent(CartButtonComponent);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await vi.waitFor(() => expect(settle).toHaveBeenCalled());
  await fixture.whenStable();
  expect(alert).toHaveBeenCalledTimes(alerts);
});
