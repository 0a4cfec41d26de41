import { Component, computed, input } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { toCents } from '@services/foundation/values';
import { CartValuePipe } from '../../pipes/cart-value.pipe';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** What an order costs, row by row. Its place gives it a card or a panel. */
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
    @if (puntos() !== null) {
      <div>
        <span>{{ 'puntos-canjeados' | translate }}:</span><span>{{ puntos() | moneyFormat }}</span>
      </div>
    }
    <div>
      <span>{{ 'costo-de-envio' | translate }}:</span><span>{{ order?.totalShippingCharge ?? 0 | moneyFormat }}</span>
    </div>
    <div class="total">
      <span>{{ 'total' | translate }}:</span><b>{{ toPay() | moneyFormat }}</b>
    </div>`,
  host: { class: 'rows' },
})
export class OrderTotalsComponent {
  readonly cartItem = input<Order | null>(null);
  /** The worth of the points that are used; null where none can be. */
  readonly puntos = input<number | null>(null);

  protected readonly toPay = computed(() => amountToPay(this.cartItem(), this.puntos()));
}

/** The total less the points, summed in whole cents. */
export function amountToPay(order: Order | null, points: number | null): number {
  return ((toCents(order?.grandTotal) || 0) - toCents(points ?? 0)) / 100;
}
