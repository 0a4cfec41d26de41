/*
 * Tests which values reach the attribution SDK and that the switches can block them. `tracker`
 * replaces the switch lookup and records the events instead of sending them.
 */
import { TestBed } from '@angular/core/testing';
import { AttributionSdk } from '@platform/attribution';
import { AppsflyerProvider } from './appsflyer';
import { GlobalVarsProvider } from './global-vars';
import { TranslateProvider } from './translate';

function tracker(switches: string[]) {
  const sent: [string, unknown][] = [];
  const provider = TestBed.inject(AppsflyerProvider);
  vi.spyOn(TestBed.inject(TranslateProvider), 'isOn').mockImplementation((key) => switches.includes(key));
  vi.spyOn(TestBed.inject(AttributionSdk), 'logEvent').mockImplementation(async (...event) => void sent.push(event));
  TestBed.inject(GlobalVarsProvider).versionApp = '9';
  return { provider, sent };
}

it('sends prices as numbers, and only the longest lists', async () => {
  // The switch without a version is off here, so the one for version 9 is what lets the events
  // through.
  const { provider, sent } = tracker(['appsflyer-activo-9']);
  // The quantity 0 is dropped as empty, which leaves an empty list that is removed as well.
  provider.trackAddToCart({ af_content_id: ['7'], af_price: ['1649.50'], af_quantity: [0] });
  // The longest list has two entries, so the id and the price with one entry each are left out.
  provider.trackAddToCart({ af_content_id: ['7'], af_price: ['1649.50'], af_content_type: ['a', 'b'] });
  provider.trackListView({ af_content_type: null, af_content_list: ['7', '8'] });
  await vi.waitFor(() => expect(sent).toHaveLength(3));
  expect(sent.map(([, values]) => values)).toEqual([
    { af_content_id: ['7'], af_price: [1649.5], af_currency: 'MXN' },
    { af_content_type: ['a', 'b'], af_currency: 'MXN' },
    { af_content_list: ['7', '8'] },
  ]);
});

it('sends nothing while both switches are off', async () => {
  const { provider, sent } = tracker([]);
  await provider.trackEvent('af_login');
  expect(sent).toEqual([]);
});
