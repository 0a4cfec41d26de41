import { computed, inject, Injectable } from '@angular/core';
import type { ScenarioAnswer } from '@services/api/records/loyalty';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { StoredPerson } from '@services/foundation/stored-person';
import { TranslateProvider } from '@services/foundation/translate';
import { cloneJson } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';

const isLinked = (balance?: ScenarioAnswer | null) => balance?.backendResponse?.escenario === 1;

/** The two programmes whose points may pay for a part of an order, and the one whose card the person pays with. */
@Injectable({ providedIn: 'root' })
export class PointsProgrammes {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storedPerson = inject(StoredPerson);
  private readonly translate = inject(TranslateProvider);

  /** Switched on in this version of the app, and for this person. */
  readonly rewards = computed(
    () => this.translate.isActive('activo-checkout-clubkz-card-v2') && this.globalVars.enabledPuntos.rewards,
  );
  readonly puntosKzVale = computed(
    () => this.translate.isActive('activo-checkout-clubkz-puntos') && this.globalVars.enabledPuntos.puntosKzVale,
  );

  /** What the person buys earns points on the rewards card. */
  readonly earning = computed(() => this.rewards() && isLinked(this.globalVars.person?.clubkzBalance));

  /** The person has a card of a programme that is on. */
  readonly member = computed(() => {
    const { person } = this.globalVars;
    return (
      (this.rewards() && isLinked(person?.clubkzBalance)) ||
      (this.puntosKzVale() && isLinked(person?.clubkzPuntosBalance))
    );
  });

  /** The programme of the card that was chosen for paying; null when none can be used. */
  readonly paying = computed<'rewards' | 'puntosKzVale' | null>(() => {
    const { person } = this.globalVars;
    if (!isLinked(person?.clubkzBalanceCheckout)) return null;
    const type = String(person?.clubkzBalanceCheckoutCardType);
    if (type === '1' && this.rewards()) return 'rewards';
    return type === '2' && this.puntosKzVale() ? 'puntosKzVale' : null;
  });

  /** Asks which card a signed-in person pays with. A failure leaves all as it was. */
  async readCard(): Promise<void> {
    const owner = this.globalVars.person?.userId;
    if (!this.globalVars.logged) return;
    const answer = await firstValueFrom(this.api.clubkzLoyaltyCardforcheckout()).catch(() => null);
    const { person } = this.globalVars;
    if (!answer || !person || person.userId !== owner) return;

    this.globalVars.enabledPuntos.puntosKzVale = answer.enabled?.puntosKzVale ?? false;
    this.globalVars.enabledPuntos.rewards = answer.enabled?.rewards ?? false;
    this.globalVars.clubkzPuntosCardForCheckout = answer;
    const type = String(answer.card?.type);
    const balance = { '1': person.clubkzBalance, '2': person.clubkzPuntosBalance }[type];
    if (type === '1' || type === '2') {
      const card = { clubkzBalanceCheckout: cloneJson(balance), clubkzBalanceCheckoutCardType: type };
      this.globalVars.person = { ...person, ...card };
      await this.storedPerson.write(this.globalVars.person).catch(() => undefined);
    }
  }
}
