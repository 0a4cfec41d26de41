import { inject, Injectable, signal } from '@angular/core';
import { isRefusal } from '@services/api/errors';
import type { Order } from '@services/api/records/cart';
import type { GatewaySession, ProtocolData } from '@services/api/records/payment';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { Failures } from '@services/shop/failures';
import { firstValueFrom, type Observable, type Subscription } from 'rxjs';
import { settings } from '../../settings';
import { bindMethod } from './bind-method';
import { GatewayPages, queryOf, returnLinkOf } from './gateway-pages';
import { type PaymentAttempt, PaymentStop, stopIfChanged, type WayToPay } from './way-to-pay';

const GATEWAY = 'banamexEvo';
const PROCEED = 'PROCEED';
/** The bank has refused the payment. Any other word means that its page failed. */
const REFUSED = 'DO_NOT_PROCEED';
const SESSION_OVER = 'Form Session not found or expired';

/**
 * A bank card. The customer's bank approves the payment on its own page. The money is taken when the order is placed.
 */
@Injectable({ providedIn: 'root' })
export class BanamexEvoPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly pages = inject(GatewayPages);
  private readonly translate = inject(TranslateProvider);

  /** The cards that the gateway keeps for this customer. */
  readonly savedCards = signal<{ cardNumber: string; token: string }[]>([]);
  /** Whether the customer wants to save the new card. Forgotten when the payment page closes. */
  readonly keepCard = signal(false);
  private cardsRequest?: Subscription;
  /** The ids of payment lines that were already sent: the gateway accepts each one only once. */
  private readonly used = new Set<string>();

  prepare(): void {
    this.savedCards.set([]);
    this.keepCard.set(false);
    // Cancel the last request, so that the next customer doesn't get its cards. If this one fails, a new card can still
    // be used.
    this.cardsRequest?.unsubscribe();
    this.cardsRequest = this.api.getCardsTokensBanamex(this.globalVars.person?.userId ?? '').subscribe({
      next: (answer) => this.savedCards.set(answer?.data?.cards ?? []),
      error: () => undefined,
    });
  }

  async authorize(attempt: PaymentAttempt): Promise<void> {
    const card = attempt.banamexInfo!;
    card.transactionId = await this.freshLine(attempt);
    const { gatewayRecommendation, redirect, sessionId = '' } = await this.session(attempt);
    card.sessionId = sessionId;
    if (gatewayRecommendation !== PROCEED) {
      throw new PaymentStop(this.translate.instant('ha-ocurrido-algo-inesperado-banamex'), {
        title: this.translate.instant('ha-ocurrido-algo-inesperado'),
        order: await this.renewLine(attempt),
        backToPayment: true,
      });
    }

    const answer = await this.open3dSecure(String(redirect));
    this.loader.setContent(this.translate.instant('procesando'));
    if (answer === PROCEED) return;
    const order = await this.renewLine(attempt);
    const reason = answer === REFUSED ? 'ha-ocurrido-algo-inesperado-banamex' : 'error-crear-sesion-banamex';
    throw new PaymentStop(answer ? this.translate.instant(reason) : '', { order });
  }

  async pay({ banamexInfo }: PaymentAttempt): Promise<ProtocolData[]> {
    const { sessionId, transactionId, numberOfPayments } = banamexInfo!;
    return [
      { name: 'sessionid', value: sessionId },
      { name: 'transactionId', value: transactionId! },
      ...(numberOfPayments ? [{ name: 'numberOfInstallments', value: numberOfPayments }] : []),
    ];
  }

  /** The id of a payment line that no attempt has used yet. */
  private async freshLine(attempt: PaymentAttempt): Promise<string> {
    const lineOf = ({ paymentInstruction }: Order) =>
      paymentInstruction?.find(({ payMethodId }) => payMethodId === attempt.paymentMethod)?.piId ?? '';
    let id = lineOf(attempt.cartItem);
    if (!id || this.used.has(id)) {
      const seen = attempt.cartItem;
      const order = await this.renewLine(attempt);
      stopIfChanged(seen, order);
      id = lineOf(order);
    }
    this.used.add(id);
    return id;
  }

  private async renewLine(attempt: PaymentAttempt): Promise<Order> {
    const { cartItem, paymentMethod, storeId } = attempt;
    return (attempt.cartItem = await firstValueFrom(bindMethod(this.api, cartItem.orderId, paymentMethod, storeId)));
  }

  /** Tells the gateway what is to be paid, and with which card. */
  private async session(attempt: PaymentAttempt): Promise<Partial<NonNullable<GatewaySession['data']>>> {
    try {
      const { data } = await firstValueFrom(this.requestSession(attempt));
      return data ?? {};
    } catch (failure) {
      const { error } = (failure ?? {}) as { error?: string };
      const isOver = !attempt.banamexInfo!.cardSelected && error?.includes(SESSION_OVER);
      if (isOver) {
        const text = this.translate.instant('error-banamex-_ERR_BAD_RESPONSE_FROM_EXTERNAL_SYSTEM');
        throw new PaymentStop(text, { backToPayment: true });
      }
      // The customer's session may have ended. The summary deals with that.
      if (isRefusal(failure)) throw failure;
      throw new PaymentStop(this.failures.getErrorMsg(failure), { cause: failure });
    }
  }

  private requestSession({ cartItem, cents, banamexInfo }: PaymentAttempt): Observable<GatewaySession> {
    const { cardSelected, cvv, token, sessionId, planId, numberOfPayments, saveTokenCard } = banamexInfo!;
    const amount = cents / 100;
    return cardSelected
      ? this.api.createSessionWithTokenBanamex(cartItem, cvv, token, amount, planId, numberOfPayments)
      : this.api.updateSessionCreateTokenBanamex(sessionId, cartItem, amount, planId, numberOfPayments, saveTokenCard);
  }

  /** Shows the bank's page and returns its reply, or null if the customer closed the page. */
  private async open3dSecure(html: string): Promise<string | null> {
    const page = (browser: string) =>
      this.pages.addressOf(
        `banamex_3dsecure_v9?html3dSecure=${encodeURI(html)}&uniq=${crypto.randomUUID()}&app=kz&browser=${browser}`,
      );
    if (this.openLink.isAvailable) return this.pages.visit(page('native'), 'phone', returnLinkOf(GATEWAY));
    return this.pages.visit(page('inAppBrowser'), 'app', (url) => {
      if (url.split('?')[0] !== settings.bankReturns.secure) return null;
      const query = queryOf(url);
      return query.get('pasarela') === GATEWAY ? (query.get('status') ?? '') : '';
    });
  }
}
