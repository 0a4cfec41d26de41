import { Component, computed, inject } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PaymentChoice } from '@services/payments/payment-choice';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { CheckoutClubkzPuntosComponent } from '../checkout-clubkz-puntos/checkout-clubkz-puntos.component';

/** A member's points: those that the purchase earns, and those that pay a part of it. */
@Component({
  selector: 'points-boxes',
  imports: [CheckoutClubkzPuntosComponent],
  template: `@if (globalVars.logged) {
    @if (programmes.earning()) {
      <checkout-clubkz-puntos
        keyBalance="clubkzBalance.blueServiceResponse"
        [showInput]="false"
        [grandTotal]="choice.order().grandTotal"
        [noPermitidosCanjeCKZPStatus]="barred()"
      />
    }
    @if (programmes.paying()) {
      <checkout-clubkz-puntos
        [noPermitidosAcumulacionCKZPStatus]="true"
        [grandTotal]="choice.order().grandTotal"
        [noPermitidosCanjeCKZPStatus]="barred()"
        (puntosFinal)="choice.points.set($event)"
      />
    }
  }`,
})
export class PointsBoxesComponent {
  protected readonly choice = inject(PaymentChoice);
  protected readonly globalVars = inject(GlobalVarsProvider);
  protected readonly programmes = inject(PointsProgrammes);
  protected readonly barred = computed(() => {
    const paying = this.programmes.paying();
    return !!paying && this.choice.barredForPoints()[paying];
  });
}
