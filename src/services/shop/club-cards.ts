import { inject, Injectable } from '@angular/core';
import type { Person } from '@services/api/records/person';
import type { LoyaltyFlags, ScenarioAnswer } from '@services/api/records/loyalty';
import { ApiResourcesProvider } from '@services/api/resources';
import { NavigationProvider } from '@services/foundation/navigation';
import { StoredPerson } from '@services/foundation/stored-person';
import { firstValueFrom, type Observable } from 'rxjs';

/** The messages that the club's dialog can show. */
export type ClubkzMessageType =
  | 'registrarme'
  | 'registrarmeClubkzpuntos'
  | 'tarjetaRegistrada'
  | 'tarjetaVinculada'
  | 'tarjetaNoEncontrada'
  | 'completarInformacion'
  | 'completarInformacionKzPuntos'
  | 'desvincularTarjeta'
  | 'desvincularTarjetaKzPuntos'
  | 'tarjetaBloqueda';

export interface ClubMessageNavParams {
  type: ClubkzMessageType;
  /** The number of the card that the customer wants to link. */
  cardId?: string;
  /** Seconds since the club account was blocked. */
  diffTimeInSeconds?: number;
}

/** The field of the customer's record for the rewards card, or for the points card. */
export type ClubCard = 'clubkzBalance' | 'clubkzPuntosBalance';

/** Why the dialog was closed. Undefined if the user cancelled. */
export type ClubMessageRole = 'register' | 'profile' | 'logout' | 'continueBlocked';

export interface ClubMessageResult {
  /** The server's response which says that the account is blocked. */
  response?: ScenarioAnswer;
}

/** Whether the customer has the card with this balance. The server sends the scenario as a number or as text. */
export const isLinked = (balance?: ScenarioAnswer | null) => String(balance?.backendResponse?.escenario) === '1';

/** Returns the message for a card that can't be linked. `incomplete` is the one for incomplete personal data. */
export function refusalOf(answer: ScenarioAnswer | null, incomplete: ClubkzMessageType): ClubkzMessageType | undefined {
  switch (answer?.backendResponse?.escenario) {
    case 1:
    case 6:
    case 7:
      return 'tarjetaVinculada';
    case 2:
    case 4:
      return 'tarjetaNoEncontrada';
    case 3:
      return incomplete;
    default:
      return undefined;
  }
}

/** The club cards of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class ClubCards {
  private readonly api = inject(ApiResourcesProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly stored = inject(StoredPerson);

  /** Loads the signed-in customer again, with their club cards. `flags` is as in `findPersonBySelf`. */
  readPerson(flags?: Observable<LoyaltyFlags | null>): Promise<Person> {
    return this.stored.renew(() => firstValueFrom(this.api.findPersonBySelf(flags)));
  }

  /**
   * Returns whether a card is linked (scenario 1) or unlinked (0) although the request for it has failed: the server may
   * have done it, and only the response was lost.
   */
  async isDoneAnyway(card: ClubCard, scenario: 0 | 1): Promise<boolean> {
    const person = await this.readPerson().catch(() => null);
    return String(person?.[card]?.backendResponse?.escenario) === String(scenario);
  }

  /**
   * Opens the club's dialog and returns why it was closed. If the account is blocked now, a second dialog says for how
   * long.
   */
  async showMessage(params: ClubMessageNavParams): Promise<ClubMessageRole | undefined> {
    const { role, data } = await this.navigation.openModal('ModalMensajeClubkzPuntosPage', params);
    if (role === 'continueBlocked' && data?.response) {
      const diffTimeInSeconds = Number(data.response.backendResponse?.diffTimeInSeconds) || 0;
      await this.navigation.openModal('ModalMensajeClubkzPuntosPage', {
        type: 'tarjetaBloqueda',
        diffTimeInSeconds,
      });
    }
    return role as ClubMessageRole | undefined;
  }
}
