import { computed, DestroyRef, inject, signal } from '@angular/core';
import { type Observable, type Subscription } from 'rxjs';

export interface ListPage<T> {
  items: T[];
  /** Nothing comes after it. */
  last: boolean;
}

/**
 * A long list that comes page by page. Make it where the screen is made, give it to `<list-end>` below the rows, and
 * call `restart` whenever what is asked for changes.
 *
 *     readonly orders = new PagedList((page) => this.api.orders(page).pipe(map((items) => ({ items, last: !items.length }))));
 */
export class PagedList<T> {
  private readonly pages = signal<readonly T[][]>([]);
  readonly items = computed(() => this.pages().flat());
  readonly state = signal<'loading' | 'more' | 'end' | 'failed'>('loading');

  private requests: Subscription[] = [];

  /** `load` is given the number of the page, from 1 on. It may answer twice: a kept copy, then a fresh one. */
  constructor(private readonly load: (page: number) => Observable<ListPage<T>>) {
    inject(DestroyRef).onDestroy(() => this.drop());
  }

  /** Begins anew. What is on its way is dropped. With `keep`, the rows stay until the new first page has come. */
  restart({ keep = false } = {}): Promise<void> {
    this.drop();
    if (!keep) this.pages.set([]);
    return this.ask(1);
  }

  /** Asks for the next page, or again for the one that failed. */
  async next(): Promise<void> {
    if (this.state() === 'loading') return;
    if (this.state() !== 'end') await this.ask(this.pages().length + 1);
  }

  /** Changes the rows in place, as after one was removed. */
  update(change: (items: T[]) => T[]): void {
    this.pages.update((pages) => pages.map(change));
  }

  /** Done with the page's first answer or its failure. */
  private ask(number: number): Promise<void> {
    this.state.set('loading');
    return new Promise((done) => {
      let answered = false;
      const request = this.load(number).subscribe({
        next: ({ items, last }) => {
          const before = this.pages().slice(0, number - 1);
          this.pages.set([...before, items, ...(answered ? this.pages().slice(number) : [])]);
          if (number === this.pages().length) this.state.set(last ? 'end' : 'more');
          answered = true;
          done();
        },
        error: () => {
          if (!answered) this.state.set('failed');
          done();
        },
        complete: () => {
          if (!answered) this.state.set('failed');
          done();
        },
      });
      request.add(done);
      this.requests.push(request);
    });
  }

  private drop(): void {
    for (const request of this.requests) request.unsubscribe();
    this.requests = [];
  }
}
