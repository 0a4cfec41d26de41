import { Component, computed, effect, ElementRef, inject, input, type OnInit, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { KzvaleCouponDetail, Amortization } from '@services/api/records/store-credit';
import { ApiResourcesProvider } from '@services/api/resources';
import { toCents } from '@services/foundation/values';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { readDate } from '@ui-kit/formats';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';

export interface KzValeDetallesNavParams {
  vale: KzvaleCouponDetail;
  /** The total that the customer owes on all vouchers. */
  totalVales: number;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    KzValeDetallesPage: KzValeDetallesNavParams;
  }
}

const KINDS: Record<number, string> = { 1: 'tipo-vale-calzado', 2: 'tipo-vale-dinero' };

/** Shows a voucher and its payments. */
@Component({
  selector: 'page-kz-vale-detalles',
  imports: [IonContent, DateFormatPipe, LoadStateComponent, MoneyFormatPipe, PageHeaderComponent, TranslatePipe],
  templateUrl: './kz-vale-detalles.page.html',
  styleUrl: './kz-vale-detalles.page.css',
})
export class KzValeDetallesPage implements OnInit {
  readonly params = input.required<KzValeDetallesNavParams>();

  private readonly api = inject(ApiResourcesProvider);
  private readonly payments = viewChild<ElementRef<HTMLElement>>('payments');

  protected readonly state = signal<'loading' | 'shown' | 'empty' | 'failed'>('loading');
  private readonly valeDetails = signal<KzvaleCouponDetail | null>(null);
  protected readonly kind = computed(() => KINDS[Number(this.valeDetails()?.coupon?.id_charge_type)]);
  protected readonly distributor = computed(() => {
    const { name, secondLastName, lastName } = this.valeDetails()?.distributor ?? {};
    return [name, secondLastName, lastName].filter(Boolean).join(' ');
  });
  protected readonly movimientos = computed(() =>
    (this.valeDetails()?.amortizationsPurchase ?? []).map((payment) => ({
      ...payment,
      ...getCurrentSeguro(payment, this.valeDetails()?.insurance),
    })),
  );

  constructor() {
    effect((onCleanup) => {
      const payments = this.payments()?.nativeElement;
      if (!payments) return;
      // Whether the columns fit depends on the amounts, the phone and its text size. So measure them each time that one
      // of the sizes changes. Wait for the next frame, because that can change the sizes itself.
      const observer = new ResizeObserver(() => requestAnimationFrame(measure));
      const measure = () => {
        payments.classList.remove('blocks');
        payments.classList.toggle('blocks', payments.scrollWidth > payments.clientWidth);
      };
      for (const each of [payments, payments.firstElementChild!]) observer.observe(each);
      onCleanup(() => observer.disconnect());
    });
  }

  ngOnInit(): void {
    void this.load();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    const details = await firstValueFrom(this.api.searchCoupon(this.params().vale.coupon?.id ?? ''));
    this.valeDetails.set(details);
    // A failed request is returned as a value too, and doesn't mean that there is no such voucher.
    const hasFailed = details.status === undefined || 'error' in details;
    if (Number(details.status) === 1) this.state.set('shown');
    else this.state.set(hasFailed ? 'failed' : 'empty');
  }
}

/** Returns the insurance for a payment, and the total to pay with it. */
function getCurrentSeguro(
  { date, amount, interest }: Amortization,
  insurance: KzvaleCouponDetail['insurance'] = [],
): { protection: number; total: number } {
  const sameDay = (other: string) => readDate(other).isSame(readDate(date));
  const cents = insurance
    .map(({ amortizations = [] }) => amortizations.find((each) => sameDay(each.date)))
    .reduce((sum, protection) => sum + (toCents(protection?.amount) || 0), 0);
  const total = cents + toCents(amount) + (toCents(interest) || 0);
  return { protection: cents / 100, total: total / 100 };
}
