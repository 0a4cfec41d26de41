import { Component, computed, effect, inject, input, type OnInit, output, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ApiResourcesProvider } from '@services/api/resources';
import { CheckoutClubkzPuntosProvider } from '@services/foundation/checkout-clubkz-puntos';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber, toCents } from '@services/foundation/values';
import type { PointsSelection } from '@services/payments/records';
import { BlockCopyPasteDirective } from '../../directives/block-copy-paste.directive';
import { TwoDigitDecimalNumberDirective } from '../../directives/two-digit-decimal-number.directive';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { checkPoints, type PointsError } from './points-check';

interface CardBalance {
  CardID?: string;
  BalancePoints?: string | number | null;
}

/**
 * The club card at the checkout. It says that the purchase earns points and, with `showInput`, has a field to pay a
 * part of the order with points. Add it to the page only when the order and the customer have been loaded.
 */
@Component({
  selector: 'checkout-clubkz-puntos',
  imports: [BlockCopyPasteDirective, IconComponent, TranslatePipe, TwoDigitDecimalNumberDirective],
  templateUrl: './checkout-clubkz-puntos.component.html',
  styles: `
    section {
      margin-top: var(--s3);
    }
  `,
})
export class CheckoutClubkzPuntosComponent implements OnInit {
  readonly grandTotal = input<number | string | null | undefined>('0');
  /** Path of the card's balance in `globalVars.person`. */
  readonly keyBalance = input('clubkzBalanceCheckout.blueServiceResponse');
  readonly showInput = input(true);
  /** The payment method earns no points. */
  readonly noPermitidosAcumulacionCKZPStatus = input(false);
  /** The payment method can't be combined with points. */
  readonly noPermitidosCanjeCKZPStatus = input(false);
  readonly puntosFinal = output<PointsSelection>();

  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly resets = inject(CheckoutClubkzPuntosProvider).reset.pipe(takeUntilDestroyed());

  protected readonly showComponent = signal(false);
  /** Follows the customer's record, because the points can be used elsewhere in the meantime. */
  protected readonly card = computed<CardBalance>(() => {
    const keys = this.showComponent() ? this.keyBalance().split('.') : [];
    const record = keys.reduce<unknown>(
      (value, key) => (value as Record<string, unknown> | null | undefined)?.[key],
      this.globalVars.person,
    );
    return (keys.length && record) || {};
  });
  protected readonly puntos = signal('');
  protected readonly error = signal<PointsError | null>(null);
  protected readonly focused = signal(false);
  /** The part of the total that can't be paid with points, in pesos. */
  private readonly minimum = signal(0);

  /** The sentence that the card earns points, split around the last digits of the card. */
  protected readonly earns = computed(() => {
    const digits = this.card().CardID?.slice(-4);
    const [before, after] = this.translate.instant('con-esta-compra-acumularas-puntos').split('{terminacion}');
    const permitted = !this.noPermitidosAcumulacionCKZPStatus() && !this.noPermitidosCanjeCKZPStatus();
    return digits && permitted ? { before, digits, after } : null;
  });
  private readonly worth = computed(() => this.translate.number('equivalencia-puntos-dinero-clubkz-puntos'));
  private readonly balance = computed(() => Number(this.card().BalancePoints ?? 0));
  /** Points can only be used when their number and their value are known. */
  protected readonly redeems = computed(
    () => this.showInput() && !!this.card().CardID && this.worth() !== null && Number.isFinite(this.balance()),
  );
  protected readonly available = computed(() =>
    this.fill('tines-x-puntos-disponibles', { puntos: formatNumber(this.balance(), '0,0.00') }),
  );
  protected readonly limit = computed(() =>
    this.fill('el-total-de-puntos-debe-ser-menor-a-la-compra', { MinPermitAmount: formatNumber(this.minimum()) }),
  );
  protected readonly redeemed = computed(() => {
    const points = Number(this.puntos());
    if (!(points > 0) || this.error() || !this.translate.isActive('activo-checkout-clubkz-card-v2')) return '';
    const left = toCents(this.grandTotal()) - toCents(this.check().puntos);
    return this.fill('canjeaste-x-puntos-pagas-x-cantidad', {
      puntos: formatNumber(points, '0,0.00'),
      grandTotal: formatNumber(left / 100),
    });
  });
  private readonly check = computed(() =>
    checkPoints(Number(this.puntos()), {
      balance: this.balance(),
      worth: this.worth() ?? 0,
      total: this.globalVars.cartItem?.grandTotal,
      leave: this.minimum(),
    }),
  );

  constructor() {
    effect(() => {
      for (const value of [this.grandTotal, this.keyBalance, this.showInput, this.noPermitidosAcumulacionCKZPStatus]) {
        value();
      }
      if (this.noPermitidosCanjeCKZPStatus()) untracked(() => this.change(''));
    });
    effect(() => {
      this.balance();
      untracked(() => this.puntos() && this.change(this.puntos()));
    });
  }

  ngOnInit(): void {
    this.showComponent.set(this.takesPart());
    if (!this.showComponent()) return;
    this.resets.subscribe(() => this.change(''));
    this.api.onlineStore('MinPermitAmount_Default').subscribe({
      next: (amount) => this.minimum.set(Number(amount) || 0),
      error: () => undefined, // without a minimum, points can pay the whole order
    });
  }

  /** Whether the customer has linked a card of one of the club's programmes and that programme is switched on. */
  private takesPart(): boolean {
    const { clubkzPuntosCardForCheckout, person } = this.globalVars;
    const { enabled, linked } = clubkzPuntosCardForCheckout;
    const isOn = (programme: string) => this.translate.isActive(`activo-checkout-clubkz-${programme}`);
    return (
      (isOn('card') && Number(person?.clubkzBalance?.backendResponse?.escenario) === 1) ||
      (isOn('card-v2') && enabled?.rewards === true && linked?.rewards === true) ||
      (isOn('puntos') && enabled?.puntosKzVale === true && linked?.puntosKzVale === true)
    );
  }

  /** Sets the typed points, or clears them, and tells the page what they are worth. */
  protected change(text: string): void {
    this.puntos.set(text);
    const { puntos, error } = this.check();
    this.error.set(error);
    this.puntosFinal.emit({ puntos, valido: !error });
  }

  private fill(key: string, values: Record<string, string>): string {
    return this.translate.fill(this.translate.instant(key), values);
  }
}
