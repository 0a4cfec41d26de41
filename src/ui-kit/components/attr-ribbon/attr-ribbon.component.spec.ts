/*
 * Renders a product's ribbons for a given store and dictionary, and compares what appears on the
 * page, in order. The cases cover the limit of two texts, the chain's own offers, pictures and the
 * switch that turns ribbons off.
 */
import { TestBed } from '@angular/core/testing';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { AttrRibbonComponent } from './attr-ribbon.component';

/**
 * The value equals the identifier, so a ribbon's text tells which attribute it came from.
 */
const attribute = (identifier: string, storeDisplay = 'true') => ({
  identifier,
  storeDisplay,
  values: [{ value: identifier }],
});

async function ribbonsOf(identifiers: string[], storeId: string, active = '1') {
  const texts: Record<string, string> = {
    'ribbons-activo-4.2.0': active,
    'prefix-ribbon-1': 'KZT_',
    'prefix-ribbon-715839934': 'KZS_',
    'attr-ribbon-exclude-1': 'Evento',
    'attr-ribbon-exclude-custom-1': 'Evento',
    'attr-ribbon-img-identifier-Evento': '/evento.svg',
  };
  TestBed.inject(TranslateProvider).begin(texts);
  Object.assign(TestBed.inject(GlobalVarsProvider), { versionApp: '4.2.0', storeId });
  const fixture = TestBed.createComponent(AttrRibbonComponent);
  // The hidden attribute comes first, so it would take the first place in the result if
  // `storeDisplay` were ignored.
  const attributes = [attribute('Hidden', 'false'), ...identifiers.map((each) => attribute(each))];
  fixture.componentRef.setInput('producto', { attributes });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // An `img` has an empty `textContent`, so `||` falls through to its `src`, and the result can
  // mix texts and picture URLs.
  return [...element.querySelectorAll('.tag, img')].map((each) => each.textContent || each.getAttribute('src'));
}

it.each([
  ['the first two', ['Nuevo', 'A', 'B'], '1', ['Nuevo', 'A']],
  ["the main chain's own offer", ['KZS_Oferta', 'KZT_Oferta'], '1', ['KZT_Oferta']],
  ["the second chain's own offer", ['KZS_Oferta', 'KZT_Oferta'], '715839934', ['KZS_Oferta']],
  ['pictures after the texts', ['Evento', 'A', 'B'], '1', ['A', 'B', '/evento.svg']],
])('shows %s', async (_, identifiers, storeId, shown) => {
  expect(await ribbonsOf(identifiers, storeId)).toEqual(shown);
});

it('shows nothing when the feature is switched off', async () => {
  expect(await ribbonsOf(['Nuevo'], '1', '0')).toEqual([]);
});
