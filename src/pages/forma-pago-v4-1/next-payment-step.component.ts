import { Component, computed, inject, output } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TermsAcceptanceComponent } from '@ui-kit/components/terms-acceptance/terms-acceptance.component';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { PaymentChoice } from './payment-choice';

/** The end of every method's card: the terms, whether the total has changed, and the way on. */
@Component({
  selector: 'next-payment-step',
  imports: [IconComponent, MoneyFormatPipe, SafeHtmlPipe, TermsAcceptanceComponent, TranslatePipe],
  template: `<terms-acceptance [(accepted)]="choice.accepted" />
    @if (choice.changedTotal()) {
      <div class="notice">
        <app-icon name="alert" />
        <p>
          <b>{{ 'total-a-pagar' | translate }}: {{ choice.cents() / 100 | moneyFormat }}</b
          ><br />
          <span [innerHTML]="changed() | safeHtml"></span>
        </p>
      </div>
    }
    <p class="sub">{{ 'revisar-confirmar-siguiente-paso' | translate }}</p>
    <div class="next-step">
      <button class="btn wide" [disabled]="!choice.ready()" (click)="siguientePaso.emit()">
        {{ 'siguiente-paso' | translate }}
      </button>
    </div>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class NextPaymentStepComponent {
  readonly siguientePaso = output<void>();

  private readonly translate = inject(TranslateProvider);
  protected readonly choice = inject(PaymentChoice);
  protected readonly changed = computed(() =>
    this.translate.fill(this.translate.instant('mensaje-terminos-condiciones-cambio-precio'), {
      metodoPago: this.choice.chosen()?.paymentMethodAlias ?? '',
    }),
  );
}
