import { Component, computed, inject, signal } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber } from '@services/foundation/values';
import { PaymentChoice } from '@services/payments/payment-choice';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { BlockCopyPasteDirective } from '../../directives/block-copy-paste.directive';
import { TwoDigitDecimalNumberDirective } from '../../directives/two-digit-decimal-number.directive';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FieldErrorComponent } from '../field-error/field-error.component';
import { IconComponent } from '../icon/icon.component';
import { LoadStateComponent } from '../load-state/load-state.component';
import { PointsEarnedComponent } from '../points-earned/points-earned.component';

/** A member's points on the payment page: those that the purchase earns, and a field for those that pay part of it. */
@Component({
  selector: 'checkout-clubkz-puntos',
  imports: [
    BlockCopyPasteDirective,
    FieldErrorComponent,
    IconComponent,
    LoadStateComponent,
    PointsEarnedComponent,
    TranslatePipe,
    TwoDigitDecimalNumberDirective,
  ],
  templateUrl: './checkout-clubkz-puntos.component.html',
  styles: `
    points-earned,
    section {
      margin-top: var(--s3);
    }
    .bone {
      height: 1.5rem;
      margin-top: var(--s2);
    }
    .redeem {
      display: grid;
      grid-template-columns: minmax(0, 1fr) 140px;
      align-items: center;
      gap: var(--s1) var(--s3);
    }
    .redeem h2,
    .done,
    .problem {
      grid-column: 1 / -1;
    }
    .redeem h2,
    .done {
      display: flex;
      align-items: center;
      gap: 6px;
      font-weight: var(--bold);
    }
    .redeem h2 {
      font-size: var(--text-m);
    }
    .redeem h2 app-icon {
      color: var(--accent-ink);
    }
    .done {
      margin-top: var(--s1);
      color: var(--good);
      font-size: var(--text-s);
    }
  `,
})
export class CheckoutClubkzPuntosComponent {
  private readonly translate = inject(TranslateProvider);
  protected readonly choice = inject(PaymentChoice);
  protected readonly programmes = inject(PointsProgrammes);

  protected readonly points = this.choice.points;
  protected readonly focused = signal(false);
  protected readonly available = computed(() => {
    const card = this.programmes.paying();
    const puntos = formatNumber(card?.points, '0,0.00');
    return card && this.translate.fill(this.translate.instant('tines-x-puntos-disponibles'), { puntos });
  });
}
