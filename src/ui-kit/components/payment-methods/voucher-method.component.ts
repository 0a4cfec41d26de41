/*
 * Shows the fixed instructions for paying with a voucher and loads the payment as soon as the
 * component starts. If loading fails while the page is still shown, it alerts the customer and
 * then goes back.
 */
import { Component, inject, type OnInit } from '@angular/core';
import { thisPage } from '@services/foundation/this-page';
import { VoucherPayment } from '@services/payments/voucher';
import { PaymentStop } from '@services/payments/way-to-pay';
import { Failures } from '@services/shop/failures';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

@Component({
  selector: 'voucher-method',
  imports: [SafeHtmlPipe, TranslatePipe],
  template: `<h2>{{ 'instrucciones-de-pago' | translate }}</h2>
    <p>{{ 'descripcion-de-pago-kzvaleelectronico' | translate }}</p>
    <div class="prose" [innerHTML]="'pasos-clubkz-puntos' | translate | safeHtml"></div>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class VoucherMethodComponent implements OnInit {
  private readonly failures = inject(Failures);
  private readonly page = thisPage();
  private readonly payment = inject(VoucherPayment);

  ngOnInit(): void {
    // Not awaited, so the instructions appear while the payment loads.
    this.payment.load().catch((failure) => this.giveUp(failure));
  }

  /** Whoever has chosen another method or gone on meanwhile isn't disturbed: the summary tries again. */
  private async giveUp(failure: unknown): Promise<void> {
    if (!this.page.isShown()) return;
    // A PaymentStop carries its own text for the customer; other failures are passed on whole.
    // Awaiting the alert keeps the page in place until it is done.
    await this.failures.alertUnexpected(failure instanceof PaymentStop ? failure.text : failure);
    await this.page.back();
  }
}
