/*
 * Collects the number of the store card, the code from the text message and the instalment plan,
 * and hands them to the shared PaymentChoice as its section. The plans come from the settings held
 * there, so loading the settings fills the plans, and the offered and chosen plan follow through
 * computed signals. The section's own completeness is a signal too, which lets its reader react
 * without asking this component.
 */
import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { TranslateProvider } from '@services/foundation/translate';
import { PaymentChoice } from '@services/payments/payment-choice';
import { storeCardPlans } from '@services/payments/store-card';
import { Servers } from '@services/shop/servers';
import { catchError, map, of } from 'rxjs';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { InputTarjetaComponent } from '../input-tarjeta/input-tarjeta.component';
import { LoadStateComponent } from '../load-state/load-state.component';

const CARD_DIGITS = 16;
const CODE_DIGITS = 6;

/** The store credit card: its number, the code from the text message, and the instalment plan. */
@Component({
  selector: 'store-card-method',
  imports: [IconComponent, InputTarjetaComponent, LoadStateComponent, MoneyFormatPipe, TranslatePipe],
  templateUrl: './store-card-method.component.html',
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class StoreCardMethodComponent implements OnInit {
  private readonly alerts = inject(SimpleAlertProvider);
  protected readonly choice = inject(PaymentChoice);
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);

  protected readonly number = signal('');
  protected readonly code = signal('');
  protected readonly waitingSMS = signal(false);
  /**
   * Only the length counts: 15 or 17 characters leave it false.
   */
  protected readonly complete = computed(() => this.number().length === CARD_DIGITS);

  protected readonly plans = computed(() => storeCardPlans(this.choice.settings()));
  protected readonly failed = signal(false);
  protected readonly offered = computed(() => this.choice.offeredOf(this.plans()));
  /** The card's minimum amount, if less than that is left to pay. */
  protected readonly least = computed(() => {
    // The mapped minimums are turned into numbers before they are compared.
    const amounts = this.plans().map(({ min }) => Number(min));
    // Zero means there is nothing to tell: either some plan is offered, or no plans are known,
    // where Math.min() of nothing would give Infinity. With minimums of 300 and 500 and no plan
    // offered, the result is 300.
    return this.offered().length || !amounts.length ? 0 : Math.min(...amounts);
  });
  /** The chosen plan, while it is offered. If there is only one, it is chosen already. */
  protected readonly plan = computed(() => {
    const chosen = this.plans().length === 1 ? this.plans()[0].value : this.choice.wishedPlan();
    // Looking the value up among the offered plans turns a wish that is no longer offered into
    // null, which also makes the section incomplete.
    return this.offered().find(({ value }) => value === chosen)?.value ?? null;
  });

  ngOnInit(): void {
    // Not awaited, so the section is registered at once and becomes complete later through its
    // signals.
    void this.loadPlans();
    this.choice.section.set({
      complete: computed(() => this.complete() && this.code().length === CODE_DIGITS && this.plan() !== null),
      // The signals are read when this is called, not when the section is set. Call it only while
      // the section is complete, since plan() may be null otherwise.
      data: async () => ({
        tarjetaClubCard: {
          numeroTarjeta: this.number(),
          codigoSeguridadClubkz: this.code(),
          promoClubkz: this.plan()!,
        },
      }),
    });
  }

  /** Without the store's settings, there is no plan, and the customer can't go on. */
  protected async loadPlans(): Promise<void> {
    this.failed.set(false);
    // A rejected load is swallowed here, because the next line judges by the settings themselves:
    // if they are there, nothing has failed.
    await this.choice.loadSettings().catch(() => undefined);
    this.failed.set(!this.choice.settings());
  }

  protected async sendCode(again = false): Promise<void> {
    const { orderId } = this.choice.order();
    // The outcome has three cases: true for a sent message, false for a refusal or a failed
    // request, and anything else from ask(), which shows no alert. Only the string 'true' counts
    // as sent.
    const sent = await this.servers.ask(() =>
      this.commerce.sendClubMsgCmd<{ response?: string }>(this.number(), orderId).pipe(
        map((answer) => answer?.response === 'true'),
        catchError(() => of(false)),
      ),
    );
    const text = (key: string) => this.translate.instant(key);
    if (sent) {
      // Set before the alert is awaited, so the state doesn't depend on the customer closing it.
      this.waitingSMS.set(true);
      if (again) await this.alerts.accept('', text('mensaje-enviando-clubkz'));
    } else if (sent === false) {
      const reason = text('no-fue-posible-enviar-mensaje-favor-de-intentar-de-nuevo');
      await this.alerts.accept(text('ha-ocurrido-algo-inesperado'), reason);
    }
  }
}
