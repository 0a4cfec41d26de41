/*
 * Shows one row for each adjustment of the order whose level is "OrderItem", and leaves out those
 * of other levels. The sign is turned round for display: an amount of -50 is shown as 50.
 */
import { Component, computed, input } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';

/** The discounts on the lines of an order. Hidden when there are none. */
@Component({
  selector: 'order-discounts',
  imports: [MoneyFormatPipe],
  template: `@for (discount of discounts(); track $index) {
    <div>
      <span>{{ discount.description }}</span><span>{{ -discount.amount | moneyFormat }}</span>
    </div>
  }`,
  host: { class: 'card rows', '[class.no-display]': '!discounts().length' },
})
export class OrderDiscountsComponent {
  /**
   * With null, or an order without adjustments, the list is empty and the card gets "no-display".
   */
  readonly order = input.required<Order | null>();
  protected readonly discounts = computed(() =>
    (this.order()?.adjustment ?? []).filter(({ displayLevel }) => displayLevel === 'OrderItem'),
  );
}
