import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import type { Price } from '@services/api/records/catalogue';
import { shownPrices } from '@services/shop/offers';

/**
 * Goes on a block of prices and shows only the parts that apply: the list price alone, the selling price beside the
 * list price struck through, or the text that there is no price. `<price-block>` uses it.
 */
@Directive({ selector: '[check-type-price]' })
export class CheckTypePriceDirective {
  readonly price = input<readonly Price[] | null>();

  private readonly block = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => {
      const { display, offer } = shownPrices(this.price());
      this.mark('offer', 'no-display', !offer);
      this.mark('display', 'no-display', !display);
      this.mark('display', 'text-line', display && offer);
      this.mark('antes', 'no-display', !(display && offer));
      this.mark('precio-no-disponible', 'no-display', display || offer);
      this.mark('container-precios', 'item-offer', offer);
      this.mark('container-precios', 'item-display', !offer);
    });
  }

  private mark(part: string, name: string, on: boolean): void {
    const found = this.block.classList.contains(part) ? this.block : this.block.querySelector(`.${part}`);
    found?.classList.toggle(name, on);
  }
}
