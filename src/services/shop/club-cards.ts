import { inject, Injectable } from '@angular/core';
import type { Person } from '@services/api/records/person';
import type { ScenarioAnswer } from '@services/api/records/loyalty';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider } from '@services/foundation/navigation';
import { StoredPerson } from '@services/foundation/stored-person';
import { firstValueFrom } from 'rxjs';

/** What the club's dialog is about. */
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
  /** The card that is to be linked. */
  cardId?: string;
  /** Seconds since the club account was blocked. */
  diffTimeInSeconds?: number;
}

/** Why the dialog was closed; nothing when the person gave up. */
export type ClubMessageRole = 'register' | 'profile' | 'logout' | 'continueBlocked';

export interface ClubMessageResult {
  /** The answer that says that the account is blocked. */
  response?: ScenarioAnswer;
}

/** What to say of a card that can't be linked. */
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

/** The cards that tie a person to the club. */
@Injectable({ providedIn: 'root' })
export class ClubCards {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly stored = inject(StoredPerson);

  /** Reads the signed-in person anew, with what the club says of them. */
  async readPerson(): Promise<Person> {
    const owner = this.globalVars.person?.userId;
    const person = await firstValueFrom(this.api.findPersonBySelf());
    if (this.globalVars.person?.userId === owner) await this.renew(person);
    return person;
  }

  /** Takes over the person as read anew. What a purchase under way has added to the record stays. */
  async renew(person: Person): Promise<void> {
    const { contact, clubkzBalanceCheckout, clubkzBalanceCheckoutCardType } = this.globalVars.person ?? {};
    await this.keep({ contact, clubkzBalanceCheckout, clubkzBalanceCheckoutCardType, ...person });
  }

  async keep(person: Person): Promise<void> {
    this.globalVars.person = person;
    await this.stored.write(person).catch(() => undefined);
  }

  /** Opens the club's dialog and answers its role. Who is locked out by it reads for how long. */
  async talk(params: ClubMessageNavParams): Promise<ClubMessageRole | undefined> {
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
