import { computed, inject, Injectable, signal, type Signal } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { PaymentMethod } from '@services/api/records/payment';
import type { OnlineStoreSettings } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { CheckoutClubkzPuntosProvider } from '@services/foundation/checkout-clubkz-puntos';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber, toCents } from '@services/foundation/values';
import { bindMethod } from '@services/payments/bind-method';
import type { PointsSelection, ResumenNavParams } from '@services/payments/records';
import { type WayName, WaysToPay } from '@services/payments/ways';
import { OpenCartProvider } from '@services/shop/open-cart';
import { Servers } from '@services/shop/servers';
import { catchError, firstValueFrom, map, of } from 'rxjs';
import { barredCode, fitsMethod, hasCard, servesOrder } from './payment-rules';

/** What a method's section tells the page. It makes itself known with `PaymentChoice.section`. */
export interface MethodSection {
  /** All that the method needs has been given. */
  complete?: Signal<boolean>;
  /** What the summary needs beside the method; null where the person has been told why it can't go on. */
  data?(): Promise<Partial<ResumenNavParams> | null>;
}

/** Methods with which no points can be used, for each of the two cards. */
const WITHOUT_POINTS = { rewards: ['Aplazo'], puntosKzVale: ['Aplazo', 'PayPalExpress', 'CoppelPay'] };

/** How one order will be paid: what the payment page and the sections of its methods share. */
@Injectable()
export class PaymentChoice {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly pointsReset = inject(CheckoutClubkzPuntosProvider);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);
  /** The chain in which the order is paid, wherever the app has gone when an answer comes. */
  private readonly storeId = inject(GlobalVarsProvider).storeId;

  readonly order = signal<Order>({ orderId: '' });
  readonly settings = signal<OnlineStoreSettings | null>(null);
  readonly points = signal<PointsSelection>({ puntos: 0, valido: true });
  /** The methods that this order can be paid with; null while they load. */
  readonly methods = signal<PaymentMethod[] | null>(null);
  readonly chosen = signal<PaymentMethod | null>(null);
  readonly accepted = signal(false);
  readonly section = signal<MethodSection | null>(null);
  /** The total changed with the chosen method. */
  readonly changedTotal = signal(false);

  /** The money that points save: none while there are too many. */
  readonly saved = computed(() => (this.points().valido ? this.points().puntos : 0));
  /** What is left to pay, in cents. */
  readonly cents = computed(() => toCents(this.order().grandTotal) - toCents(this.saved()));
  readonly barredForPoints = computed(() => {
    const method = this.chosen()?.paymentMethodName ?? '';
    const bars = (names: string[]) => names.includes(method);
    return { rewards: bars(WITHOUT_POINTS.rewards), puntosKzVale: bars(WITHOUT_POINTS.puntosKzVale) };
  });
  /** A promotion code of the order that doesn't go with the chosen method. */
  readonly barredCode = computed(() => {
    const method = this.chosen();
    return method && barredCode(this.order(), method.paymentMethodName, this.translate);
  });
  readonly ready = computed(() => {
    const method = this.chosen();
    return (
      !!method &&
      this.accepted() &&
      this.points().valido &&
      this.fits(method) &&
      !this.barredCode() &&
      (this.section()?.complete?.() ?? true)
    );
  });

  /** Reads how the order can be paid. Fails with the servers' failure; none at all is an empty list. */
  async load(): Promise<void> {
    void firstValueFrom(this.api.onlineStore()).then(
      (settings) => this.settings.set(settings),
      () => undefined, // the dictionary's limits hold
    );
    const usable = this.api.getUsablePaymentInfo(this.translate).pipe(
      map((answer) => answer.usablePaymentInformation ?? []),
      catchError((failure) => {
        if (failure?.status === 404) return of([]);
        throw failure;
      }),
    );
    const methods = (await firstValueFrom(usable)).filter(({ paymentMethodName }) =>
      servesOrder(this.order(), paymentMethodName, this.translate),
    );
    for (const { paymentMethodName } of methods) this.ways.gatewayOf(paymentMethodName)?.prepare?.();
    this.methods.set(methods);
  }

  /** The method where it may pay this order. */
  usable(name: WayName): PaymentMethod | undefined {
    const id = this.ways.idOf(name);
    return this.methods()?.find(({ paymentMethodName }) => paymentMethodName === id);
  }

  /** The method where it is offered for this order and this amount. */
  offered(name: WayName): PaymentMethod | undefined {
    const method = this.usable(name);
    return method && hasCard(method.paymentMethodName, this.translate) && this.fits(method) ? method : undefined;
  }

  /**
   * Binds the order to the method, which may change its total. False when that failed: the person has been told, and
   * the order's payment lines are in doubt. A second tap meanwhile changes nothing.
   */
  async choose(method: PaymentMethod): Promise<boolean> {
    if (method.paymentMethodName === this.chosen()?.paymentMethodName) return true;
    const { orderId, grandTotal } = this.order();
    let asked = false;
    const order = await this.servers.ask(() => {
      asked = true;
      return bindMethod(this.api, orderId, method.paymentMethodName);
    }, this.translate.instant('procesando'));
    if (!order) return !asked;
    this.leave();
    this.chosen.set(method);
    this.takeOver(order);
    this.changedTotal.set(toCents(order.grandTotal) !== toCents(grandTotal));
    return true;
  }

  /** Takes the choice back, as when the person looks at a group of methods. */
  leave(): void {
    this.chosen.set(null);
    this.accepted.set(false);
    this.changedTotal.set(false);
    this.section.set(null);
  }

  /** Goes on with the order as it is now. Points that would leave too little to pay are taken back. */
  takeOver(order: Order): void {
    this.order.set(order);
    void this.cart.keep(order, this.storeId);
    const least = toCents(this.settings()?.MinPermitAmount_Default) || 0;
    const { puntos } = this.points();
    if (!puntos || toCents(order.grandTotal) - toCents(puntos) >= least) return;
    this.pointsReset.setReset();
    void this.alerts.accept(
      '',
      this.translate.fill(this.translate.instant('el-total-de-puntos-debe-ser-menor-a-la-compra'), {
        MinPermitAmount: formatNumber(least / 100),
      }),
    );
  }

  /** What the summary is opened with; null when the method's section can't go on. */
  async summary(): Promise<ResumenNavParams | null> {
    const method = this.chosen()!;
    const data = (await this.section()?.data?.()) ?? (this.section()?.data ? null : {});
    return (
      data && {
        cartItem: this.order(),
        paymentMethod: method.paymentMethodName,
        usablePaymentInformation: method,
        clubkzPuntos: this.points(),
        ...data,
      }
    );
  }

  /** Whether as much as is left to pay can be paid with the method. */
  fits({ paymentMethodName }: PaymentMethod): boolean {
    return fitsMethod(this.cents(), paymentMethodName, this.translate, this.settings());
  }
}
