import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { PageStack } from '@services/foundation/navigation';
import { PurchaseNews } from '@services/payments/purchase-news';
import { OpenCartProvider } from '@services/shop/open-cart';
import { CartButtonComponent } from './cart-button.component';

const shoes = { orderId: '7', orderItem: [{ orderItemId: '1', productId: '10', quantity: '1.0' }] };

it.each([
  ['says that an empty cart is empty', null, true, ['empty']],
  ['says only what became of the order when the customer hears of it now', null, false, []],
  ['opens a cart that another phone has filled', shoes, true, ['CarritoV4Page']],
])('%s', async (_, onServer, canPay, expected) => {
  const seen: string[] = [];
  const push = async (page: string) => seen.push(page);
  TestBed.configureTestingModule({ providers: [{ provide: PageStack, useValue: { push } }] });
  TestBed.inject(GlobalVarsProvider).ventaEnLinea = '1';
  const cart = TestBed.inject(OpenCartProvider);
  vi.spyOn(cart, 'updateCountItems').mockImplementation(() => cart.keep(onServer as never, undefined));
  const loader = TestBed.inject(LoaderProvider);
  vi.spyOn(loader, 'createAndPresent').mockResolvedValue();
  const closed = vi.spyOn(loader, 'dismiss').mockResolvedValue();
  vi.spyOn(TestBed.inject(PurchaseNews), 'settle').mockResolvedValue(canPay);
  vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockImplementation(async () => void seen.push('empty'));
  const fixture = TestBed.createComponent(CartButtonComponent);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await vi.waitFor(() => expect(closed).toHaveBeenCalled());
  await fixture.whenStable();
  expect(seen).toEqual(expected);
});
