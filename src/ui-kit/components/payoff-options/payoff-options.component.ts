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
  /** Pesos; left out where the person types the amount. */
  cantidad?: number;
}
/** The way that was chosen, with its amount in pesos. */
export type Payoff = Required<Omit<PayoffOption, 'label'>>;

/** How much of the store card is paid off. Answers nothing as long as no amount can be paid. */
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
  /** The most that can be typed, in pesos; null where there is no limit. */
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

  /** A tap on what is chosen takes it back. */
  protected ionChangePlazo({ tipo }: PayoffOption): void {
    this.chosen.update((chosen) => (chosen === tipo ? null : tipo));
    if (tipo !== 'opcional') this.typed.set('');
    this.tell();
  }
  protected type(amount: string): void {
    this.typed.set(amount);
    this.tell();
  }
  private tell(): void {
    const [tipo, cantidad] = [this.chosen(), this.amount()];
    this.payoff.emit(tipo && cantidad !== null ? { tipo, cantidad } : null);
  }
}
