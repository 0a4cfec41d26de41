import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { ProductsAnswer } from '@services/api/records/catalogue';

const BREADCRUMBS = 'breadCrumbByOrderItem';
const MOST_BREADCRUMBS = 300;

/** Returns the categories through which the user found a product, as one text. */
export function getCategoryNameByBread(trail: NonNullable<ProductsAnswer['breadCrumbTrailEntryView']>): string {
  return trail.map(({ label }) => label).join(' - ');
}

/** Remembers how the user found the products in the cart. The analytics events of a purchase report this. */
@Injectable({ providedIn: 'root' })
export class ProductTrails {
  private readonly storage = inject(KeyValueStorage);

  /** Returns the trails by product id. If there are several for a product, the first one counts. */
  async breadCrumbsByProduct(): Promise<Record<string, string>> {
    return Object.assign({}, ...(await this.stored()).reverse());
  }

  async setBreadCrumbByOrderItem(trail: string, productId: string): Promise<void> {
    const known = await this.stored();
    if (known.some((each) => each[productId] === trail)) return;
    await this.storage.set(BREADCRUMBS, [...known, { [productId]: trail }].slice(-MOST_BREADCRUMBS));
  }

  private async stored(): Promise<Record<string, string>[]> {
    return (await this.storage.get<Record<string, string>[]>(BREADCRUMBS)) ?? [];
  }
}
