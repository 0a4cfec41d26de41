import { inject, Injectable } from '@angular/core';
import { DeepLinks } from '@platform/deep-links';
import type { Order } from '@services/api/records/cart';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber, wait } from '@services/foundation/values';
import { ChainProvider } from '@services/shop/chain';
import { OpenCartProvider } from '@services/shop/open-cart';
import { centsToPay } from '@services/shop/order-sums';
import { Servers } from '@services/shop/servers';
import { returnLinkOf } from './gateway-pages';
import { isPlaced, PlacedOrders } from './placed-orders';
import { type Purchase, Purchases } from './purchases';
import { WaysToPay } from './ways';

/** How often, in milliseconds, we ask again for an order if nobody knows whether it was placed. */
const PAUSE = 5000;

const money = (cents: number) => formatNumber(cents / 100);

const paidNotPlaced = ({ orderId, cents }: Purchase) =>
  `Recibimos tu pago de ${money(cents)}, pero tu pedido ${orderId} todavía no está hecho.`;

/** Tells a customer who has paid that the order isn't placed yet, and what to do. */
export function paidText(purchase: Purchase, dictionary: TranslateProvider): string {
  const phone = dictionary.instant('telefono-800');
  return `${paidNotPlaced(purchase)} Puedes terminarlo sin pagar otra vez. Si tienes dudas, llámanos al ${phone}.`;
}

/**
 * Tells customers how their purchases ended if they don't know yet: because the app was closed, the connection was
 * lost or the session ended. It is asked when the app starts and before each step on the way to the till.
 */
@Injectable({ providedIn: 'root' })
export class UnfinishedPurchases {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly purchases = inject(Purchases);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);
  private settling?: Promise<boolean>;
  /** The orders that we keep asking for. */
  private readonly watched = new Set<string>();
  /** The orders that the customer was asked not to pay again. */
  private readonly doubted = new Set<string>();

  constructor() {
    // Aplazo may accept long after its page was left.
    inject(DeepLinks).links.subscribe((link) => {
      if (returnLinkOf('aplazo')(link) === 'success') void this.settle({ patient: true });
    });
  }

  /**
   * Tells the customer how their purchases ended. Returns whether they can go on to pay. They can't if an order turns
   * out to be placed or paid for already, or if nobody knows. With `patient`, the servers get a few seconds to place
   * it.
   */
  settle({ patient = false } = {}): Promise<boolean> {
    const isPlacing = !this.globalVars.returnToRoot;
    if (isPlacing) return Promise.resolve(true);
    return (this.settling ??= this.settleAll(patient).finally(() => (this.settling = undefined)));
  }

  private async settleAll(patient: boolean): Promise<boolean> {
    const me = this.globalVars.person?.userId;
    for (const purchase of await this.purchases.all()) {
      if (purchase.state === 'placed') void this.report(purchase);
      // Guests may have signed in since then. A member's purchase is nobody else's business.
      else if ((!purchase.member || purchase.userId === me) && !(await this.follow(purchase, patient))) return false;
    }
    return true;
  }

  /** Tells how one purchase ended. Returns whether the customer can go on to pay. */
  async follow(purchase: Purchase, patient = false): Promise<boolean> {
    const { orderId, state, userId } = purchase;
    // The servers only show an order to the session that it belongs to.
    if (userId !== this.globalVars.person?.userId) return this.tellLost(purchase);
    const order = await (patient ? this.orders.readUntilPlaced(orderId) : this.orders.read(orderId)).catch(() => null);
    if (!order) return state === 'open' || this.tellUnknown(purchase);
    if (isPlaced(order)) {
      await this.confirm(order);
      return false;
    }
    if (state === 'paid') return this.offerToFinish(purchase, order);
    if (state === 'paying') {
      const text = `Tu pago de ${money(purchase.cents)} por el pedido ${orderId} se interrumpió. Si alcanzaste a autorizarlo, llámanos al ${this.phone()} antes de pagar otra vez.`;
      await this.alerts.accept('', text);
    } else if (state === 'placing' && this.doubted.delete(orderId)) {
      await this.alerts.accept('', `Tu pedido ${orderId} no quedó hecho. Ya puedes pagarlo.`);
    }
    await this.purchases.keep({ ...purchase, state: 'open' });
    return true;
  }

  /** Shows the confirmation of a placed order, and with that the purchase is over. */
  async confirm(order: Order, stack = PageStack.inView()): Promise<void> {
    await this.navigation.closeOverlays();
    this.chain.returnTo(order.storeUniqueID);
    const shown = await stack?.push('ConfirmacionCompraV4Page', { cartItem: order });
    const purchase = await this.purchases.find(order.orderId);
    if (!shown || !purchase) return;
    await this.purchases.keep({ ...purchase, state: 'placed' });
    void this.report(purchase);
  }

  /** Tells the gateway's servers that the order was placed. If that fails, `settle` tries again another time. */
  private async report(purchase: Purchase): Promise<void> {
    try {
      // Without a reference nothing was paid here, for example because the order was paid on another device.
      if (purchase.reference) await this.ways.gatewayOf(purchase.paymentMethod)?.report?.(purchase);
      await this.purchases.remove(purchase.orderId);
    } catch (failure) {
      this.log.warn('UnfinishedPurchases', 'report', failure);
    }
  }

  /** The order is paid for but still open: the customer can finish it while its total is the same. */
  private async offerToFinish(purchase: Purchase, order: Order): Promise<boolean> {
    const { orderId, cents, clubkzPuntos, paymentMethod, storeId } = purchase;
    const now = centsToPay(order, clubkzPuntos.cents);
    if (now !== cents) {
      const text = `Ya pagaste ${money(cents)} por este pedido, que ahora suma ${money(now)}. Para no pagar dos veces, deja tu carrito como estaba o llámanos al ${this.phone()}.`;
      const payAgain = (await this.alerts.cancelOk('', text, 'pagar-otra-vez')) === SIMPLE_ALERT_OK;
      if (payAgain) await this.purchases.remove(orderId);
      return payAgain;
    }
    const text = paidText(purchase, this.translate);
    const choice = await this.alerts.cancelOk('Tu pedido ya está pagado', text, 'terminar-compra', 'ahora-no');
    if (choice !== SIMPLE_ALERT_OK) return false;
    this.chain.returnTo(storeId);
    const cartItem = await this.servers.ask(() => this.cart.read(storeId));
    const usablePaymentInformation = { paymentMethodName: paymentMethod, description: '' };
    const checkout = { paymentMethod, usablePaymentInformation, clubkzPuntos };
    if (cartItem) await PageStack.inView()?.push('ResumenV4Page', { cartItem, ...checkout });
    return false;
  }

  /** The order can't be read. Asks the customer not to pay again, and goes on asking the servers. */
  private tellUnknown({ orderId }: Purchase): false {
    const text = `Todavía no sabemos si tu pedido ${orderId} quedó hecho. No lo pagues otra vez: lo revisamos en cuanto haya conexión.`;
    void this.alerts.accept('Estamos revisando tu pedido', text);
    this.doubted.add(orderId);
    if (!this.watched.has(orderId)) void this.watch(orderId, text);
    return false;
  }
  private async watch(orderId: string, text: string): Promise<void> {
    this.watched.add(orderId);
    do await wait(PAUSE);
    while (!(await this.orders.read(orderId).catch(() => null)));
    this.watched.delete(orderId);
    await this.alerts.takeBack(text);
    await this.settle();
  }

  /** The session that the order belongs to has ended. A member can sign in again, a guest can only call. */
  private async tellLost(purchase: Purchase): Promise<true> {
    const { orderId, member, state } = purchase;
    if (state !== 'open') {
      const end = state === 'paid' ? paidNotPlaced(purchase) : `No sabemos si tu pedido ${orderId} quedó hecho.`;
      const advice = member
        ? `Inicia sesión para terminarlo, o llámanos al ${this.phone()}.`
        : `Llámanos al ${this.phone()} para aclararlo: si compras de nuevo, se te puede cobrar otra vez.`;
      await this.alerts.accept('Tu compra quedó sin terminar', `${end} ${advice}`);
    }
    if (!member) await this.purchases.remove(orderId);
    return true;
  }

  private phone(): string {
    return this.translate.instant('telefono-800');
  }
}
