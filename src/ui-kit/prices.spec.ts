import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Price } from '@services/api/records/catalogue';
import { facadeWith } from '../testing/facade';
import {
  AttrRibbonExtraComponent,
  FacetLabelPipe,
  PriceBlockComponent,
  RibbonPricePipe,
  TogglePricesDirective,
} from './index';

const MARKS = { 'prefix-ribbon-1': 'KZT_', 'prefix-ribbon-715839934': 'KZS_', 'prefix-ribbon-715840484': 'KZD_' };
const priceList = (display?: string, offer?: string): Price[] => [
  ...(display === undefined ? [] : [{ usage: 'Display' as const, value: display }]),
  ...(offer === undefined ? [] : [{ usage: 'Offer' as const, value: offer }]),
];
const offers = (marks: Record<string, string[]>) => ({
  attributes: Object.entries(marks).map(([identifier, values]) => ({
    identifier,
    values: values.map((value) => ({ value })),
  })),
});

/** The texts on show, those struck through in brackets. */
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

it.each([
  ['999', '799', {}, ['$799.00', '($999.00)']],
  ['999', '999.00', {}, ['$999.00']],
  ['999', '999', { KZT_Oferta: ['20%'] }, ['$799.20', '($999.00)']],
  ['999', '999', { KZS_Oferta: ['20%'] }, ['$999.00']],
  ['999', '999', { KZT_Oferta: ['2 x 1'] }, ['No disponible']],
  ['', '799', {}, ['$799.00']],
  ['999', '', { KZT_Oferta: ['20%'] }, ['No disponible']],
  ['', '', {}, ['No disponible']],
  [undefined, undefined, {}, ['No disponible']],
])('list price %s, selling price %s, offers %j: %j', async (display, offer, marks, texts) => {
  expect(await shown(PriceBlockComponent, { price: priceList(display, offer), ...offers(marks) })).toEqual(texts);
});

it.each([
  [999, { KZT_Oferta: ['20%'] }, '799.2'],
  ['999', { KZT_Oferta: ['+10%'] }, '899.1'],
  ['999.00', { KZT_Oferta: [] }, '999'],
  [999, { Oferta: ['20%'] }, 999],
])('%s with %j sells for %s', (price, marks, sells) => {
  const pipe = TestBed.runInInjectionContext(() => new RibbonPricePipe());
  expect(pipe.transform(price, offers(marks))).toBe(sells);
});

it("says the product's own discount and that of the chain in use", async () => {
  const marks = { Oferta: ['30%'], KZT_Oferta: ['10%'], KZS_Oferta: ['15%'], Nuevo: ['Nuevo'] };
  expect(await shown(AttrRibbonExtraComponent, offers(marks))).toEqual(['30% de descuento', '10% adicional']);
});

it('marks each price of a list as what it is, also when the list changes', async () => {
  @Component({
    imports: [TogglePricesDirective],
    template: `<i toggle-prices type="Display" [price]="prices"></i
      ><i toggle-prices type="Offer" [price]="prices"></i>`,
  })
  class Host {
    prices = priceList('999', '799');
  }
  const fixture = TestBed.createComponent(Host);
  const classes = async () => {
    fixture.changeDetectorRef.markForCheck();
    await fixture.whenStable();
    return [...fixture.nativeElement.querySelectorAll('i')].map(({ className }: Element) => className);
  };
  expect(await classes()).toEqual(['precio-producto-display text-line', 'precio-producto-offer']);
  fixture.componentInstance.prices = priceList('999', '999.00');
  expect(await classes()).toEqual(['precio-producto', 'no-display']);
});

it.each([
  ['1', 'Unitalla', 'Talla única'],
  ['1', 'Rojo', 'Rojo'],
  ['0', 'Unitalla', 'Unitalla'],
])('switched to %s, the filter value %s reads %s', (on, value, label) => {
  const texts = { 'activo-facet-reemplazar-valor-4.2.0': on, 'facet-Unitalla': 'Talla única' };
  facadeWith(texts).globalVars.versionApp = '4.2.0';
  expect(TestBed.runInInjectionContext(() => new FacetLabelPipe()).transform(value)).toBe(label);
});
