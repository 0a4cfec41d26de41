import { computed, Injectable } from '@angular/core';
import type { PaymentMethod } from '@services/api/records/payment';
import { PaymentChoice } from '@services/payments/payment-choice';
import type { WayName } from '@services/payments/ways';

/** The rules that only the earlier payment page has. */
@Injectable()
export class EarlierPaymentChoice extends PaymentChoice {
  override readonly shortCodes = true;

  /** Says that a purchase with the chosen method earns no points. Empty if it does, or if the customer earns none. */
  readonly withoutEarning = computed(() =>
    this.programmes.earning()
      ? this.textIfChosen(this.methodsIn('noPermitidosAcumulacionCKZP'), 'metodo-pago-no-se-puede-acumular-puntos-kz')
      : '',
  );

  /** Points as a method of their own, while they pay for the whole order. */
  readonly onlyPoints = computed<PaymentMethod | undefined>(() => {
    if (!this.points().count || this.cents() > 0) return undefined;
    const paymentMethodName = this.ways.idOf('clubkzpuntos');
    const alias = this.translate.instant(`paymentMethodName-${paymentMethodName}-alias`);
    return { paymentMethodName, paymentMethodAlias: alias, description: alias };
  });

  override usable(name: WayName): PaymentMethod | undefined {
    return name === 'clubkzpuntos' ? this.onlyPoints() : super.usable(name);
  }

  override async choose(method: PaymentMethod): Promise<boolean> {
    // With any other method, something must be left to pay.
    if (this.onlyPoints() && method.paymentMethodName !== this.ways.idOf('clubkzpuntos')) this.typedPoints.set('');
    return super.choose(method);
  }

  /** On this page, the customer's choices are kept until it closes. */
  protected override forgetAnswers(): void {}

  protected override methodsWithoutPoints(): string[] {
    return this.programmes.paying() ? this.methodsIn('noPermitidosCanjeCKZP') : [];
  }

  /** The method names in a store setting. */
  private methodsIn(setting: string): string[] {
    return (this.settings()?.[setting] ?? '').split(',').map((name) => name.trim());
  }
}
