import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import type { Price } from '@services/api/records/catalogue';
import { shownPrices } from '@services/shop/helper/offers';

/** Stands on one price of a product, and shows it as what it is beside the other: the only one, the old or the new. */
@Directive({ selector: '[toggle-prices]' })
export class TogglePricesDirective {
  readonly price = input<readonly Price[] | null>();
  readonly type = input<Price['usage']>();

  constructor() {
    const { classList } = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      const { display, offer } = shownPrices(this.price());
      const isDisplay = this.type() === 'Display';
      classList.toggle('precio-producto', isDisplay && display && !offer);
      classList.toggle('precio-producto-display', isDisplay && display && offer);
      classList.toggle('text-line', isDisplay && display && offer);
      classList.toggle('precio-producto-offer', this.type() === 'Offer' && offer);
      classList.toggle('no-display', !this.type() || !(isDisplay ? display : offer));
    });
  }
}
