/*
 * Checks which categories get a level of their own in the side menu, and in what order.
 */
import type { CatalogGroupView } from '@services/api/records/catalogue';
import { categoriesMenu } from './categories-menu';

it('builds the menu of categories without touching them', () => {
  const of = (uniqueID: string, ...catalogGroupView: CatalogGroupView[]) => ({
    uniqueID,
    name: `CAT ${uniqueID}`,
    catalogGroupView,
  });
  // Here a is level 0, so c is level 2 and starts with the extra entry. The leaves d and e get no
  // row and keep their capitals.
  const top = of('a', of('b', of('c', of('d')), of('e')));
  const before = JSON.stringify(top);
  const menu = categoriesMenu(top, 'Ver todo').map(({ name, catalogGroupView }) => [
    name,
    catalogGroupView?.map((child) => child.name),
  ]);
  expect(menu).toEqual([
    ['Cat a', ['Cat b']],
    ['Cat b', ['Cat c', 'CAT e']],
    ['Cat c', ['Ver todo', 'CAT d']],
  ]);
  expect(JSON.stringify(top)).toBe(before);
});
