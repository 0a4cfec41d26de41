import { computed, Injectable } from '@angular/core';
import type { PaymentMethod } from '@services/api/records/payment';
import { formatNumber } from '@services/foundation/values';
import { PaymentChoice } from '@services/payments/payment-choice';
import type { MethodProblem } from '@services/payments/payment-rules';

/** The rules that only the earlier payment page has. */
@Injectable()
export class EarlierPaymentChoice extends PaymentChoice {
  override readonly earlierPage = true;

  /** Points as the method, while they pay for the whole order. */
  readonly onlyPoints = computed<PaymentMethod | undefined>(() => {
    if (!this.onlyByPoints()) return undefined;
    const paymentMethodName = this.pointsId();
    const alias = this.translate.instant(`paymentMethodName-${paymentMethodName}-alias`);
    return { paymentMethodName, paymentMethodAlias: alias, description: alias };
  });

  /** In the server's order. Points are listed if they are switched on, and also while they pay for the whole order. */
  readonly listed = computed(() => {
    const methods = this.methods() ?? [];
    const points = this.onlyPoints();
    return points && !this.usable('clubkzpuntos') ? [...methods, points] : methods;
  });

  /** On this page, the customer's choices are kept until it closes. */
  protected override forgetAnswers(): void {}

  /** As the method, points must pay for the whole order. */
  protected override findProblems(): MethodProblem[] {
    const problems = super.findProblems();
    if (this.chosen()?.paymentMethodName !== this.pointsId() || this.onlyPoints()) return problems;
    const { count, problem } = this.programmes.selectAll(this.order(), this.settings());
    const advice = this.translate.instant('para-continuar-elige-otro-metodo-pago');
    const text =
      count && !problem
        ? `Escribe arriba ${formatNumber(count, '0,0.00')} puntos para pagar todo el pedido.`
        : `Ahora no puedes pagar todo el pedido con puntos. ${advice}`;
    return [...problems, { text }];
  }

  protected override methodsWithoutPoints(): string[] {
    return this.programmes.paying() ? this.methodsIn('noPermitidosCanjeCKZP') : [];
  }
}
