import { computed, inject, Injectable, linkedSignal, signal, type Signal } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { PaymentMethod } from '@services/api/records/payment';
import type { OnlineStoreSettings } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { toCents } from '@services/foundation/values';
import { OpenCartProvider } from '@services/shop/open-cart';
import { centsToPay } from '@services/shop/order-sums';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { Servers } from '@services/shop/servers';
import { catchError, firstValueFrom, map, of, switchMap } from 'rxjs';
import { bindMethod } from './bind-method';
import { UnfinishedPurchases } from './unfinished-purchases';
import { limitOf, methodProblems, servesOrder } from './payment-rules';
import type { ResumenNavParams } from './records';
import { type WayName, WaysToPay } from './ways';

/** What a method's section tells the page. It makes itself known with `PaymentChoice.section`. */
export interface MethodSection {
  /** All that the method needs has been given. */
  complete?: Signal<boolean>;
  /** The id that a gateway's script expects on the button for the next step. */
  buttonId?: string;
  /** What the summary needs beside the method; null where the person has been told why it can't go on. */
  data?(): Promise<Partial<ResumenNavParams> | null>;
}

/** How one order will be paid: what the payment page and the sections of its methods share. */
@Injectable()
export class PaymentChoice {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  protected readonly programmes = inject(PointsProgrammes);
  private readonly servers = inject(Servers);
  protected readonly translate = inject(TranslateProvider);
  private readonly unfinished = inject(UnfinishedPurchases);
  protected readonly ways = inject(WaysToPay);
  /** The chain in which the order is paid, wherever the app has gone when an answer comes. */
  private readonly storeId = inject(GlobalVarsProvider).storeId;

  readonly order = signal<Order>({ orderId: '' });
  readonly settings = signal<OnlineStoreSettings | null>(null);
  /** The methods that this order can be paid with; null while they load. */
  readonly methods = signal<PaymentMethod[] | null>(null);
  readonly chosen = signal<PaymentMethod | null>(null);
  readonly accepted = signal(false);
  readonly section = signal<MethodSection | null>(null);
  /** The store card's plan. The customer chooses it again when the amount has changed. */
  readonly storeCardPlan = linkedSignal<number, string | null>({
    source: () => this.cents(),
    computation: () => null,
  });
  /** The total changed with the chosen method, or after it was chosen. */
  readonly changedTotal = signal(false);

  /** How many points the customer has typed. Emptied by a method that can't be combined with points. */
  readonly typedPoints = linkedSignal<string, string>({
    source: () => this.withoutPoints(),
    computation: (barred, before) => (barred ? '' : (before?.value ?? '')),
  });
  readonly points = computed(() => this.programmes.select(Number(this.typedPoints()), this.order(), this.settings()));
  /** What is left to pay, in cents. */
  readonly cents = computed(() => centsToPay(this.order(), this.points().cents));
  /** Says that the chosen method can't be combined with points. Empty if it can, or if the customer has none. */
  readonly withoutPoints = computed(() =>
    this.textIfChosen(this.methodsWithoutPoints(), 'metodo-pago-no-se-puede-combinar-con-puntos-kz'),
  );
  /** Why the order can't be paid with the chosen method. */
  readonly problems = computed(() => {
    const choice = { paymentMethod: this.chosen()?.paymentMethodName ?? '', clubkzPuntos: this.points() };
    return methodProblems(this.order(), choice, this.settings(), this.translate);
  });
  readonly ready = computed(
    () =>
      !!this.chosen() &&
      this.accepted() &&
      !this.points().problem &&
      !this.problems().length &&
      (this.section()?.complete?.() ?? true),
  );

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
    const fits = method && this.cents() <= limitOf(method.paymentMethodName, this.settings(), this.translate);
    return fits ? method : undefined;
  }

  /**
   * Binds the order to the method, which may change its total. False when that failed: the person has been told, and
   * the order's payment lines are in doubt. A second tap meanwhile changes nothing.
   */
  async choose(method: PaymentMethod): Promise<boolean> {
    if (method.paymentMethodName === this.chosen()?.paymentMethodName) return true;
    if (!(await this.unfinished.settle())) return true;
    const { orderId } = this.order();
    let asked = false;
    const order = await this.servers.ask(() => {
      asked = true;
      return bindMethod(this.api, orderId, method.paymentMethodName);
    }, this.translate.instant('procesando'));
    if (!order) return !asked;
    this.leave();
    this.chosen.set(method);
    this.takeOver(order);
    return true;
  }

  /** Takes over what has changed in the order since the page was left. Returns false if there is nothing left to pay. */
  async refresh(): Promise<boolean> {
    const order = await this.cart.read(this.storeId).catch(() => this.order());
    if (!order) return false;
    if (toCents(order.grandTotal) === toCents(this.order().grandTotal)) this.order.set(order);
    else this.takeOver(order);
    return true;
  }

  /** Takes the choice back, as when the person looks at a group of methods. */
  leave(): void {
    this.chosen.set(null);
    this.changedTotal.set(false);
    this.section.set(null);
    this.forgetAnswers();
  }

  /** What the customer has accepted and chosen is only meant for one method. */
  protected forgetAnswers(): void {
    this.accepted.set(false);
    this.storeCardPlan.set(null);
  }

  /** Goes on with the order as it is now. Takes the points back if they can't be used for it, and says why. */
  takeOver(order: Order): void {
    this.changedTotal.set(toCents(order.grandTotal) !== toCents(this.order().grandTotal));
    this.order.set(order);
    void this.cart.keep(order, this.storeId);
    const { problem } = this.points();
    if (!problem) return;
    this.typedPoints.set('');
    void this.alerts.accept('', problem);
  }

  /** Takes off the order a promotion code that the chosen method doesn't accept. */
  async removeCode(code: string): Promise<void> {
    const order = await this.servers.ask(() =>
      this.api.removePromotionCode(code).pipe(switchMap(() => this.api.getCart())),
    );
    if (order) this.takeOver(order);
  }

  /** Tells the customer that the chosen method doesn't work at the moment. */
  sayUnavailable(): void {
    const words = ['ha-ocurrido-algo-inesperado', 'favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago'];
    const [title, text] = words.map((key) => this.translate.instant(key));
    void this.alerts.accept(title, text);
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

  protected methodsWithoutPoints(): string[] {
    return this.programmes.barredMethods(this.settings());
  }

  /** A text about the chosen method, if that is one of these. */
  protected textIfChosen(methods: string[], key: string): string {
    const { paymentMethodName, paymentMethodAlias = '' } = this.chosen() ?? {};
    if (!paymentMethodName || !methods.includes(paymentMethodName)) return '';
    return this.translate.fill(this.translate.instant(key), { metodoPago: paymentMethodAlias });
  }
}
