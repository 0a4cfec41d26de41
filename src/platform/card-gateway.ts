import { Injectable } from '@angular/core';
import { phone } from './phone';
import { sendCard } from './sandbox-only';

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
  async updateSession(card: CardForSession): Promise<boolean> {
    // Leave out the card: anyone with the phone can read this log with `device.calls()`.
    const { sessionId, apiVersion } = card;
    phone.note('cardGateway', 'banamexgateway.updateSession', { sessionId, apiVersion });
    return sendCard(card);
  }
}
