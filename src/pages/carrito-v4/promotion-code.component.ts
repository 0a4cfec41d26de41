import { Component, computed, inject, signal } from '@angular/core';
import type { UnreadCart } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { FeatureFlags } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { PLYR_COUPON_PATTERN } from '@services/foundation/validation';
import { OrderWishes } from '@services/payments/order-wishes';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { map, tap } from 'rxjs';
import { CartContent } from './cart-content';

/** These requests return no cart, so it has to be read. */
const unread = (): UnreadCart => ({ status: 0 });

/** The promotion codes of the cart. The user can type a code, choose one of their coupons, or remove a code. */
@Component({
  selector: 'promotion-code',
  imports: [IconComponent, TranslatePipe],
  template: `<form class="code" (submit)="apply(); $event.preventDefault()">
      <input
        name="codigo"
        autocapitalize="off"
        autocorrect="off"
        autocomplete="on"
        enterkeyhint="go"
        [placeholder]="'codigo-de-promocion' | translate"
        [attr.aria-label]="'codigo-de-promocion' | translate"
        [value]="code()"
        (input)="code.set(field.value)"
        #field
      />
      <button class="btn soft" [disabled]="!code()">{{ 'aplicar' | translate }}</button>
    </form>
    <p class="spoken" role="status">{{ accepted() }}</p>
    @for (applied of codes(); track applied.code) {
      <div class="applied">
        @if (takesOff(applied.code)) {
          <span><app-icon name="check" /> {{ applied.code }}</span>
        } @else {
          <span>{{ applied.code }} <small>No descuenta nada por ahora</small></span>
        }
        <button class="act del" [attr.aria-label]="'Eliminar ' + applied.code" (click)="remove(applied.code)">
          {{ 'eliminar' | translate }}
        </button>
      </div>
    }
    @if (hasWallet()) {
      <button class="link" (click)="choose()">
        {{ 'seleccionar-de-mis-cupones' | translate }} <app-icon name="next" small />
      </button>
    }`,
  host: { class: 'card' },
  styleUrl: './promotion-code.component.css',
})
export class PromotionCodeComponent {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly content = inject(CartContent);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly wishes = inject(OrderWishes);

  private get wished() {
    return this.wishes.for(this.content.order()?.orderId ?? '');
  }
  protected get code() {
    return this.wished.code;
  }
  private readonly applied = signal('');
  protected readonly codes = computed(() => this.content.order()?.promotionCode ?? []);
  /** Read aloud after a code was applied. On the screen, the code appears in the list. */
  protected readonly accepted = computed(() => {
    const code = this.applied();
    if (!this.codes().some((each) => each.code === code)) return '';
    return this.takesOff(code) ? `Aplicamos el código ${code}` : `${code}: no descuenta nada por ahora`;
  });
  protected readonly hasWallet = computed(() => FeatureFlags.cupones && this.globalVars.logged);

  /** A code may need a higher total first. Discounts that don't name their code may come from this one. */
  protected takesOff(code: string): boolean {
    const discounts = this.content.order()?.adjustment ?? [];
    return discounts.some(({ displayLevel, code: by = code }) => displayLevel !== 'OrderItem' && by === code);
  }

  /** The servers may refuse a code for one total, and take it for another. */
  private attempt(code: string): string {
    return `${code} ${this.content.order()?.grandTotal}`;
  }

  /** Applies the code. If that isn't possible, the customer reads why. */
  protected async apply(promoCode = this.code().trim()): Promise<boolean> {
    const isExclusive = (code: string) => PLYR_COUPON_PATTERN.test(code);
    const inTheWay = isExclusive(promoCode) && this.codes().find(({ code }) => isExclusive(code) && code !== promoCode);
    if (inTheWay) {
      this.wished.refused = this.attempt(promoCode);
      const words = ['titulo', 'descripcion'].map((part) => `solo-se-permite-un-cupon-plyr-${part}`);
      const [title, message] = words.map((key) => this.translate.instant(key));
      await this.alerts.accept(title, `Ya tienes ${inTheWay.code}. ${message}`);
      return false;
    }
    const request = this.api.applyPromotioncode({ promoCode }).pipe(
      tap({
        error: (failure) => {
          const isAnswered = failure?.status > 0 || (typeof failure === 'string' && this.globalVars.isConnectNetwork);
          if (isAnswered) this.wished.refused = this.attempt(promoCode);
        },
      }),
      map(unread),
    );
    if (!(await this.content.change(request))) return false;
    if (this.code().trim() === promoCode) this.code.set('');
    this.applied.set(promoCode);
    return true;
  }

  /**
   * Applies a code that was typed, but not applied yet. Returns whether the customer can go on to pay: if it is refused or
   * takes nothing off, they first read so.
   */
  async applyTyped(): Promise<boolean> {
    const typed = this.code().trim();
    if (!typed || this.attempt(typed) === this.wished.refused) return true;
    return (await this.apply(typed)) && this.takesOff(typed);
  }

  protected async remove(code: string): Promise<void> {
    const question = 'se-va-eliminar-el-codigo-de-promocion-del-carrito-de-compras-desea-continuar';
    if ((await this.alerts.cancelOk('', this.translate.instant(question))) !== SIMPLE_ALERT_OK) return;
    if (await this.content.change(this.api.removePromotionCode(code).pipe(map(unread)))) this.wished.refused = '';
  }

  protected async choose(): Promise<void> {
    const { data } = await this.navigation.openModal('PromotionCodesPage', { isModal: true });
    if (data?.promoCode) await this.apply(data.promoCode);
  }
}
