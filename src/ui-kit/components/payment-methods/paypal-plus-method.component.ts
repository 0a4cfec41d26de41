import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  type OnDestroy,
  type OnInit,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { LogProvider } from '@services/foundation/log';
import { PaymentChoice } from '@services/payments/payment-choice';
import { BUTTONS, type PayPalForm, PayPalPlusPayment } from '@services/payments/paypal-plus';
import type { PayPalPlusInfo } from '@services/payments/records';
import { Servers } from '@services/shop/servers';
import { MethodBodyComponent } from './method-body.component';

/** After these errors the form can't be used any more. */
const ENDS = ['CARD_ATTEMPT_INVALID', 'INTERNAL_SERVER_ERROR', 'INVALID_OR_EXPIRED_TOKEN', 'INTERNAL_SERVICE_ERROR'];

/** A card for PayPal Plus. PayPal draws its form into the `div`. */
@Component({
  selector: 'paypal-plus-method',
  template: `<div id="ppp-container" #place></div>
    <button type="button" hidden [id]="buttons.enableContinue" (click)="body.siguientePaso.emit()"></button>`,
})
export class PayPalPlusMethodComponent implements OnInit, OnDestroy {
  protected readonly body = inject(MethodBodyComponent);
  private readonly choice = inject(PaymentChoice);
  private readonly log = inject(LogProvider);
  private readonly payment = inject(PayPalPlusPayment);
  private readonly servers = inject(Servers);

  protected readonly buttons = BUTTONS;
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private form?: PayPalForm;
  private taken?: PayPalPlusInfo;
  private readonly ready = signal(false);
  private readonly total = computed(() => this.choice.order().grandTotal);

  constructor() {
    // PayPal's payment is for one total, so another total needs a new one.
    effect(() => {
      this.total();
      untracked(() => void this.open());
    });
  }

  ngOnInit(): void {
    this.choice.section.set({
      complete: this.ready,
      buttonId: BUTTONS.disableContinue,
      data: async () => {
        if (this.taken) return { paypalPlus: this.taken };
        this.form!.goOn(); // the page goes on when PayPal has accepted the card
        return null;
      },
    });
  }

  ngOnDestroy(): void {
    this.form?.close();
  }

  private async open(): Promise<void> {
    this.form?.close();
    this.form = this.taken = undefined;
    this.ready.set(false);
    const listener = {
      ready: () => {
        this.ready.set(true);
        // PayPal's script has disabled the button. Enable it again, because only a tap makes the form show what is
        // missing.
        const button = document.getElementById(BUTTONS.disableContinue) as HTMLButtonElement | null;
        if (button) button.disabled = !this.choice.ready();
      },
      taken: (payment: PayPalPlusInfo) => {
        this.taken = payment;
        this.body.siguientePaso.emit();
      },
      failed: (message: { cause?: string }) => {
        this.log.fatal('Error paypalplus', message);
        if (ENDS.includes(message.cause?.replace(/["']/g, '') ?? '')) this.choice.leave();
        this.choice.sayUnavailable();
      },
    };
    this.form = await this.servers.ask(
      () => this.payment.open(this.choice.order(), this.place().nativeElement, listener),
      {
        explain: (failure) => {
          this.log.fatal('Paypalplus create paymant', failure);
          this.choice.sayUnavailable();
        },
      },
    );
    // With a card that PayPal remembers, its form has nothing to report.
    if (this.form) listener.ready();
  }
}
