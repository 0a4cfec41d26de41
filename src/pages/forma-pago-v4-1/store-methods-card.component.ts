import { Component, computed, ElementRef, inject, output, signal, type Type } from '@angular/core';
import type { PaymentMethod } from '@services/api/records/payment';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { PaymentChoice } from '@services/payments/payment-choice';
import { type WayName, WaysToPay } from '@services/payments/ways';
import { BigRadioBtnComponent } from '@ui-kit/components/big-radio-btn/big-radio-btn.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { MethodBodyComponent } from '@ui-kit/components/payment-methods/method-body.component';
import { PayInStoreMethodComponent } from '@ui-kit/components/payment-methods/pay-in-store-method.component';
import { StoreCardMethodComponent } from '@ui-kit/components/payment-methods/store-card-method.component';
import { VoucherMethodComponent } from '@ui-kit/components/payment-methods/voucher-method.component';
import { ButtonSelectorDirective } from '@ui-kit/directives/button-selector.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** The shop's own payment methods. The dictionary says which are offered. */
const forms: Partial<Record<WayName, Type<unknown>>> = {
  kzvaleelectronico: VoucherMethodComponent,
  tarjetaclub: StoreCardMethodComponent,
  pagoentienda: PayInStoreMethodComponent,
};

/** One card for the shop's own payment methods. The customer picks one inside it. */
@Component({
  selector: 'store-methods-card',
  imports: [BigRadioBtnComponent, ButtonSelectorDirective, IconComponent, MethodBodyComponent, TranslatePipe],
  templateUrl: './store-methods-card.component.html',
  host: { '[class.no-display]': '!members().length' },
  styles: `
    :host {
      display: block;
      margin-top: var(--s3);
    }
    .form {
      padding-bottom: var(--s4);
    }
  `,
})
export class StoreMethodsCardComponent {
  readonly failed = output<void>();
  readonly siguientePaso = output<void>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);
  protected readonly choice = inject(PaymentChoice);

  /** In the server's order. */
  readonly members = computed(() => {
    const ids = this.translate.list('metodos-pago-kz');
    const chosen = this.choice.chosen()?.paymentMethodName;
    return (this.choice.methods() ?? []).flatMap((method) => {
      const id = method.paymentMethodName;
      const name = this.ways.nameOf(id);
      const form = name && forms[name];
      // The chosen one stays when the order gets too expensive for it: its form says so and keeps what was typed.
      return form && ids.includes(id) && (id === chosen || this.choice.offered(name)) ? { method, form } : [];
    });
  });
  protected readonly chosen = computed(() =>
    this.members().find(({ method }) => method.paymentMethodName === this.choice.chosen()?.paymentMethodName),
  );
  /** The card is open, although the customer may not have picked a method yet. */
  private readonly looking = signal(false);
  protected readonly open = computed(() => !!this.chosen() || (this.looking() && !this.choice.chosen()));
  protected readonly options = computed(() => ({
    title: this.translate.instant('metodos-de-pago'),
    items: this.members().map(({ method }) => ({ text: nameOf(method), value: method.paymentMethodName })),
    selectedValue: this.chosen()?.method.paymentMethodName,
  }));
  protected readonly nameOf = nameOf;

  protected look(): void {
    this.choice.leave();
    this.looking.set(true);
    void this.showForm();
  }

  protected async pick(id: unknown): Promise<void> {
    const member = this.members().find(({ method }) => method.paymentMethodName === id);
    if (!member) return;
    if ((await this.choice.choose(member.method)) === 'failed') this.failed.emit();
    else await this.showForm();
  }

  /** This is the last card, so it opens below the visible part of the page. */
  private async showForm(): Promise<void> {
    await wait(350);
    this.element.scrollIntoView({ behavior: 'smooth' });
  }
}

const nameOf = (method: PaymentMethod) => method.paymentMethodAlias ?? method.description;
