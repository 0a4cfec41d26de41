import { computed, Injectable } from '@angular/core';
import { PaymentChoice } from '@services/payments/payment-choice';

/** The rules that only the earlier payment page has. */
@Injectable()
export class EarlierPaymentChoice extends PaymentChoice {
  /** Says that a purchase with the chosen method earns no points. Empty if it does, or if the customer earns none. */
  readonly withoutEarning = computed(() =>
    this.programmes.earning()
      ? this.textIfChosen(this.methodsIn('noPermitidosAcumulacionCKZP'), 'metodo-pago-no-se-puede-acumular-puntos-kz')
      : '',
  );

  protected override methodsWithoutPoints(): string[] {
    return this.programmes.paying() ? this.methodsIn('noPermitidosCanjeCKZP') : [];
  }

  /** The names of methods that a setting of the store lists. */
  private methodsIn(setting: string): string[] {
    return (this.settings()?.[setting] ?? '').split(',').map((name) => name.trim());
  }
}
