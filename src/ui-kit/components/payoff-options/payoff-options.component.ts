import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { toCents } from '@services/foundation/values';
import { BlockCopyPasteDirective } from '../../directives/block-copy-paste.directive';
import { TwoDigitDecimalNumberDirective } from '../../directives/two-digit-decimal-number.directive';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

export interface PayoffOption {
  tipo: 'minimo' | 'total' | 'opcional';
  /** A dictionary key. */
  label: string;
  /** In pesos; not set when the customer types the amount. */
  cantidad?: number;
}
/** The chosen option, with its amount in pesos. */
export type Payoff = Required<Omit<PayoffOption, 'label'>>;

/** Lets the customer choose how much of the store card to pay off. Emits null while there is no valid amount. */
@Component({
  selector: 'payoff-options',
  imports: [BlockCopyPasteDirective, MoneyFormatPipe, TranslatePipe, TwoDigitDecimalNumberDirective],
  template: `@for (option of options(); track option.tipo) {
      <label class="check">
        <input type="checkbox" [checked]="chosen() === option.tipo" (change)="ionChangePlazo(option)" />
        {{ option.label | translate }}
        @if (option.cantidad !== undefined) {
          <b>{{ option.cantidad | moneyFormat }}</b>
        }
      </label>
    }
    <label class="field amount">
      <input
        inputmode="decimal"
        autocomplete="off"
        app-two-digit-decimal-number
        block-copy-paste
        [placeholder]="'ingresa-el-monto' | translate"
        [attr.aria-label]="'ingresa-el-monto' | translate"
        [disabled]="chosen() !== 'opcional'"
        [value]="typed()"
        (input)="type(field.value)"
        #field
      />
      @if (most() !== null) {
        <small>Hasta {{ most() | moneyFormat }}</small>
      }
    </label>`,
  host: { class: 'card choice' },
  styles: `
    :host {
      display: block;
    }
  `,
})
export class PayoffOptionsComponent {
  readonly options = input.required<PayoffOption[]>();
  /** The highest amount that can be typed, in pesos; null when there is no limit. */
  readonly most = input<number | null>(null);
  readonly payoff = output<Payoff | null>();

  protected readonly chosen = linkedSignal<PayoffOption[], PayoffOption['tipo'] | null>({
    source: this.options,
    computation: () => null,
  });
  protected readonly typed = linkedSignal({ source: this.options, computation: () => '' });

  private readonly amount = computed(() => {
    const fixed = this.options().find(({ tipo }) => tipo === this.chosen())?.cantidad;
    const cents = toCents(fixed ?? this.typed());
    const most = fixed === undefined ? this.most() : null;
    return cents > 0 && (most === null || cents <= toCents(most)) ? cents / 100 : null;
  });

  /** A tap on the chosen option clears it. */
  protected ionChangePlazo({ tipo }: PayoffOption): void {
    this.chosen.update((chosen) => (chosen === tipo ? null : tipo));
    if (tipo !== 'opcional') this.typed.set('');
    this.emitPayoff();
  }
  protected type(amount: string): void {
    this.typed.set(amount);
    this.emitPayoff();
  }
  private emitPayoff(): void {
    const [tipo, cantidad] = [this.chosen(), this.amount()];
    this.payoff.emit(tipo && cantidad !== null ? { tipo, cantidad } : null);
  }
}
