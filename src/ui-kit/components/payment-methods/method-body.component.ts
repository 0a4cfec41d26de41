import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input, output, type Type } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { PaymentChoice } from '@services/payments/payment-choice';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { TermsAcceptanceComponent } from '../terms-acceptance/terms-acceptance.component';

/**
 * The open card of the chosen method: what it can't be combined with, its form, the terms and the button for the next
 * step.
 */
@Component({
  selector: 'method-body',
  imports: [IconComponent, MoneyFormatPipe, NgComponentOutlet, SafeHtmlPipe, TermsAcceptanceComponent, TranslatePipe],
  templateUrl: './method-body.component.html',
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class MethodBodyComponent {
  /** The component with the method's own fields. */
  readonly form = input.required<Type<unknown> | null>();
  readonly siguientePaso = output<void>();

  private readonly translate = inject(TranslateProvider);
  protected readonly choice = inject(PaymentChoice);

  protected readonly changed = computed(() => {
    const metodoPago = this.choice.chosen()?.paymentMethodAlias ?? '';
    return this.translate.fill(this.translate.instant('mensaje-terminos-condiciones-cambio-precio'), { metodoPago });
  });
}
