/*
 * Turns a product's offer attributes into short discount labels, recomputed when the product
 * changes, and marks the chain's extra discount with its own class.
 */
import { Component, computed, input } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { offerOperations } from '@services/shop/offers';

const CHAIN_OFFERS = ['KZS_Oferta', 'KZT_Oferta'];

/** A product's discounts as text: its own, and the extra discount of the current chain. */
@Component({
  selector: 'attr-ribbon-extra',
  template: `@for (discount of discounts(); track $index) {
    <span class="tag" [class.adicional]="discount.extra">{{ discount.text }}</span>
  }`,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 6px;
    }
  `,
})
export class AttrRibbonExtraComponent {
  readonly producto = input<Pick<CatalogEntryView, 'attributes'> | null>();

  private readonly offers = offerOperations();

  protected readonly discounts = computed(() => {
    const others = this.offers.offersOfOtherChains();
    return (this.producto()?.attributes ?? []).flatMap(({ identifier, values }) => {
      // If `others` is ['KZS_Oferta'], that attribute is skipped, whereas 'KZT_Oferta' with the
      // value '10%' becomes '10% adicional' and 'Oferta' with '20%' becomes '20% de descuento'.
      const extra = CHAIN_OFFERS.includes(identifier) && !others.includes(identifier);
      if (!extra && identifier !== 'Oferta') return [];
      // An attribute without values, or with an empty one, adds no label.
      return (values ?? []).flatMap(({ value }) =>
        value ? { extra, text: `${value} ${extra ? 'adicional' : 'de descuento'}` } : [],
      );
    });
  });
}
