import type { CatalogGroupView } from '@services/api/records/catalogue';
import { capitalised } from '@services/foundation/values';

/**
 * A department as a person walks through it: each level in its order and, from the second on, led by `all`, which stands
 * for the category itself.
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
      ...[...children].sort((a, b) => place(a) - place(b)).map((child) => walkable(child, all, false)),
    ],
  };
}

const place = ({ sequence }: CatalogGroupView) =>
  sequence && Number.isFinite(Number(sequence)) ? Number(sequence) : Number.MAX_VALUE;
