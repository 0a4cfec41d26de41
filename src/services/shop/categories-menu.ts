import type { CatalogGroupView } from '@services/api/records/catalogue';
import { capitalised } from '@services/foundation/values';

/**
 * Returns the levels of the side menu: all categories with subcategories, each before its own subcategories. `all` is the
 * name of the entry for a whole category.
 */
export function categoriesMenu(top: CatalogGroupView, all: string): CatalogGroupView[] {
  return withChildren([forMenu(top, all)]);
}

/** From the third level on, the subcategories start with an entry for the whole category. */
function forMenu(category: CatalogGroupView, all: string, level = 0): CatalogGroupView {
  const children = category.catalogGroupView;
  if (!children?.length) return category;
  const whole = { uniqueID: category.uniqueID, name: all, catalogGroupView: [] };
  return {
    ...category,
    name: capitalised(category.name),
    catalogGroupView: [...(level >= 2 ? [whole] : []), ...children.map((child) => forMenu(child, all, level + 1))],
  };
}

function withChildren(categories: CatalogGroupView[]): CatalogGroupView[] {
  return categories.flatMap((category) => {
    const children = category.catalogGroupView ?? [];
    return children.length ? [category, ...withChildren(children)] : [];
  });
}
