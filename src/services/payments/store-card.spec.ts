/*
 * Checks which instalment plans a setting yields on a fixed day, 23 December 2026.
 */
import { storeCardPlans } from './store-card';

it('offers the plans of the day, by their codes', () => {
  const today = new Date(2026, 11, 23);
  const plans = (kzcard_msi_schedule?: string) =>
    storeCardPlans({ kzcard_msi_schedule, kzcard_msi_option_by_code: '03:Tres meses' }, today).map(
      ({ value, min, label }) => [value, min, label],
    );
  expect(plans()).toEqual([['00', 0, 'A un solo cargo']]);
  expect(storeCardPlans(null)).toEqual([]);
  expect(plans('03:900:3, 06:1800.5:6')).toEqual([
    ['03', 900, 'Tres meses'],
    ['06', 1800.5, '6 meses sin intereses'],
  ]);
  // The last day still counts, so 12 stays; 18 starts tomorrow, and 24 has a start without an end.
  expect(plans('12:1:12:01-12-2026:23-12-2026,18:1:18:24-12-2026:31-12-2026,24:1:24:x')).toEqual([
    ['12', 1, '12 meses sin intereses'],
  ]);
});
