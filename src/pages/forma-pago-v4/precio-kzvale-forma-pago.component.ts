import { Component } from '@angular/core';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** What the offer with the electronic voucher costs. It's the same for every cart. */
@Component({
  selector: 'precio-kzvale-forma-pago',
  imports: [TranslatePipe],
  template: `<img [src]="'img-kzvale-logo-small' | translate" alt="" width="28" height="28" />
    <div>
      <b>Paga en 24 quincenas de $679.00 con kzvale</b>
      <p>Monto a Pagar con kzvale Electrónico: $6,899.00</p>
      <p>El monto total a pagar puede variar según el plazo de la compra.</p>
      <p>Al dar clic en pagar se abrirá un ventana para completar tu compra con kzvale.</p>
    </div>`,
  host: { class: 'notice' },
})
export class PrecioKzvaleFormaPagoComponent {}
