import { inject, Injectable } from '@angular/core';
import { getErrorKeyCommerce } from '@services/api/errors';
import { withProducts } from '@services/api/facade/order-products';
import type { Order } from '@services/api/records/cart';
import { OrderGate } from '@services/foundation/order-gate';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { LogProvider } from '@services/foundation/log';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { ChainProvider } from '@services/shop/chain';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { firstValueFrom, of, timeout } from 'rxjs';
import { returnLinkOf } from './gateway-pages';
import { hasAddress } from './payment-rules';
import { PlacedOrders } from './placed-orders';
import { endingOf, type Found, isBeingPlaced, placedEnding, waitingText } from './purchase-ending';
import { type Purchase, Purchases } from './purchases';
import { WaysToPay } from './ways';

/** How long, in milliseconds, we wait before we ask again for an order: if the servers don't answer, or are placing it. */
const PAUSE = 5000;
const SHORT_PAUSE = 2000;

/** The confirmation of a purchase, while the customer looks at it. */
const CONFIRMATION = 'page-confirmacion-compra-v4:not(.ion-page-hidden)';

interface Scope {
  /** In both stores, not only in the current one. */
  everywhere?: boolean;
  /** Leave out what the customer has been told since this time. */
  since?: number;
}

interface Look {
  /** The customer has tapped something, so they see the loader until we know. */
  tapped?: boolean;
  /** Say that we are waiting for the servers, because the customer expects news of the order. */
  aloud?: boolean;
  /** Why the last attempt to place it failed. */
  reason?: string;
}

/**
 * Tells customers how their purchases ended if they don't know yet: because the app was closed, the connection was
 * lost or the session ended. It is asked when the app starts and before each step on the way to the till. What there is
 * to tell, `endingOf` decides.
 */
@Injectable({ providedIn: 'root' })
export class UnfinishedPurchases {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly chain = inject(ChainProvider);
  private readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly log = inject(LogProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly purchases = inject(Purchases);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly storeTabs = inject(StoreTabsProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);
  /** What is being told right now, by order. */
  private readonly telling = new Map<string, Promise<boolean>>();
  /** The orders about which a message is open. With its text, if Aplazo's link would contradict it. */
  private readonly open = new Map<string, string>();
  /** A confirmation is being opened. */
  private confirming = false;
  /** When we last told something, by order. */
  private readonly toldAt = new Map<string, number>();
  /** The orders that we keep asking for. */
  private readonly watched = new Set<string>();

  /** With this link, Aplazo says that it places the order. Until that is done, nobody should pay in another way. */
  async hear(link: string): Promise<void> {
    if (returnLinkOf('aplazo')(link) !== 'success') return;
    await firstValueFrom(this.translate.ready); // the link may have started the app
    const purchase = (await this.purchases.all()).findLast(({ withAplazo }) => withAplazo);
    if (purchase && purchase.state !== 'placed') {
      purchase.sent = Date.now();
      await this.purchases.keep(purchase, purchase.state === 'paid' ? 'paid' : 'paying');
      const text = this.open.get(purchase.orderId);
      if (text) await this.alerts.takeBack(text);
    }
    if (this.storeTabs.entered()) await this.settle({ everywhere: true, aloud: true });
  }

  /**
   * Tells the customer how their purchases ended. Returns whether they can go on to pay. They can't if an order turns out
   * to be placed or paid for already, or if nobody knows.
   */
  async settle({ everywhere = false, since = Infinity, ...look }: Look & Scope = {}): Promise<boolean> {
    if (!this.gate.isOpen) return true; // the purchase in progress tells by itself how it ends
    const { person, storeId } = this.globalVars;
    let canPay = true;
    for (const purchase of await this.purchases.all()) {
      // Guests may have signed in since then. A member's purchase is nobody else's business.
      const isOwn = !purchase.member || purchase.userId === person?.userId;
      const isHere = everywhere || purchase.storeId === String(storeId);
      const isTold = !this.open.has(purchase.orderId) && (this.toldAt.get(purchase.orderId) ?? 0) > since;
      if (purchase.state === 'placed') void this.report(purchase);
      else if (isOwn && isHere && !isTold) canPay = (await this.follow(purchase, look)) && canPay;
    }
    return canPay;
  }

  /** Tells how one purchase ended. Returns whether the customer can go on to pay. */
  async follow(purchase: Purchase, look: Look = {}): Promise<boolean> {
    const { orderId } = purchase;
    const told = this.once(orderId, () => this.findOut(orderId, look));
    const content = isBeingPlaced(purchase) ? waitingText(purchase) : '';
    if (look.tapped && !this.open.has(orderId)) void this.loader.createAndPresent({ content });
    const canPay = await told;
    if (look.tapped) await this.loader.dismiss();
    return canPay;
  }

  /** Asks for the order until there is something to tell, and tells it. */
  private async findOut(orderId: string, { aloud, reason }: Look): Promise<boolean> {
    let waiting = '';
    for (;;) {
      while (this.isBuying()) await wait(SHORT_PAUSE);
      const purchase = await this.purchases.find(orderId);
      if (!purchase) return true;
      const found = await this.find(purchase);
      if (this.isBuying()) continue;
      const { next, text } = endingOf(purchase, found, this.phone());
      if (next !== 'ask again') {
        if (waiting) await this.alerts.takeBack(waiting);
        if (this.isBuying()) continue; // since a moment ago
        return this.tell(purchase, found, reason);
      }
      if (aloud && !waiting) void this.alerts.accept('', (waiting = text));
      await wait(SHORT_PAUSE);
    }
  }

  /** News about one order must cover neither the payment for another nor its confirmation. */
  private isBuying(): boolean {
    return !this.gate.isOpen || this.confirming || !!document.querySelector(CONFIRMATION);
  }

  /** If the customer is being told about this order already, doesn't tell them again. */
  private once(orderId: string, tell: () => Promise<boolean>): Promise<boolean> {
    const before = this.telling.get(orderId);
    if (before) return before;
    const told = tell().finally(() => {
      this.telling.delete(orderId);
      this.open.delete(orderId);
    });
    this.telling.set(orderId, told);
    return told;
  }

  private async find(purchase: Purchase): Promise<Found> {
    const { orderId, userId, member, storeId } = purchase;
    // The servers only show an order to the session that it belongs to. Only members can begin another one.
    if (userId !== this.globalVars.person?.userId) return member ? 'signed out' : 'gone';
    try {
      return await this.orders.read(orderId, storeId);
    } catch (failure) {
      if (await this.sessionEnd.handle(failure, { any401: true })) return this.find(purchase);
      const { status } = failure as { status?: number };
      return status === 404 && getErrorKeyCommerce(failure) ? 'gone' : 'unreachable';
    }
  }

  private async tell(purchase: Purchase, found: Found, reason?: string): Promise<boolean> {
    const { title = '', text, next, state, accept = 'pagar-otra-vez' } = endingOf(purchase, found, this.phone());
    const header = reason || title;
    this.open.set(purchase.orderId, next === 'pay' ? text : '');
    if (text || next === 'see') {
      this.toldAt.set(purchase.orderId, Date.now());
      await this.loader.dismiss(); // that of the tap which has asked
    }
    switch (next) {
      case 'see':
        return this.show(found as Order, PageStack.inView());
      case 'finish':
        if ((await this.alerts.cancelOk(header, text, 'terminar-compra', 'ahora-no')) === SIMPLE_ALERT_OK) {
          await this.finish(purchase);
        }
        return false;
      case 'pay again': {
        const insists = (await this.alerts.cancelOk(header, text, accept)) === SIMPLE_ALERT_OK;
        if (insists) await this.purchases.keep(purchase, null);
        return insists;
      }
      case 'call':
        await this.alerts.accept(title, text);
        return false;
      case 'wait':
        void this.alerts.accept(header, text);
        void this.watch(purchase, text);
        return false;
      case 'ask again':
      case 'pay': {
        const { sent } = purchase;
        if (text) await this.alerts.accept(header, text);
        // In the meantime, Aplazo has said that it places the order.
        if (purchase.sent !== sent) return this.findOut(purchase.orderId, { aloud: true });
        if (state !== purchase.state) await this.purchases.keep(purchase, state);
        return true;
      }
    }
  }

  /**
   * Opens the summary of an order that is paid already. If a line has no address yet, the customer gives it first. This
   * doesn't wait for the page: what the customer does there is no longer part of the message that has led to it.
   */
  private async finish(purchase: Purchase): Promise<void> {
    const { orderId, clubkzPuntos, paymentMethod, storeId } = purchase;
    const order = await this.servers.ask(async () => {
      const found = await this.orders.readBound(orderId, paymentMethod, storeId);
      // The summary shows the products too, but what is paid can be finished without them.
      const complete = withProducts(this.api, of(found), storeId);
      return firstValueFrom(complete.pipe(timeout({ first: PAUSE, with: () => of(found) })));
    });
    if (!order) return;
    if (endingOf(purchase, order, this.phone()).next !== 'finish') return void (await this.tell(purchase, order));
    const usablePaymentInformation = { paymentMethodName: paymentMethod, description: '' };
    const checkout = { paymentMethod, usablePaymentInformation, clubkzPuntos };
    const stack = PageStack.inView();
    const opening = () => this.chain.returnTo(storeId);
    const goOn = async (cartItem: Order) => stack?.push('ResumenV4Page', { cartItem, ...checkout }, { opening });
    if (hasAddress(order)) void goOn(order);
    else void stack?.push('DatosEnvioMiembroV4Page', { goOn }, { opening });
  }

  /** Shows the confirmation of an order that has just been placed. */
  async confirm(order: Order, stack: PageStack): Promise<void> {
    await this.once(order.orderId, () => this.show(order, stack));
  }

  /** Shows the confirmation. If the order was paid on another device too, the customer reads that. */
  private async show(order: Order, stack: PageStack | undefined): Promise<false> {
    const { orderId } = order;
    this.confirming = true;
    try {
      await this.navigation.closeOverlays();
      if (!(await stack?.push('ConfirmacionCompraV4Page', { cartItem: order }))) return false;
    } finally {
      this.confirming = false;
    }
    // Notifies the fraud check. The customer neither waits for it nor hears of its failure.
    this.api.consoleAppNotification(orderId).subscribe({ error: () => undefined });
    const purchase = await this.purchases.find(orderId);
    if (!purchase) return false;
    const { title = '', text, state } = placedEnding(purchase, order, this.phone());
    if (text) await this.alerts.accept(title, text, 'aceptar');
    // If the confirmation is the news, an app that is closed right now, or in the background, shows it again at its next
    // start.
    if (state) {
      do await wait(1000);
      while (document.hidden);
    }
    await this.purchases.keep(purchase, state);
    if (state) void this.report(purchase);
    return false;
  }

  /** Tells the gateway's servers that the order was placed. If that fails, `settle` tries again another time. */
  private async report(purchase: Purchase): Promise<void> {
    try {
      // Without a reference nothing was paid here, for example because the order was paid on another device.
      if (purchase.reference) await this.ways.gatewayOf(purchase.paymentMethod)?.report?.(purchase);
      await this.purchases.keep(purchase, null);
    } catch (failure) {
      this.log.warn('UnfinishedPurchases', 'report', failure);
    }
  }

  /** Asks for the order until the servers can be reached, and then replaces the message that says so. */
  private async watch(purchase: Purchase, text: string): Promise<void> {
    const { orderId } = purchase;
    if (this.watched.has(orderId)) return;
    this.watched.add(orderId);
    do await wait(PAUSE);
    while ((await this.find(purchase)) === 'unreachable');
    this.watched.delete(orderId);
    await this.alerts.takeBack(text);
    const latest = await this.purchases.find(orderId);
    if (latest) await this.follow(latest, { aloud: true });
  }

  private phone(): string {
    return this.translate.instant('telefono-800');
  }
}
