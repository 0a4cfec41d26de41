import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { facadeWith } from '../../testing/facade';
import { getCategoryNameByBread, ProductTrails } from './product-trails';

it('stores each trail to a product only once', async () => {
  facadeWith();
  const trails = TestBed.inject(ProductTrails);
  const trail = getCategoryNameByBread([{ label: 'Hombre' }, { label: 'Tenis' }]);
  for (const id of ['1', '2', '1']) await trails.setBreadCrumbByOrderItem(trail, id);
  const stored = await TestBed.inject(KeyValueStorage).get('breadCrumbByOrderItem');
  expect(stored).toEqual([{ 1: 'Hombre - Tenis' }, { 2: 'Hombre - Tenis' }]);
});
