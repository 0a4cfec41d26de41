import { computed, inject, Injectable } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { getCustomUI } from '@services/foundation/values';
import { OpenCartProvider } from './open-cart';

export interface ChainChoice {
  name: 'quenforta' | 'kzstreet';
  storeId: string;
  /** The app stands in this chain. */
  current: boolean;
  /** In colour, for light ground. */
  logo: string;
  logoWhite: string;
}

/** The two store chains, and the switch from one to the other. */
@Injectable({ providedIn: 'root' })
export class ChainProvider {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly ids = inject(AppConfigProvider).env.ecommerce;

  readonly choices = computed<ChainChoice[]>(() =>
    [
      {
        name: 'quenforta' as const,
        storeId: this.ids.storeIdQuenforta,
        logo: AppConstants.LOGO_QUENFORTA,
        logoWhite: 'assets/img/quenforta-logo-blanco.svg',
      },
      {
        name: 'kzstreet' as const,
        storeId: this.ids.storeIdKzstreet,
        logo: AppConstants.LOGO_KZSTREET,
        logoWhite: 'assets/img/kzstreet-logo-blanco.svg',
      },
    ].map((chain) => ({ ...chain, current: chain.storeId === String(this.globalVars.storeId) })),
  );

  readonly current = computed(() => this.choices().find((chain) => chain.current));
  /** The open shoe box of an empty screen, in the colour of the current chain. */
  readonly emptyPicture = computed(() => `assets/img/vacio-${this.current()?.name ?? 'quenforta'}.svg`);

  /** Whether this is the store id of one of the two chains, as text or as a number. */
  isChain(id: unknown): boolean {
    return this.choices().some((chain) => chain.storeId === String(id));
  }

  /** Puts the whole app into that chain. Any other id changes nothing and answers false. */
  switchTo(id: unknown): boolean {
    const chosen = this.choices().find((chain) => chain.storeId === String(id));
    if (!chosen) return false;
    const { storeId } = chosen;
    this.globalVars.storeId = this.commerce.storeId = this.api.storeId = storeId;
    this.globalVars.staticResources = getCustomUI(storeId);
    this.globalVars.reloadContent = true;
    for (const { name } of this.choices()) document.body.classList.toggle(`chain-${name}`, name === chosen.name);
    return true;
  }

  /** Follows something into its chain, such as an order that is opened: the cart becomes that chain's as well. */
  follow(id: unknown): void {
    const before = this.current()?.storeId;
    if (!this.switchTo(id)) return;
    if (before !== String(id)) this.globalVars.cartItem = null;
    void this.cart.updateCountItems();
  }

  /** Back on a page of that chain: on pages over it the app may have gone to the other one. */
  returnTo(id: unknown): void {
    if (String(id) !== String(this.globalVars.storeId)) this.follow(id);
  }
}
