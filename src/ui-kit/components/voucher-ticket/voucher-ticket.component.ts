import { Component, computed, input } from '@angular/core';
import type { KzvaleCouponDetail } from '@services/api/records/store-credit';
import { capitalised } from '@services/foundation/values';
import { formatDate } from '../../formats';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';

/** Returns the amount that was spent with a voucher, or its value when it hasn't been used yet. */
export const worthOf = ({ coupon }: KzvaleCouponDetail) =>
  Number(coupon?.purchasedPmount) || Number(coupon?.amount) || 0;

/** A voucher, drawn as a ticket with its amount on the stub. Put it in a button with the classes "card voucher". */
@Component({
  selector: 'voucher-ticket',
  imports: [MoneyFormatPipe],
  template: `<span>
      <span class="sub">Pedido el {{ bought() }}</span
      ><b>VALE #{{ vale().coupon?.id }}</b>
    </span>
    @if (worth(); as worth) {
      <span class="stub">{{ worth | moneyFormat }}</span>
    }`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class VoucherTicketComponent {
  readonly vale = input.required<KzvaleCouponDetail>();

  protected readonly worth = computed(() => worthOf(this.vale()));
  /** Such as "05/Ene/2021". */
  protected readonly bought = computed(() => {
    const date = this.vale().coupon?.exchangedDate;
    if (!date) return '-';
    const [day, month, year] = formatDate(date, 'DD/MMM/YYYY').split('/');
    return month ? [day, capitalised(month.replace('.', '')), year].join('/') : '-';
  });
}
