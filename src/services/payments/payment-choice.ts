import { computed, inject, Injectable, signal, type Signal } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { InstallmentOption, PaymentMethod } from '@services/api/records/payment';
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
import { catchError, firstValueFrom, map, of } from 'rxjs';
import { bindMethod } from './bind-method';
import { UnfinishedPurchases } from './unfinished-purchases';
import { OrderWishes } from './order-wishes';
import { hasAddress, limitOf, type MethodProblem, methodProblems, servesOrder } from './payment-rules';
import { contentOf } from './purchase-ending';
import type { ResumenNavParams } from './records';
import { type WayName, WaysToPay } from './ways';

const LEAVE_SOMETHING = 'Tus puntos pagan todo el pedido. Para usar este método, deja algo por pagar.';

/** What the form of a payment method tells the page. It sets itself as `PaymentChoice.section`. */
export interface MethodSection {
  /** The customer has filled in everything that the method needs. */
  complete?: Signal<boolean>;
  /** The id that a gateway's script expects on the button for the next step. */
  buttonId?: string;
  /** The method's instalment plans; null while they load. The first one counts until the customer chooses. */
  plans?: Signal<readonly InstallmentOption[] | null>;
  /** The data that the summary needs for this method. Null if the customer can't go on, which they have been told. */
  data?(): Promise<Partial<ResumenNavParams> | null>;
}

/** How the customer wants to pay for an order. Shared by the payment page and the forms of its methods. */
@Injectable()
export class PaymentChoice {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  protected readonly programmes = inject(PointsProgrammes);
  private readonly servers = inject(Servers);
  protected readonly translate = inject(TranslateProvider);
  private readonly unfinished = inject(UnfinishedPurchases);
  private readonly kept = inject(OrderWishes);
  protected readonly ways = inject(WaysToPay);
  /** The chain of the order. The app may have switched to the other chain when a response arrives. */
  private readonly storeId = inject(GlobalVarsProvider).storeId;

  /** There, the name on a card may have digits, and Mercado Pago takes security codes of three digits only. */
  readonly earlierPage: boolean = false;

  readonly order = signal<Order>({ orderId: '' });
  readonly settings = signal<OnlineStoreSettings | null>(null);
  private settingsRequest?: Promise<OnlineStoreSettings | null>;
  /** The methods that this order can be paid with; null while they load. */
  readonly methods = signal<PaymentMethod[] | null>(null);
  readonly chosen = signal<PaymentMethod | null>(null);
  readonly accepted = signal(false);
  readonly section = signal<MethodSection | null>(null);
  /** Why the total isn't the one that the customer saw before they chose the method. Null if it is. */
  readonly changedTotal = signal<'by the method' | 'otherwise' | null>(null);
  /** The discounts that the order had without a method. Any other may come and go with the method. */
  private ownDiscounts?: string[];

  readonly wishes = computed(() => this.kept.for(this.order().orderId));
  /** The points to pay with. Those that the customer has typed don't count while the method can't be combined with them. */
  readonly points = computed(() => {
    const typed = this.withoutPoints() ? '' : this.wishes().points();
    return this.programmes.select(Number(typed), this.order(), this.settings());
  });
  /** What is left to pay, in cents. */
  readonly cents = computed(() => centsToPay(this.order(), this.points().cents));
  /** The points pay for the whole order. With any method but the points, something must be left to pay. */
  protected readonly onlyByPoints = computed(() => this.points().cents > 0 && this.cents() <= 0);
  private readonly leavesNothing = computed(
    () => this.onlyByPoints() && this.chosen()?.paymentMethodName !== this.pointsId(),
  );

  /** The plan that the customer has chosen for this method. Undefined if they haven't. */
  readonly wishedPlan = computed(() => this.wishes().plans()[this.chosen()?.paymentMethodName ?? '']);
  /** The method's plans that are offered for this amount. */
  readonly plans = computed(() => this.offeredOf(this.section()?.plans?.() ?? []));
  /** The plan to pay with. */
  readonly plan = computed(() => {
    const wished = this.wishedPlan();
    return wished === undefined ? this.plans()[0] : this.plans().find(({ value }) => value === wished);
  });

  /** Customers who have chosen a plan don't pay without it. */
  private readonly lacksPlan = computed(
    () => !!this.section()?.plans && this.wishedPlan() !== undefined && !this.plan(),
  );

  /** Says that the chosen method can't be combined with points. Empty if it can, or if the customer has none. */
  readonly withoutPoints = computed(() =>
    this.textIfChosen(this.methodsWithoutPoints(), 'metodo-pago-no-se-puede-combinar-con-puntos-kz'),
  );
  /** Says that a purchase with the chosen method earns no points. Empty if it does, or if the customer earns none. */
  readonly withoutEarning = computed(() =>
    this.programmes.earning()
      ? this.textIfChosen(this.methodsIn('noPermitidosAcumulacionCKZP'), 'metodo-pago-no-se-puede-acumular-puntos-kz')
      : '',
  );
  /** Why the order can't be paid with the chosen method. */
  readonly problems = computed(() => this.findProblems());
  readonly ready = computed(
    () =>
      !!this.chosen() &&
      this.accepted() &&
      !this.points().problem &&
      !this.problems().length &&
      !this.lacksPlan() &&
      (this.section()?.complete?.() ?? true),
  );

  /** Loads the methods that the order can be paid with. Fails if the request fails. */
  async load(): Promise<void> {
    void this.loadSettings().catch(() => undefined); // the limits of the dictionary are used instead
    const usable = this.api.getUsablePaymentInfo(this.translate, this.storeId).pipe(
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

  /** Loads the store's settings once. If that has failed, the next call tries again. */
  async loadSettings(): Promise<OnlineStoreSettings | null> {
    this.settingsRequest ??= firstValueFrom(this.api.onlineStore(null, false, this.storeId));
    try {
      this.settings.set(await this.settingsRequest);
    } catch (failure) {
      this.settingsRequest = undefined;
      throw failure;
    }
    return this.settings();
  }

  /** The method, if this order can be paid with it. */
  usable(name: WayName): PaymentMethod | undefined {
    const id = this.ways.idOf(name);
    return this.methods()?.find(({ paymentMethodName }) => paymentMethodName === id);
  }

  /** The method, if it can also pay as much as is left to pay. An order whose total isn't known is within any limit. */
  offered(name: WayName): PaymentMethod | undefined {
    const method = this.usable(name);
    const limit = method ? limitOf(method.paymentMethodName, this.settings(), this.translate) : NaN;
    return Number.isNaN(limit) || this.cents() > limit ? undefined : method;
  }

  /**
   * Binds the order to the method, which may change its total. If that has failed, the customer has been told, and the
   * order's payment lines are in doubt. It's unchanged, for example, after a second tap.
   */
  async choose(method: PaymentMethod): Promise<'chosen' | 'unchanged' | 'failed'> {
    if (method.paymentMethodName === this.chosen()?.paymentMethodName) return 'unchanged';
    if (!(await this.unfinished.settle({ tapped: true }))) return 'unchanged';
    const { orderId } = this.order();
    let asked = false;
    const order = await this.servers.ask(
      () => {
        asked = true;
        return bindMethod(this.api, orderId, method.paymentMethodName, this.storeId);
      },
      { content: this.translate.instant('procesando') },
    );
    if (!order) return asked ? 'failed' : 'unchanged';
    // On the earlier page, points that pay for everything are a method in the list, which the customer leaves now.
    const leavesPoints = this.earlierPage && this.onlyByPoints() && method.paymentMethodName !== this.pointsId();
    this.leave();
    this.chosen.set(method);
    if (leavesPoints || this.leavesNothing()) {
      this.wishes().points.set('');
      if (!this.earlierPage) void this.alerts.accept('', LEAVE_SOMETHING);
    }
    void this.loadSettings().catch(() => undefined); // they hold the plans of several methods
    const before = this.order();
    this.ownDiscounts ??= before.paymentInstruction?.length ? [] : discountsOf(before);
    const lost = discountsOf(before).filter((discount) => !discountsOf(order).includes(discount));
    const hasEnded = lost.some((discount) => this.ownDiscounts!.includes(discount));
    this.takeOver(order, contentOf(before) === contentOf(order) && !hasEnded);
    return 'chosen';
  }

  /**
   * Takes over what has changed in the order since the page was left. Returns false if it can't be paid any more: it is
   * empty, or another device has added something that has no delivery address yet.
   */
  async refresh(): Promise<boolean> {
    const order = await this.cart.read(this.storeId).catch(() => this.order());
    if (!hasAddress(order)) return false;
    if (this.costsOther(order)) this.takeOver(order);
    else this.order.set(order);
    return true;
  }

  private costsOther({ grandTotal }: Order): boolean {
    return toCents(grandTotal) !== toCents(this.order().grandTotal);
  }

  wishPlan(value: string | undefined): void {
    const { paymentMethodName } = this.chosen()!;
    this.wishes().plans.update((plans) => ({ ...plans, [paymentMethodName]: value }));
  }

  offeredOf(plans: readonly InstallmentOption[]): InstallmentOption[] {
    return plans.filter(({ min }) => this.cents() >= toCents(min));
  }

  /** Undoes the choice, for example when the customer opens a group of methods. */
  leave(): void {
    this.chosen.set(null);
    this.changedTotal.set(null);
    this.section.set(null);
    this.forgetAnswers();
  }

  /** The terms are accepted for one method only. */
  protected forgetAnswers(): void {
    this.accepted.set(false);
  }

  /**
   * Replaces the order by its new state. Removes the points if they can't be used for it any more, and says why. `byMethod`:
   * if its total is another one, the chosen method is the reason.
   */
  takeOver(order: Order, byMethod = false): void {
    if (this.chosen() && this.costsOther(order)) this.changedTotal.set(byMethod ? 'by the method' : 'otherwise');
    this.order.set(order);
    void this.cart.keep(order, this.storeId);
    const { problem } = this.points();
    if (!problem) return;
    this.wishes().points.set('');
    void this.alerts.accept('', problem);
  }

  /** Removes a promotion code that the chosen method doesn't accept. */
  async removeCode(code: string): Promise<void> {
    const order = await this.servers.ask(async () => {
      const removal = this.api.removePromotionCode(code, this.storeId).pipe(
        map(() => null),
        catchError((reason: unknown) => of(reason)),
      );
      const failure = await firstValueFrom(removal);
      const now = await firstValueFrom(this.api.getCart(true, this.storeId));
      // Perhaps the code was removed, and only the answer was lost.
      if (failure && now.promotionCode?.some((each) => each.code === code)) throw failure;
      return now;
    });
    if (order) this.takeOver(order);
  }

  /** Tells the customer that the chosen method doesn't work at the moment. */
  sayUnavailable(): void {
    const words = ['ha-ocurrido-algo-inesperado', 'favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago'];
    const [title, text] = words.map((key) => this.translate.instant(key));
    void this.alerts.accept(title, text);
  }

  /** The parameters of the summary, or null if the method's form can't go on. */
  async summary(): Promise<ResumenNavParams | null> {
    const method = this.chosen()!;
    const section = this.section();
    const data = section?.data ? await section.data() : {};
    if (!data) return null;
    return {
      cartItem: this.order(),
      paymentMethod: method.paymentMethodName,
      usablePaymentInformation: method,
      clubkzPuntos: this.points(),
      ...data,
    };
  }

  protected findProblems(): MethodProblem[] {
    const choice = { paymentMethod: this.chosen()?.paymentMethodName ?? '', clubkzPuntos: this.points() };
    const problems = methodProblems(this.order(), choice, this.settings(), this.translate);
    if (this.leavesNothing()) problems.push({ text: LEAVE_SOMETHING });
    const plans = this.section()?.plans?.();
    if (plans && this.lacksPlan()) {
      const label = plans.find(({ value }) => value === this.wishedPlan())?.label;
      const text = label
        ? `${label}: ya no se ofrece con este total. Elige otra opción.`
        : 'No pudimos cargar los meses que elegiste. Abre otra forma de pago y vuelve a esta para intentarlo otra vez.';
      problems.push({ text });
    }
    return problems;
  }

  protected pointsId(): string {
    return this.ways.idOf('clubkzpuntos');
  }

  protected methodsWithoutPoints(): string[] {
    return this.programmes.barredMethods(this.settings());
  }

  /** The method names in a store setting. */
  protected methodsIn(setting: string): string[] {
    return (this.settings()?.[setting] ?? '').split(',').map((name) => name.trim());
  }

  /** A text about the chosen method, if that is one of these. */
  protected textIfChosen(methods: string[], key: string): string {
    const { paymentMethodName, paymentMethodAlias = '' } = this.chosen() ?? {};
    if (!paymentMethodName || !methods.includes(paymentMethodName)) return '';
    return this.translate.fill(this.translate.instant(key), { metodoPago: paymentMethodAlias });
  }
}

const discountsOf = ({ adjustment = [] }: Order) => adjustment.map(({ description }) => description);
