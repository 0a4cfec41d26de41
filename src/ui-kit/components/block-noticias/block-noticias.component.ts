import { Component, input, output } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { CartValuePipe } from '../../pipes/cart-value.pipe';
import { MoneyComponent } from '../money/money.component';

/** A list of placed orders. A tap opens an order, unless it is cancelled. */
@Component({
  selector: 'block-noticias',
  imports: [CartValuePipe, MoneyComponent],
  template: `<ul class="card entries">
    @for (order of items(); track order.orderId) {
      <li>
        <button [disabled]="order.orderStatus === 'X'" (click)="itemEventClick.emit(order)">
          <span class="both">
            <b>{{ order.orderId }}</b>
            <span class="price"
              ><b><app-money [amount]="order | cartValue: 'grandTotal'" /></b
            ></span>
          </span>
          @if (order | cartValue: 'estatus'; as status) {
            <span [class]="isOver(order) ? 'sub' : 'tag'">{{ status }}</span>
          }
        </button>
      </li>
    }
  </ul>`,
  styles: `
    .entries button {
      grid-template-columns: minmax(0, 1fr);
    }
    .tag,
    .sub {
      justify-self: start;
    }
    .both {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 0 14px;
    }
  `,
})
export class BlockNoticiasComponent {
  readonly items = input.required<Order[]>();
  readonly itemEventClick = output<Order>();

  /** Delivered or cancelled. */
  protected readonly isOver = ({ orderStatus }: Order) => orderStatus === 'D' || orderStatus === 'X';
}
