import { Component, computed, input } from '@angular/core';
import type { KzvaleCouponDetail } from '@services/api/records/store-credit';
import { capitalised } from '@services/foundation/values';
import { formatDate } from '../../formats';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';

/** What was bought with a voucher, else what it is worth. */
export const worthOf = ({ coupon }: KzvaleCouponDetail) =>
  Number(coupon?.purchasedPmount) || Number(coupon?.amount) || 0;

/** A voucher as a ticket, its worth on the stub. It stands in a button with the classes "card voucher". */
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
  /** "05/Ene/2021" */
  protected readonly bought = computed(() => {
    const date = this.vale().coupon?.exchangedDate;
    if (!date) return '-';
    const [day, month, year] = formatDate(date, 'DD/MMM/YYYY').split('/');
    return month ? [day, capitalised(month.replace('.', '')), year].join('/') : '-';
  });
}
