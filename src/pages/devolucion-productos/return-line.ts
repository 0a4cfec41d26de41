import { computed, signal } from '@angular/core';
import type { OrderItem, ReturnLine } from '@services/api/records/cart';
import { piecesOf } from '@services/shop/order-sums';
import type { SelectorOptions } from '@ui-kit/directives/button-selector.directive';

export interface Choice {
  id: string;
  text: string;
  value: string;
}

/** Reads the choices from a store setting such as "id:text,id:text". The choice with the id 0 isn't offered. */
export function choicesOf(setting: string | undefined): Choice[] {
  const texts = new Map<number, string>();
  for (const entry of (setting ?? '').split(',')) {
    const [id, text] = entry.split(':');
    if (Number(id) && text) texts.set(Number(id), text);
  }
  return [...texts].sort(([one], [other]) => one - other).map(([id, text]) => ({ id: String(id), text, value: text }));
}

/** What the customer enters for one order line that can be returned. The servers take back one piece of it. */
export class LineToReturn {
  /** The piece, with its share of the line's sums. */
  readonly piece: OrderItem;
  readonly selected = signal(false);
  readonly reason = signal<Choice | null>(null);
  readonly type = signal<Choice | null>(null);
  readonly size = signal<string | null>(null);
  readonly comments = signal('');
  /** The sizes that the product can be exchanged for. Null until they are loaded. */
  readonly sizes = signal<string[] | null>(null);
  /** True when the missing fields are marked. */
  readonly checked = signal(false);

  readonly isExchange = computed(() => this.type()?.id === this.exchange);
  /** The fields that must still be filled in. */
  readonly missing = computed(() => ({
    reason: !this.reason(),
    type: !this.type(),
    size: this.isExchange() && !this.size(),
  }));
  readonly wrong = computed(() => this.selected() && this.checked() && Object.values(this.missing()).includes(true));

  readonly reasonOptions: SelectorOptions<Choice>;
  readonly typeOptions: SelectorOptions<Choice>;

  /** `exchange` is the id of the type of return that exchanges the product for another size. */
  constructor(
    readonly line: OrderItem,
    private readonly exchange: string | null,
    reasons: SelectorOptions<Choice>,
    types: SelectorOptions<Choice>,
  ) {
    this.piece = piecesOf(line, 1);
    this.reasonOptions = { ...reasons };
    this.typeOptions = { ...types };
  }

  toggle(): void {
    this.selected.update((selected) => !selected);
    if (this.selected()) return;
    this.clearType();
    this.reason.set(null);
    this.comments.set('');
    this.checked.set(false);
    this.reasonOptions.selectedValue = undefined;
  }
  clearType(): void {
    this.type.set(null);
    this.size.set(null);
    this.typeOptions.selectedValue = undefined;
  }

  /** Returns the data for the request. */
  toRequest(): ReturnLine {
    return {
      orderItemId: this.line.orderItemId,
      reason: this.reason()!.value,
      comments: this.comments(),
      tipoDevolucion: this.type()!.value,
      quantity: 1,
      size: this.isExchange() ? this.size()! : '0',
    };
  }
}
