/*
 * Sets CSS classes on its element according to a named rule, which looks either at the item or at
 * a switch in the dictionary. The decision runs in an effect, so it is made again when a signal it
 * has read changes. An empty rule name leaves the classes as they are.
 */
import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import type { OrderAdjustment, OrderItem } from '@services/api/records/cart';
import type { Price } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { isAvailable } from '../pipes/cart-value.pipe';

export interface HideOptions {
  case:
    | 'hide-badge-count'
    | 'hide-coupon'
    | 'hide-disponibilidad'
    | 'hide-estado-cuenta-razoz'
    | 'hide-kzvale'
    | 'hide-precio-disponible'
    | '';
  /** False keeps a badge from moving when it shows. */
  effect?: boolean;
}

/** Shows or hides its element by a named rule. */
@Directive({ selector: '[hide-html]' })
export class HideHtmlDirective {
  readonly item = input<unknown>();
  readonly options = input<HideOptions>({ case: '' });

  private readonly classes = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.classList;
  private readonly dictionary = inject(TranslateProvider);
  private readonly globalVars = inject(GlobalVarsProvider);

  constructor() {
    effect(() => this.decide());
  }

  private decide(): void {
    const item = this.item();
    switch (this.options().case) {
      case 'hide-badge-count':
        // Counts may come as text: '3' shows the badge, while '0', null and undefined don't,
        // because `Number` turns them into 0 or NaN.
        return this.badge(Number(item) > 0);
      case 'hide-coupon':
        // Starts hidden, and stays so when the discount belongs to the whole order
        if ((item as OrderAdjustment | undefined)?.displayLevel === 'OrderItem') this.show(true);
        return;
      case 'hide-disponibilidad':
        return this.show(isAvailable((item ?? {}) as OrderItem));
      case 'hide-estado-cuenta-razoz':
        return this.show(this.isOn('activo-estado-cuenta-razoz'));
      case 'hide-kzvale':
        return this.show(this.isOn('activo-kzvale'));
      case 'hide-precio-disponible': {
        // A missing item becomes an empty list, so both prices are undefined and the element is
        // hidden. Both need a value: '10' beside '' hides it too.
        const [first, second] = (item ?? []) as Price[];
        return this.show(Boolean(first?.value && second?.value));
      }
    }
  }

  private isOn(feature: string): boolean {
    return this.dictionary.isActive(feature);
  }
  private show(shown: boolean): void {
    this.classes.toggle('no-display', !shown);
  }
  private badge(shown: boolean): void {
    // Uses opacity instead of `no-display`, so a hidden badge keeps its place in the layout.
    this.classes.toggle('no-opacity', !shown);
    if (!shown) this.classes.remove('transition-effect', 'tada-effect');
    else if (this.options().effect !== false) this.classes.add('tada-effect');
  }
}
