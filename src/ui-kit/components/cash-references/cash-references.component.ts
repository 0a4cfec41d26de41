import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { isRefusal } from '@services/api/errors';
import type { Order } from '@services/api/records/cart';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom } from 'rxjs';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { LoadStateComponent } from '../load-state/load-state.component';

/** Waits for its payment. The confirmation has the order from just before it was placed, when it was still "P". */
const UNPAID = ['P', 'M'];

/**
 * The references under which an order is paid in cash, and what to know at the till. Shows nothing for an order that is
 * paid in another way, or that doesn't wait for its payment any more. The servers add the references when the order is placed: where they are missing, it asks for them.
 */
@Component({
  selector: 'cash-references',
  imports: [IconComponent, LoadStateComponent, SafeHtmlPipe, TranslatePipe],
  templateUrl: './cash-references.component.html',
  host: { '[class.no-display]': '!cash()' },
  styles: `
    :host {
      display: block;
      margin-bottom: var(--gutter);
    }
    :host(:not(:first-child)) {
      margin-top: var(--s3);
    }
    load-state {
      display: block;
      margin-top: var(--s2);
    }
    .bone {
      height: 90px;
    }
    .stamp {
      display: grid;
      place-items: center;
      width: var(--touch);
      height: var(--touch);
      border-radius: var(--r-s);
      background: var(--accent-soft);
      color: var(--accent-ink);
    }
    /* Groups of four digits, two groups in a line. The gaps are margins, so they aren't copied. */
    .reference {
      width: 100%;
      padding: var(--s3) calc(50% - 3.05em);
      border-radius: var(--r-s);
      background: var(--ground);
      font-size: var(--text-2xl);
      font-weight: var(--heavy);
      line-height: 1.25;
      font-variant-numeric: tabular-nums;
      user-select: all;
    }
    .reference span {
      display: inline-block;
      margin: 0 7px;
    }
  `,
})
export class CashReferencesComponent {
  readonly order = input.required<Order>();

  private readonly commerce = inject(ApiCommerceProvider);
  private readonly translate = inject(TranslateProvider);

  private readonly latest = linkedSignal(() => this.order());
  protected readonly cash = computed(() => {
    const method = this.translate.setting('payMethodId-efectivo');
    const { orderStatus = 'M', paymentInstruction } = this.latest();
    const line = paymentInstruction?.find(({ payMethodId }) => payMethodId === method);
    if (!line || !UNPAID.includes(orderStatus)) return null;
    const value = (name: string) => line.protocolData?.find((each) => each.name === name)?.value ?? '';
    const bank = this.translate.isActive('activo-pago-bancomer') ? value('reference_bancomer') : '';
    return { cie: value('cie_bancomer'), bank: inFours(bank), oxxo: inFours(value('reference_oxxo')) };
  });
  protected readonly missing = computed(() => this.cash()?.bank.length === 0 && this.cash()?.oxxo.length === 0);
  /** Refused: the session is over, so another try can't help. */
  protected readonly state = signal<'loading' | 'failed' | 'refused'>('loading');

  constructor() {
    // Once: an answer without them leaves `missing` as it is.
    effect(() => {
      if (this.missing()) untracked(() => void this.ask());
    });
  }

  protected async ask(): Promise<void> {
    this.state.set('loading');
    try {
      const { orderId, storeUniqueID } = this.order();
      const order = await firstValueFrom(this.commerce.findByOrderId(orderId, storeUniqueID));
      if (order) this.latest.set(order);
      this.state.set('failed'); // shown only where they are still missing
    } catch (failure) {
      this.state.set(isRefusal(failure) ? 'refused' : 'failed');
    }
  }
}

/** Splits a long number into groups of four, so that it is easy to read out at a till. */
const inFours = (number: string | number) => String(number).match(/.{1,4}/g) ?? [];
