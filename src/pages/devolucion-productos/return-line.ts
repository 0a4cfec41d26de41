import { computed, signal } from '@angular/core';
import type { OrderItem, ReturnLine } from '@services/api/records/cart';
import type { SelectorOptions } from '@ui-kit/directives/button-selector.directive';

export interface Choice {
  id: string;
  text: string;
  value: string;
}

/** The choices that a store setting lists as "id:text,id:text". The one with the id 0 isn't offered. */
export function choicesOf(setting: string | undefined): Choice[] {
  const texts = new Map<number, string>();
  for (const entry of (setting ?? '').split(',')) {
    const [id, text] = entry.split(':');
    if (Number(id) && text) texts.set(Number(id), text);
  }
  return [...texts].sort(([one], [other]) => one - other).map(([id, text]) => ({ id: String(id), text, value: text }));
}

/** What the person says about one line of the order that can go back. */
export class LineToReturn {
  readonly selected = signal(false);
  readonly reason = signal<Choice | null>(null);
  readonly type = signal<Choice | null>(null);
  readonly size = signal<string | null>(null);
  readonly comments = signal('');
  /** The sizes that it can be exchanged for; unknown until the shop has been asked. */
  readonly sizes = signal<string[] | null>(null);
  /** What is missing is told. */
  readonly checked = signal(false);

  readonly isExchange = computed(() => this.type()?.id === this.exchange);
  /** The fields that still need something. */
  readonly missing = computed(() => ({
    reason: !this.reason(),
    type: !this.type(),
    size: this.isExchange() && !this.size(),
  }));
  readonly wrong = computed(() => this.selected() && this.checked() && Object.values(this.missing()).includes(true));

  readonly reasonOptions: SelectorOptions<Choice>;
  readonly typeOptions: SelectorOptions<Choice>;

  /** `exchange` is the id of the way to return that brings another size. */
  constructor(
    readonly line: OrderItem,
    private readonly exchange: string | null,
    reasons: SelectorOptions<Choice>,
    types: SelectorOptions<Choice>,
  ) {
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

  /** For the request: one piece of the line. */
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
