import { Component, computed, inject, input, signal } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { amountToPay, OrderTotalsComponent } from '../order-totals/order-totals.component';

/** The amount to pay. A tap shows how it is made up. */
@Component({
  selector: 'cart-summary-accordion',
  imports: [IconComponent, MoneyFormatPipe, OrderTotalsComponent, TranslatePipe],
  template: `<div class="totals">
    <button [attr.aria-expanded]="open()" (click)="onClickTotalResumen()">
      {{ 'resumen-de-compra' | translate }}
      <b>{{ toPay() | moneyFormat }}</b>
      <app-icon class="turn" name="down" small />
    </button>
    <div class="fold" [class.closed]="!open()">
      <order-totals [cartItem]="cartItem()" [puntos]="programmes.paying() ? puntosClubkzPuntos() : null" />
    </div>
  </div>`,
})
export class CartSummaryAccordionComponent {
  readonly cartItem = input<Order | null>(null);
  /** The value of the redeemed points, in pesos. */
  readonly puntosClubkzPuntos = input(0);

  protected readonly programmes = inject(PointsProgrammes);
  protected readonly open = signal(false);
  protected readonly toPay = computed(() => amountToPay(this.cartItem(), this.puntosClubkzPuntos()));

  protected onClickTotalResumen(): void {
    this.open.update((open) => !open);
  }
}
