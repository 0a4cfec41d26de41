import { Component, inject } from '@angular/core';
import { PaymentChoice } from '@services/payments/payment-choice';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** What the customer pays with the electronic voucher. How many payments there are is chosen in its own window. */
@Component({
  selector: 'precio-kzvale-forma-pago',
  imports: [MoneyFormatPipe, TranslatePipe],
  template: `<img [src]="'img-kzvale-logo-small' | translate" alt="" width="28" height="28" />
    <div>
      <b>Paga en quincenas con kzvale</b>
      <p>Monto a Pagar con kzvale Electrónico: {{ choice.cents() / 100 | moneyFormat }}</p>
      <p>El monto total a pagar puede variar según el plazo de la compra.</p>
      <p>Al dar clic en pagar se abrirá un ventana para completar tu compra con kzvale.</p>
    </div>`,
  host: { class: 'notice' },
})
export class PrecioKzvaleFormaPagoComponent {
  protected readonly choice = inject(PaymentChoice);
}
