import { TestBed } from '@angular/core/testing';
import { CheckoutClubkzPuntosProvider } from '@services/foundation/checkout-clubkz-puntos';
import { facadeWith } from '../../../testing/facade';
import { CheckoutClubkzPuntosComponent } from './checkout-clubkz-puntos.component';

const texts = {
  'activo-checkout-clubkz-card-v2-9': '1',
  'equivalencia-puntos-dinero-clubkz-puntos': '0.1',
  'con-esta-compra-acumularas-puntos': 'Juntas puntos en {terminacion}.',
  'canjeaste-x-puntos-pagas-x-cantidad': 'Usas {puntos} y pagas {grandTotal}',
};

async function box(inputs: object, clubkzBalanceCheckout: object | null = { CardID: '0000000000004821' }) {
  const { http, globalVars } = facadeWith(texts);
  http.on('GET', 'online_store', { resultList: [{ userData: { MinPermitAmount_Default: '100' } }] });
  Object.assign(globalVars, {
    cartItem: { grandTotal: '259.40' },
    person: { clubkzBalanceCheckout: { blueServiceResponse: clubkzBalanceCheckout } },
    clubkzPuntosCardForCheckout: { enabled: { rewards: true }, linked: { rewards: true } },
  });
  const fixture = TestBed.createComponent(CheckoutClubkzPuntosComponent);
  const selections: object[] = [];
  fixture.componentInstance.puntosFinal.subscribe((selection) => selections.push(selection));
  const set = async (values: object) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  await set({ grandTotal: '259.40', ...inputs });
  const element = fixture.nativeElement as HTMLElement;
  const type = async (text: string) => {
    const field = element.querySelector('input')!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  return { element, selections, set, type };
}

it('pays with points, and clears them when the payment method allows none', async () => {
  const { element, selections, set, type } = await box({}, { CardID: '0000000000004821', BalancePoints: '3240' });
  expect(element.textContent).toContain('Juntas puntos en 4821.');
  // Wait until the minimum amount has loaded
  await vi.waitFor(() => type('1595').then(() => expect(selections.at(-1)).toMatchObject({ valido: false })));
  selections.length = 0;
  await type('1594');
  expect(element.textContent).toContain('Usas 1,594.00 y pagas $100.00');
  await type('1595');
  TestBed.inject(CheckoutClubkzPuntosProvider).setReset();
  await type('10');
  await set({ noPermitidosCanjeCKZPStatus: true });
  expect(selections).toEqual([
    { puntos: 159.4, valido: true },
    { puntos: 159.5, valido: false },
    { puntos: 0, valido: true },
    { puntos: 1, valido: true },
    { puntos: 0, valido: true },
  ]);
  expect(element.querySelector('input')).toMatchObject({ value: '', disabled: true });
  expect(element.textContent).not.toContain('4821');
});

it.each([[null], [{ BalancePoints: 50 }], [{ CardID: '0000000000004821', BalancePoints: 'unknown' }]])(
  'offers no points when the card is %j',
  async (balance) => {
    const { element, selections } = await box({}, balance);
    expect(element.querySelector('input')).toBeNull();
    expect(selections).toEqual([]);
  },
);
