import type { CatalogGroupView } from '@services/api/records/catalogue';
import { walkable } from './category-tree';

const category = (name: string, sequence?: string, ...catalogGroupView: CatalogGroupView[]) => ({
  uniqueID: `id-${name}`,
  name,
  sequence,
  catalogGroupView,
});

it('sorts categories, and puts "all" before the subcategories', () => {
  const shoes = category('CALZADO', '2', category('Botas', '1'), category('TENIS'));
  const department = category('HOMBRE', '1', category('Ropa', '10'), category('Otros'), shoes, category('Gorras', '1'));
  const before = JSON.stringify(department);
  const { name, catalogGroupView } = walkable(department, 'Todos');
  expect([name, ...catalogGroupView!.map((child) => child.name)]).toEqual([
    'Hombre',
    'Gorras',
    'Calzado',
    'Ropa',
    'Otros',
  ]);
  expect(catalogGroupView![1].catalogGroupView!.map((child) => [child.uniqueID, child.name])).toEqual([
    ['id-CALZADO', 'Todos'],
    ['id-Botas', 'Botas'],
    ['id-TENIS', 'TENIS'],
  ]);
  expect(JSON.stringify(department)).toBe(before);
});
