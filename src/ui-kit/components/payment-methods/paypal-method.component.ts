import { Component } from '@angular/core';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** Nothing to fill in: the customer pays in PayPal's window later. */
@Component({
  selector: 'paypal-method',
  imports: [TranslatePipe],
  template: `<p>{{ 'instrucciones-paypal-checkout' | translate }}</p>`,
})
export class PayPalMethodComponent {}
