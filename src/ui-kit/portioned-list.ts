import { computed, type Signal, signal } from '@angular/core';

/** Enough rows to be taller than what `<list-end>` looks ahead. Otherwise it wouldn't notice that the end is near again. */
const PORTION = 20;

/**
 * A long list that is already loaded, but would take long to draw. Has only its first rows, and more when the user
 * scrolls near their end. Pass it to `<list-end>` below the rows.
 *
 *     readonly stores = new PortionedList(this.allStores);
 */
export class PortionedList<T> {
  private readonly count = signal(PORTION);
  readonly items = computed(() => this.all()?.slice(0, this.count()) ?? []);
  readonly state = computed(() => {
    const all = this.all();
    if (!all) return 'loading';
    return all.length > this.count() ? 'more' : 'end';
  });

  /** `all` is null while the list is loading. When it changes, as many rows as before are shown. */
  constructor(private readonly all: Signal<readonly T[] | null>) {}

  next(): void {
    this.count.update((count) => count + PORTION);
  }
}
