import { Component, computed, inject, input } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { centsToPay } from '@services/shop/order-sums';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { CartValuePipe } from '../../pipes/cart-value.pipe';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The sums of an order, row by row. The element around it provides the card or panel. */
@Component({
  selector: 'order-totals',
  imports: [CartValuePipe, MoneyFormatPipe, TranslatePipe],
  template: `@let order = cartItem();
    <div>
      <span>{{ 'subtotal' | translate }}:</span><span>{{ order | cartValue: 'subtotal' | moneyFormat }}</span>
    </div>
    @let savings = order | cartValue: 'total-descuentos';
    @if (+savings > 0) {
      <div class="save">
        <span>{{ 'estas-ahorrando' | translate }}:</span><span>{{ savings | moneyFormat }}</span>
      </div>
    }
    @if (saved() !== null) {
      <div>
        <span>{{ 'puntos-canjeados' | translate }}:</span><span>{{ saved()! / 100 | moneyFormat }}</span>
      </div>
    }
    <div>
      <span>{{ 'costo-de-envio' | translate }}:</span><span>{{ order?.totalShippingCharge ?? 0 | moneyFormat }}</span>
    </div>
    <div class="total">
      <span>{{ 'total' | translate }}:</span><b>{{ toPay() / 100 | moneyFormat }}</b>
    </div>`,
  host: { class: 'rows' },
})
export class OrderTotalsComponent {
  readonly cartItem = input<Order | null>(null);
  /** What points save, in cents. Null where they can't be used yet. 0 is shown only to customers who have points. */
  readonly points = input<number | null>(null);

  private readonly programmes = inject(PointsProgrammes);
  protected readonly saved = computed(() => (this.points() || this.programmes.paying() ? this.points() : null));
  protected readonly toPay = computed(() => centsToPay(this.cartItem(), this.saved() ?? 0));
}
