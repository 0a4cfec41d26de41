import { computed, inject, Injectable } from '@angular/core';
import type { ScenarioAnswer } from '@services/api/records/loyalty';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';

const isLinked = (balance?: ScenarioAnswer | null) => balance?.backendResponse?.escenario === 1;

/** The two programmes whose points may pay for a part of an order, and the one whose card the person pays with. */
@Injectable({ providedIn: 'root' })
export class PointsProgrammes {
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);

  /** Switched on in this version of the app, and for this person. */
  readonly rewards = computed(
    () => this.translate.isActive('activo-checkout-clubkz-card-v2') && this.globalVars.enabledPuntos.rewards,
  );
  readonly puntosKzVale = computed(
    () => this.translate.isActive('activo-checkout-clubkz-puntos') && this.globalVars.enabledPuntos.puntosKzVale,
  );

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
}
