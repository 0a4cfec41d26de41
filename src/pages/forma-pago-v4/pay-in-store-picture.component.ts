import { Component, computed, inject, signal } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { WaysToPay } from '@services/payments/ways';
import { PayInStoreMethodComponent } from '@ui-kit/components/payment-methods/pay-in-store-method.component';

/** How to pay in store: the chain's picture, or the one for all chains. Without a picture, the steps in words. */
@Component({
  selector: 'pay-in-store-picture',
  imports: [PayInStoreMethodComponent],
  template: `@if (picture(); as picture) {
      <img [src]="picture" alt="" (error)="failed.set(failed() + 1)" />
      <div class="spoken"><pay-in-store-method /></div>
    } @else {
      <pay-in-store-method />
    }`,
  styles: `
    :host {
      display: contents;
    }
    img {
      width: 100%;
    }
  `,
})
export class PayInStorePictureComponent {
  private readonly storeId = inject(GlobalVarsProvider).storeId;
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);

  private readonly pictures = computed(() =>
    [
      `paymentMethodName-${this.ways.idOf('pagoentienda')}-instrucciones-${this.storeId}`,
      'paymentMethodName-BillMeLater-instrucciones-falballback',
    ].flatMap((key) => this.translate.setting(key) ?? []),
  );
  /** How many of them couldn't be loaded. */
  protected readonly failed = signal(0);
  protected readonly picture = computed(() => this.pictures()[this.failed()]);
}
