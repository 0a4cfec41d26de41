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
  template: `<button [attr.aria-expanded]="open()" (click)="onClickTotalResumen()">
      {{ 'resumen-de-compra' | translate }}
      <b>{{ toPay() / 100 | moneyFormat }}</b>
      <app-icon class="turn" name="down" small />
    </button>
    <div class="fold" [class.closed]="!open()">
      <div><order-totals [cartItem]="cartItem()" [points]="points()" /></div>
    </div>`,
  styles: `
    button {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--s2);
      width: 100%;
      min-height: var(--touch);
      text-align: left;
    }
    b {
      margin-left: auto;
      white-space: nowrap;
      font-size: var(--text-l);
      font-weight: var(--heavy);
      letter-spacing: -0.015em;
      font-variant-numeric: tabular-nums;
    }
    order-totals {
      padding: var(--s2) 0;
    }
  `,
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
