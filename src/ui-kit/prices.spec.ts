/*
 * Renders the price block and the discount ribbon with small made-up products and compares the
 * texts in the DOM. The current store decides which offers count: a dictionary text ties each
 * store id to the prefix of its offer marks, and the tests start in store 1, whose prefix is KZT_.
 * One test changes the store after rendering to see the price follow.
 */
import { TestBed } from '@angular/core/testing';
import type { Price } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { isPriced } from '@services/shop/offers';
import { facadeWith } from '../testing/facade';
import { AttrRibbonExtraComponent } from './components/attr-ribbon-extra/attr-ribbon-extra.component';
import { PriceBlockComponent } from './components/price-block/price-block.component';

const MARKS = { 'prefix-ribbon-1': 'KZT_', 'prefix-ribbon-715839934': 'KZS_', 'prefix-ribbon-715840484': 'KZD_' };
/**
 * An undefined price leaves out its entry, while an empty string keeps an entry without a value,
 * so that both forms of a missing price can be tested.
 */
const priceList = (display?: string, offer?: string): Price[] => [
  ...(display === undefined ? [] : [{ usage: 'Display' as const, value: display }]),
  ...(offer === undefined ? [] : [{ usage: 'Offer' as const, value: offer }]),
];
/**
 * Turns a short record such as KZT_Oferta with "20%" into the attribute list that a product
 * carries.
 */
const offers = (marks: Record<string, string[]>) => ({
  attributes: Object.entries(marks).map(([identifier, values]) => ({
    identifier,
    values: values.map((value) => ({ value })),
  })),
});

/** Returns the texts for users of a screen reader, with struck-through ones in brackets. */
async function shown(type: typeof PriceBlockComponent | typeof AttrRibbonExtraComponent, producto: object) {
  const fixture = TestBed.createComponent<unknown>(type);
  fixture.componentRef.setInput('producto', producto);
  await fixture.whenStable();
  const parts: Element[] = [...fixture.nativeElement.querySelectorAll('.price > :not(.no-display), .tag')];
  return parts.map(({ classList, textContent }) =>
    classList.contains('text-line') ? `(${textContent})` : textContent,
  );
}

beforeEach(() => {
  facadeWith({ ...MARKS, 'precio-no-disponible': 'No disponible' }).globalVars.storeId = '1';
});

// In store 1, a KZT_ offer of 20% takes 999 down to 799.20, and "+10%" takes it to 899.10, whereas
// the KZS_ offer changes nothing. An offer that isn't a percentage, such as "2 x 1", makes the
// price unavailable. The list price is struck through when it is higher than the selling price, so
// 299 is left out beside 349.
it.each([
  ['999', '799', {}, ['$799.00', 'antes', '($999.00)']],
  ['999', '999.00', {}, ['$999.00']],
  ['299', '349', {}, ['$349.00']],
  ['999', '999', { KZT_Oferta: ['20%'] }, ['$799.20', 'antes', '($999.00)']],
  ['999', '999.00', { KZT_Oferta: ['+10%'] }, ['$899.10', 'antes', '($999.00)']],
  ['999', '999', { KZT_Oferta: [] }, ['$999.00']],
  ['999', '999', { KZS_Oferta: ['20%'] }, ['$999.00']],
  ['999', '999', { KZT_Oferta: ['2 x 1'] }, ['No disponible']],
  ['', '799', {}, ['$799.00']],
  ['999', '', { KZT_Oferta: ['20%'] }, ['No disponible']],
  ['', '', {}, ['No disponible']],
  [undefined, undefined, {}, ['No disponible']],
])('list price %s, selling price %s, offers %j: %j', async (display, offer, marks, texts) => {
  expect(await shown(PriceBlockComponent, { price: priceList(display, offer), ...offers(marks) })).toEqual(texts);
});

// An empty value counts as a missing price, so the last two lists fail although they hold both
// entries.
it('lets a product be bought that has both prices, whichever is higher', () => {
  const prices = [priceList('999', '799'), priceList('299', '349'), priceList('999', ''), priceList('', '799')];
  expect(prices.map(isPriced)).toEqual([true, true, false, false]);
});

it('shows the price of the chain that the customer returns to', async () => {
  const globalVars = TestBed.inject(GlobalVarsProvider);
  globalVars.storeId = '715839934';
  const fixture = TestBed.createComponent(PriceBlockComponent);
  const producto = { price: priceList('999', '999'), ...offers({ KZT_Oferta: ['20%'] }) };
  fixture.componentRef.setInput('producto', producto);
  // The first rendering happens in the other store, where the KZT_ offer doesn't apply. The later
  // result therefore has to come from the change of store, as the product stays the same.
  await fixture.whenStable();
  globalVars.storeId = '1';
  await fixture.whenStable();
  expect(fixture.nativeElement.querySelector('.offer').textContent).toBe('$799.20');
});

// The KZS_ discount is left out because store 1 is current, and "Nuevo" because it is no discount
// mark.
it("shows the product's own discount and that of the current chain", async () => {
  const marks = { Oferta: ['30%'], KZT_Oferta: ['10%'], KZS_Oferta: ['15%'], Nuevo: ['Nuevo'] };
  const { attributes } = offers(marks);
  // These entries share the identifier of the real discount and stand before it, so a search that
  // stopped at the first match would miss the 30%.
  const withoutValues = [{ identifier: 'Oferta' }, { identifier: 'Oferta', values: null }, ...attributes];
  for (const each of [attributes, withoutValues]) {
    expect(await shown(AttrRibbonExtraComponent, { attributes: each })).toEqual(['30% de descuento', '10% adicional']);
  }
});
