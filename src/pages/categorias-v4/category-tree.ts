import type { CatalogGroupView } from '@services/api/records/catalogue';
import { capitalised } from '@services/foundation/values';
import { rankOf } from '@services/shop/catalogue';

/**
 * Prepares a department for browsing. Each level is sorted, and from the second level on it starts with an entry named
 * `all`, which stands for the whole category.
 */
export function walkable(category: CatalogGroupView, all: string, top = true): CatalogGroupView {
  const children = category.catalogGroupView;
  if (!children?.length) return category;
  const { uniqueID } = category;
  return {
    ...category,
    name: capitalised(category.name),
    catalogGroupView: [
      ...(top ? [] : [{ uniqueID, name: all, catalogGroupView: [] }]),
      ...[...children]
        .sort((a, b) => rankOf(a.sequence) - rankOf(b.sequence))
        .map((child) => walkable(child, all, false)),
    ],
  };
}
