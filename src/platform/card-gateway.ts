import { Injectable } from '@angular/core';
import { phone } from './phone';

/** The data of a card, for a payment session that the servers have opened at the bank's gateway. */
export interface CardForSession {
  sessionId: string;
  apiVersion: string;
  nameOnCard: string;
  number: string;
  securityCode: string;
  /** "1" to "12". */
  expiryMonth: string;
  /** Two digits. */
  expiryYear: string;
}

/**
 * The SDK of the bank. It sends the card number directly to the bank's gateway, so that the app's servers never see it.
 * On a real phone the app talks to it in events: "banamexgateway.init", "banamexgateway.updateSession" and, for the
 * response, "banamexgateway.updateSessionResponse".
 */
@Injectable({ providedIn: 'root' })
export class CardGateway {
  init(merchantId: string | undefined): void {
    phone.note('cardGateway', 'banamexgateway.init', { merchantId });
  }

  /** Returns whether the session has the card now. Never resolves when the gateway doesn't respond. */
  async updateSession({ sessionId, apiVersion, number, securityCode }: CardForSession): Promise<boolean> {
    // Leave out the card: anyone with the phone can read this log with `device.calls()`.
    phone.note('cardGateway', 'banamexgateway.updateSession', { sessionId, apiVersion });
    const { answer, afterMs } = phone.cardGateway;
    if (answer === 'silence') return new Promise(() => undefined);
    await new Promise((resolve) => setTimeout(resolve, afterMs));
    if (answer === 'failure') return false;
    const cardNumber = `${number.slice(0, 6)}xxxxxx${number.slice(-4)}`;
    return fetch(`/bank/session/${sessionId}`, {
      method: 'PUT',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ cardNumber, securityCode }),
    }).then(
      ({ ok }) => ok,
      () => false,
    );
  }
}
