import { Injectable } from '@angular/core';
import { phone } from './phone';

/** A card's data for a session that the web services have opened at the gateway. */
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
 * The bank's own software on the phone. It takes a card's number past the app's servers, straight to the gateway. A
 * phone speaks with it in events: "banamexgateway.init", "banamexgateway.updateSession", and for the answer
 * "banamexgateway.updateSessionResponse".
 */
@Injectable({ providedIn: 'root' })
export class CardGateway {
  init(merchantId: string | undefined): void {
    phone.note('cardGateway', 'banamexgateway.init', { merchantId });
  }

  /** Whether the session has the card now. Where the gateway doesn't answer, this never does. */
  async updateSession({ sessionId, apiVersion, number, securityCode }: CardForSession): Promise<boolean> {
    // Without the card: what is noted here can be read by anybody at the phone.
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
