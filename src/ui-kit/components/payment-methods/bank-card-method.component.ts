import { Component, computed, effect, inject, type OnInit, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { CardGateway } from '@platform/card-gateway';
import type { InstallmentOption } from '@services/api/records/payment';
import type { OnlineStoreSettings } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ValidationProvider } from '@services/foundation/validation';
import { cardExpiry } from '@services/foundation/values';
import { BanamexEvoPayment } from '@services/payments/banamexevo';
import { NewCard } from '@services/payments/new-card';
import { PaymentChoice } from '@services/payments/payment-choice';
import type { BanamexInfo, ResumenNavParams } from '@services/payments/records';
import { Servers } from '@services/shop/servers';
import { firstValueFrom } from 'rxjs';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { CardFieldsComponent } from '../card-fields/card-fields.component';
import { anyNameCardForm, cardForm, securityCode } from '../card-fields/card-form';
import { SecurityCodeComponent } from '../card-fields/security-code.component';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PickComponent } from '../pick/pick.component';
import { PlanFieldComponent } from './plan-field.component';

/** A bank card: a saved one or a new one. */
@Component({
  selector: 'bank-card-method',
  imports: [
    CardFieldsComponent,
    FormFieldComponent,
    PickComponent,
    PlanFieldComponent,
    ReactiveFormsModule,
    SecurityCodeComponent,
    TranslatePipe,
  ],
  templateUrl: './bank-card-method.component.html',
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class BankCardMethodComponent implements OnInit {
  private readonly api = inject(ApiResourcesProvider);
  private readonly choice = inject(PaymentChoice);
  private readonly gateway = inject(CardGateway);
  private readonly newCard = inject(NewCard);
  private readonly servers = inject(Servers);
  protected readonly globalVars = inject(GlobalVarsProvider);
  protected readonly payment = inject(BanamexEvoPayment);

  private readonly rules = inject(ValidationProvider);
  protected readonly card = (this.choice.earlierPage ? anyNameCardForm : cardForm)(this.rules);
  protected readonly securityCode = securityCode(this.rules);
  protected readonly token = new FormControl('', { nonNullable: true });
  private readonly plans = signal<InstallmentOption[] | null>(null);

  /** The customer wants to use a card that isn't saved. */
  protected readonly another = signal(false);
  protected readonly saved = computed(() => {
    // If the saved cards arrive late, they must not replace a card that is being typed.
    const cards = this.another() || this.card.dirty ? [] : this.payment.savedCards();
    // In a narrow line, the number breaks before its last four digits.
    return cards.map(({ cardNumber, token }) => ({ text: cardNumber.replace(/\d{4}$/, '\u200b$&'), value: token }));
  });
  private readonly cardState = toSignal(this.card.statusChanges, { initialValue: this.card.status });
  private readonly codeState = toSignal(this.securityCode.statusChanges, { initialValue: this.securityCode.status });

  constructor() {
    const { savedCard } = this.choice.wishes();
    effect(() => {
      const wished = this.saved().find(({ value }) => value === savedCard());
      this.token.setValue((wished ?? this.saved()[0])?.value ?? '', { emitEvent: false });
    });
    this.token.valueChanges.pipe(takeUntilDestroyed()).subscribe((token) => {
      savedCard.set(token);
      this.securityCode.reset(); // it was that of the card before
    });
  }

  ngOnInit(): void {
    void this.startGateway().catch(() => undefined); // the next step tries again
    const { orderId } = this.choice.order();
    // If the plans can't be loaded, the card is charged in one payment, unless the customer has chosen one before.
    this.api.getPromotionsBanamex(orderId).subscribe({
      next: ({ promotions }) => this.plans.set(promotions),
      error: () => this.plans.set([]),
    });
    this.choice.section.set({
      complete: computed(() => (this.saved().length ? this.codeState() : this.cardState()) === 'VALID'),
      plans: this.plans,
      data: () => this.data(),
    });
  }

  /**
   * Without the merchant from the store's settings, the gateway takes no card. Called again just before the card is sent,
   * because a payment page of the other chain may have named its own merchant.
   */
  private async startGateway(): Promise<OnlineStoreSettings | null> {
    const settings = await this.choice.loadSettings();
    this.gateway.init(settings?.merchant_bnx);
    return settings;
  }

  private async data(): Promise<Partial<ResumenNavParams> | null> {
    const plan = this.choice.plan();
    const banamexInfo: BanamexInfo = {
      sessionId: '',
      planId: plan?.id ?? '',
      numberOfPayments: plan?.value ?? '',
      saveTokenCard: false,
      cardSelected: this.saved().length > 0,
      cvv: '',
      token: '',
    };
    if (banamexInfo.cardSelected) {
      return { banamexInfo: { ...banamexInfo, token: this.token.value, cvv: this.securityCode.value } };
    }
    const { titular, numeroTarjeta, fechaExpiracion, cvv } = this.card.getRawValue();
    const { month, year } = cardExpiry(fechaExpiracion);
    const card = {
      nameOnCard: titular,
      number: numeroTarjeta,
      securityCode: cvv,
      expiryMonth: month,
      expiryYear: year,
    };
    const sessionId = await this.servers.ask(async () => {
      const settings = await this.startGateway();
      return firstValueFrom(this.newCard.send(card, this.choice.order(), settings));
    });
    if (!sessionId) return null;
    return { banamexInfo: { ...banamexInfo, sessionId, saveTokenCard: this.payment.keepCard() } };
  }
}
