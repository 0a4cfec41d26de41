import { Component, computed, input, signal } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { centsToPay } from '@services/shop/order-sums';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { OrderTotalsComponent } from '../order-totals/order-totals.component';

/** The amount to pay. A tap shows how it is made up. */
@Component({
  selector: 'cart-summary-accordion',
  imports: [IconComponent, MoneyFormatPipe, OrderTotalsComponent, TranslatePipe],
  template: `<div class="totals">
    <button [attr.aria-expanded]="open()" (click)="onClickTotalResumen()">
      {{ 'resumen-de-compra' | translate }}
      <b>{{ toPay() / 100 | moneyFormat }}</b>
      <app-icon class="turn" name="down" small />
    </button>
    <div class="fold" [class.closed]="!open()">
      <order-totals [cartItem]="cartItem()" [points]="points()" />
    </div>
  </div>`,
})
export class CartSummaryAccordionComponent {
  readonly cartItem = input<Order | null>(null);
  /** What points save, in cents. */
  readonly points = input(0);

  protected readonly open = signal(false);
  protected readonly toPay = computed(() => centsToPay(this.cartItem(), this.points()));

  protected onClickTotalResumen(): void {
    this.open.update((open) => !open);
  }
}
