import { Component, computed, inject, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ValidationProvider } from '@services/foundation/validation';
import { cardExpiry } from '@services/foundation/values';
import { MercadoPagoPayment, mercadoPagoPlans } from '@services/payments/mercadopago';
import { PaymentChoice } from '@services/payments/payment-choice';
import { WaysToPay } from '@services/payments/ways';
import { CardFieldsComponent } from '../card-fields/card-fields.component';
import { cardForm, shortCodeCardForm } from '../card-fields/card-form';
import { PlanFieldComponent } from './plan-field.component';

const SINGLE_PAYMENT = '1';

/** A card for Mercado Pago and, if the method has instalments, their number. */
@Component({
  selector: 'mercado-pago-method',
  imports: [CardFieldsComponent, PlanFieldComponent],
  template: `<card-fields [form]="card" marked />
    @if (inMonths()) {
      <plan-field />
    }`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class MercadoPagoMethodComponent implements OnInit {
  private readonly choice = inject(PaymentChoice);
  private readonly payment = inject(MercadoPagoPayment);

  protected readonly card = (this.choice.earlierPage ? shortCodeCardForm : cardForm)(inject(ValidationProvider));
  private readonly ways = inject(WaysToPay);
  protected readonly inMonths = computed(
    () => this.choice.chosen()?.paymentMethodName === this.ways.idOf('mercadopagomsi'),
  );
  private readonly state = toSignal(this.card.statusChanges, { initialValue: this.card.status });

  ngOnInit(): void {
    // If no card can be taken, the customer reads it before they type one.
    void this.payment.begin().catch(() => this.choice.sayUnavailable());
    this.choice.section.set({
      complete: computed(() => this.state() === 'VALID'),
      plans: computed(() => (this.inMonths() ? mercadoPagoPlans(this.choice.settings()) : [])),
      data: async () => {
        const { numeroTarjeta, titular, fechaExpiracion, cvv } = this.card.getRawValue();
        const { month, year } = cardExpiry(fechaExpiracion);
        return {
          mercadoPagoCard: {
            cardNumber: numeroTarjeta,
            securityCode: cvv,
            cardExpirationMonth: month,
            cardExpirationYear: year,
            cardholderName: titular,
            docType: '',
            docNumber: '',
            installments: this.choice.plan()?.value ?? SINGLE_PAYMENT,
          },
        };
      },
    });
  }
}
