import { inject, Injectable } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { UnfinishedPurchases } from '@services/payments/unfinished-purchases';
import { AddressBook } from '@services/shop/address-book';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { Servers } from '@services/shop/servers';
import { CartContent } from './cart-content';
import type { PromotionCodeComponent } from './promotion-code.component';

/** Leads from the cart to the checkout. Guests can sign in first, or buy as guests. */
@Injectable()
export class HandOver {
  private readonly addresses = inject(AddressBook);
  private readonly content = inject(CartContent);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly points = inject(PointsProgrammes);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly unfinished = inject(UnfinishedPurchases);

  constructor() {
    // Loads the next pages while the customer looks at the cart.
    this.navigation.prepare('ContinuarCompraV4Page', 'DatosEnvioV4Page', 'DatosEnvioMiembroV4Page');
  }

  async openMenu(event: Event, codes: PromotionCodeComponent): Promise<void> {
    if (!(await this.unfinished.settle({ tapped: true }))) return;
    if (!(await codes.applyTyped()) || !(await this.content.prepared())) return;
    if (this.globalVars.logged) return this.goOn();
    const options = { event, cssClass: 'continuar-compra' };
    const { data } = await this.navigation.openPopover('ContinuarCompraV4Page', undefined, options);
    if (data === 'mi-cuenta') await this.entrarCuenta();
    if (data === 'invitado') await this.comprarComoInvitado();
  }

  private async goOn(): Promise<void> {
    await this.stack.push('DatosEnvioMiembroV4Page');
  }

  /** Lets the guest sign in. They stay on the cart page, which then shows the cart of their account. */
  private async entrarCuenta(): Promise<void> {
    await this.navigation.openModal('TabsInicioRegistroPage');
    if (!this.globalVars.logged) return;
    void this.points.readCard();
    await this.content.load();
  }

  private async comprarComoInvitado(): Promise<void> {
    const saved = await this.servers.ask(() => this.addresses.load());
    if (saved?.length) await this.goOn();
    // The shipping page opens under the form, so that the cart doesn't show again in between
    else if (saved) await this.navigation.openModal('DatosEnvioV4Page', { contacto: null, saved: () => this.goOn() });
  }
}
