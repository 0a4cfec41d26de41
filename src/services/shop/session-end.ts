import { inject, Injectable } from '@angular/core';
import { getErrorKeyCommerce, isFromThisSession } from '@services/api/errors';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { chains } from '@services/foundation/chains';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { Purchases } from '@services/payments/purchases';
import { Failures } from './failures';
import { GuestCarts } from './guest-carts';
import { GuestSession } from './guest-session';
import { OpenCartProvider } from './open-cart';

/** Dictionary settings that contain the commerce server's error keys for a session that is over. */
const SESSION_ERRORS = [
  'key-sesion-no-valida',
  'key-cookie-no-valida',
  'key-sesion-terminated',
  'key-user-authority',
  'key-token-expired-or-terminated',
  'key-authorization-header-failed',
];

interface End {
  /** The visible page stays. For pages that show nothing of the user. */
  keepPage?: boolean;
  /** Shown with the loader until the session has ended. */
  reason?: string;
  /** How many milliseconds the reason is shown at least. */
  pause?: number;
}

export interface Check extends Omit<End, 'reason'> {
  /**
   * Status 401 means that the session is over, whatever the error key. Not for requests that send a password or a code:
   * there it can mean that these are wrong.
   */
  any401?: boolean;
}

/**
 * Ends a session when the user signs out or the servers have ended it. Then starts a guest session, and takes all tabs
 * back to their first page, so that the next user finds no page of the last one.
 */
@Injectable({ providedIn: 'root' })
export class SessionEnd {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly guest = inject(GuestSession);
  private readonly guestCarts = inject(GuestCarts);
  private readonly loader = inject(LoaderProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly purchases = inject(Purchases);
  private readonly translate = inject(TranslateProvider);
  private ending?: Promise<void>;

  /**
   * Returns whether a request failed because its session is over. If so, the user has been told, a guest session has
   * started, and all tabs are back at their first page:
   *
   *     if (await this.sessionEnd.handle(failure)) return;
   */
  async handle(failure: unknown, { pause = 2000, keepPage, any401 }: Check = {}): Promise<boolean> {
    const over = SESSION_ERRORS.map((key) => this.translate.setting(key));
    const is401 = (failure as { status?: number } | undefined)?.status === AppConstants.HTTP_UNAUTHORIZED;
    if (!(any401 && is401) && !getErrorKeyCommerce(failure)?.some((key) => over.includes(key))) return false;
    if (!isFromThisSession(failure)) return true;
    const reason = this.globalVars.logged
      ? 'sesion-no-valida-favor-de-iniciar-de-nuevo'
      : 'la-sesion-de-invitado-ha-expirado';
    await this.cerrarSesion({ reason: this.translate.instant(reason), pause, keepPage });
    return true;
  }

  /** Signs the user out, even if the requests for it fail. */
  async cerrarSesion(end: End = {}): Promise<void> {
    const hadLoader = this.loader.isShow;
    // If several requests fail together, the session must end only once. Otherwise the new guest session would end too.
    this.ending ??= this.end(end).finally(() => (this.ending = undefined));
    await this.ending;
    // If a loader was already open, the code that opened it also closes it.
    if (!hadLoader) await this.loader.dismiss();
  }

  private async end({ reason, pause = 0, keepPage }: End): Promise<void> {
    void this.loader.createAndPresent({ content: reason });
    const losesCart = await this.losesCart();
    void this.navigation.closeOverlays();
    try {
      await Promise.all([this.becomeGuest(), wait(pause)]);
    } catch (failure) {
      await this.loader.dismiss();
      void this.alerts.accept('Tu sesión está cerrada', this.failures.getErrorMsg(failure));
    }
    await PageStack.restartAll(keepPage);
    // Members find theirs in their account. A page that stays says by itself what became of the cart.
    if (losesCart && !keepPage) {
      void this.alerts.accept('Tu sesión terminó', 'Tienes un carrito nuevo, sin lo que tenías antes.');
    }
  }

  /**
   * Whether this is a guest with a cart, which can't be opened without the session. If it may be paid already,
   * `UnfinishedPurchases` tells them about it.
   */
  async losesCart(): Promise<boolean> {
    if (this.globalVars.logged) return false;
    for (const { storeId } of chains) {
      const order = await this.cart.known(storeId);
      const purchase = order && (await this.purchases.find(order.orderId));
      if (order && (!purchase || purchase.state === 'open')) return true;
    }
    return false;
  }

  /** Removes the customer's data first, so that they don't stay signed in if a later step fails. */
  private async becomeGuest(): Promise<void> {
    this.globalVars.logged = false;
    this.globalVars.direcciones = null;
    this.globalVars.usuarioInicioSesion = {};

    // These go before the identity, because the next start would take them for those of a guest who was signing in.
    await this.guestCarts.forget();
    await this.guest.forgetLastUser();
    await this.guest.open();
  }
}
