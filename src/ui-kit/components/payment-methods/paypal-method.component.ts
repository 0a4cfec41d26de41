import { Component } from '@angular/core';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The customer pays on PayPal's own page, from the summary. */
@Component({
  selector: 'paypal-method',
  imports: [TranslatePipe],
  template: `<p>{{ 'instrucciones-paypal-checkout' | translate }}</p>`,
})
export class PayPalMethodComponent {}
