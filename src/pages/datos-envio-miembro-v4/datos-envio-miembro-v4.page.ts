import { Component, computed, DestroyRef, inject, input, type OnInit, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { _API_CANT_RESOLVE_FFMCENTER as CANT_DELIVER } from '@services/api/commerce/shipping';
import type { PersonContact } from '@services/api/records/address';
import type { Order } from '@services/api/records/cart';
import type { UserIdentity } from '@services/api/records/person';
import { getErrorKeyCommerce } from '@services/api/errors';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { OrderWishes } from '@services/payments/order-wishes';
import { isForBilling, nameOf } from '@services/shop/address';
import { AddressBook } from '@services/shop/address-book';
import { addressForm, contactOf, isDeliverable } from '@services/shop/address-form';
import { Failures } from '@services/shop/failures';
import { OpenCartProvider } from '@services/shop/open-cart';
import { keepToOwnOrder } from '@services/shop/own-order';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { WebAppRegistration } from '@services/shop/web-app-registration';
import { AddressFieldsComponent } from '@ui-kit/components/address-fields/address-fields.component';
import { CartSummaryAccordionComponent } from '@ui-kit/components/cart-summary-accordion/cart-summary-accordion.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ProgresoCompraComponent } from '@ui-kit/components/progreso-compra/progreso-compra.component';
import { ButtonSelectorDirective } from '@ui-kit/directives/button-selector.directive';
import { PersonFormatPipe } from '@ui-kit/pipes/person-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';

declare module '@services/foundation/navigation' {
  interface PageParams {
    /** `goOn`: what follows once the order has its address, instead of the payment page. */
    DatosEnvioMiembroV4Page: { goOn?: (order: Order) => Promise<unknown> };
  }
}

/** Asks where to deliver the order: to a saved address or to a new one. */
@Component({
  selector: 'page-datos-envio-miembro-v4',
  imports: [
    IonContent,
    AddressFieldsComponent,
    ButtonSelectorDirective,
    CartSummaryAccordionComponent,
    IconComponent,
    LoadStateComponent,
    PageHeaderComponent,
    PersonFormatPipe,
    ProgresoCompraComponent,
    TranslatePipe,
  ],
  templateUrl: './datos-envio-miembro-v4.page.html',
})
export class DatosEnvioMiembroV4Page implements OnInit {
  readonly params = input<{ goOn?: (order: Order) => Promise<unknown> }>({});

  private readonly addresses = inject(AddressBook);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly keepTo = keepToOwnOrder();
  private readonly lifetime = inject(DestroyRef);
  private readonly navigation = inject(NavigationProvider);
  private readonly page = thisPage();
  private readonly registration = inject(WebAppRegistration);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  private readonly wishes = inject(OrderWishes);

  /** The chain of the order. The app may have switched to the other chain when a response arrives. */
  private readonly storeId = this.globalVars.storeId;
  protected readonly order = signal<Order | null>(null);
  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  /** Only addresses with a name, because the name identifies them in the list. */
  protected readonly saved = computed(() => (this.globalVars.direcciones ?? []).filter(({ nickName }) => nickName));
  private readonly wished = computed(() => this.wishes.for(this.order()?.orderId ?? '').address);
  /** What the customer has chosen for this order, or else the order's address, or else the first for deliveries. */
  private readonly own = computed(() => {
    const chosen = this.saved().find(({ nickName }) => nickName === this.wished()());
    const ids = (this.order()?.orderItem ?? []).flatMap(({ addressId }) => addressId ?? []);
    const ofOrder = this.saved().find(({ addressId }) => addressId && ids.includes(addressId));
    return chosen ?? ofOrder ?? this.saved().find((address) => !isForBilling(address));
  });
  protected readonly chosen = computed(() => this.own() ?? this.saved().at(0) ?? null);
  protected readonly writesNew = signal(false);
  /** Unique, because the page can be open twice, and one radio button turns off all others of its name. */
  protected readonly radioName = crypto.randomUUID();
  protected readonly choices = computed(() => ({
    title: this.translate.instant('direcciones-guardadas'),
    items: this.saved().map((address) => ({ text: this.labelOf(address), value: address.nickName })),
    selectedValue: this.chosen()?.nickName,
  }));

  protected readonly form = addressForm();
  protected readonly status = toSignal(this.form.statusChanges, { initialValue: this.form.status });
  private goingOn?: Promise<void>;

  ngOnInit(): void {
    this.navigation.prepare('FormaPagoV4_1Page');
    this.addresses.keepTyped(this.form, this.lifetime);
    void this.load();
  }
  ionViewWillEnter(): void {
    // The total may have changed with a method that was looked at on the payment page.
    if (this.keepTo(this.order())) this.order.update((before) => before && (this.cart.order() ?? before));
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    try {
      const [order] = await Promise.all([this.cart.read(this.storeId), this.addresses.load()]);
      if (!order) return void this.page.back();
      this.order.set(order);
      // No parcel goes to an address that is only for billing, unless the customer chooses it.
      this.writesNew.set(!this.own());
      this.state.set('shown');
    } catch (failure) {
      this.state.set('failed');
      if (await this.sessionEnd.handle(failure)) return;
      void this.failures.alert(failure);
    }
  }

  protected labelOf(address: PersonContact): string {
    const name = nameOf(address);
    return isForBilling(address) ? `${name} (${this.translate.instant('direccion-facturacion').toLowerCase()})` : name;
  }

  protected choose(nickName: unknown): void {
    if (nickName) this.wished().set(String(nickName));
  }

  protected async editarDireccion(): Promise<void> {
    const contacto = this.chosen();
    const { data } = await this.navigation.openModal('DatosEnvioV4Page', { contacto });
    // The servers may have given the address a new id, but not a new name.
    if (data?.close === false) this.choose(contacto?.nickName);
  }

  protected async enviarDireccion(): Promise<void> {
    const contact = contactOf(this.form);
    if (!(await this.addresses.save(() => contact))) return;
    this.choose(contact.nickName);
    this.writesNew.set(false);
    this.form.reset({ country: this.form.controls.country.value });
  }

  /** Until the next page is open, another tap does nothing. */
  protected siguientePaso(): Promise<void> {
    return (this.goingOn ??= this.openNext().finally(() => (this.goingOn = undefined)));
  }
  private async openNext(): Promise<void> {
    const address = this.chosen();
    if (!address) return;
    const isComplete = isDeliverable(address);
    if (!isComplete || !address.addressId) {
      const again = 'Guarda esta dirección otra vez para poder usarla.';
      await this.alerts.accept('', isComplete ? again : this.translate.instant('campos-no-validos'));
      return this.editarDireccion();
    }
    const order = await this.servers.ask(() => {
      if (!this.globalVars.logged) void this.registerGuest().catch(() => undefined);
      return this.sendTo(address.addressId!);
    });
    if (order === undefined) return void this.cart.updateCountItems(this.storeId);
    if (order === CANT_DELIVER) {
      void this.cart.updateCountItems(this.storeId); // so that the cart shows which product is missing
      await this.alerts.accept('', this.translate.instant(`error-msj-${CANT_DELIVER}`), 'regresar-al-carrito');
    }
    if (order === CANT_DELIVER || !order) return void this.page.back();
    this.order.set(order);
    await this.cart.keep(order, this.storeId);
    const { goOn } = this.params();
    if (goOn) await goOn(order);
    else await this.stack.push('FormaPagoV4_1Page', { cartItem: order });
  }

  /**
   * Sets the address for every line of the cart. Reads the cart first, because another device may have changed it.
   * Returns the order, `CANT_DELIVER`, or null if the cart is empty now.
   */
  private async sendTo(addressId: string): Promise<Order | typeof CANT_DELIVER | null> {
    const { storeId } = this;
    const cart = await this.cart.read(storeId);
    if (!cart) return null;
    const shipModeId = this.translate.instant(`shipModeId-${storeId}`);
    const orderItem = cart.orderItem!.map(({ orderItemId }) => ({ addressId, orderItemId, shipModeId }));
    return firstValueFrom(this.api.updateOrderShippingInfo({ orderItem }, storeId)).catch((failure) => {
      if (getErrorKeyCommerce(failure)?.includes(CANT_DELIVER)) return CANT_DELIVER;
      throw failure;
    });
  }

  /** Tells the web services that this guest is buying. */
  private async registerGuest(): Promise<void> {
    const identity = (await this.secureStorage.get('userIdentity')) as UserIdentity;
    const record = { login_historico: AppConstants.LOGIN_HISTORICO_NO, id_tipouser: AppConstants.TIPO_USER_NONE };
    await firstValueFrom(this.registration.registroWebApp({ ...identity, ...record }));
  }
}
