import { computed, DestroyRef, inject, signal } from '@angular/core';
import { type Observable, type Subscription } from 'rxjs';

export interface ListPage<T> {
  items: T[];
  /** No page follows this one. */
  last: boolean;
}

/**
 * A long list that is loaded page by page. Create it as a field of the page's class and pass it to `<list-end>` below
 * the rows. Call `restart` to load the first page, and again when the query changes.
 *
 *     readonly orders = new PagedList((page) => this.api.orders(page).pipe(map((items) => ({ items, last: !items.length }))));
 */
export class PagedList<T> {
  private readonly pages = signal<readonly T[][]>([]);
  readonly items = computed(() => this.pages().flat());
  readonly state = signal<'loading' | 'more' | 'end' | 'failed'>('loading');

  private requests: Subscription[] = [];
  /** The number of the page that was requested last. */
  private latest = 0;

  /** `load` gets the number of the page, starting at 1. It may emit twice: a cached page, then a fresh one. */
  constructor(private readonly load: (page: number) => Observable<ListPage<T>>) {
    inject(DestroyRef).onDestroy(() => this.cancel());
  }

  /**
   * Cancels running requests and loads the list from the start. With `keep`, the old rows stay until the new first page
   * has loaded.
   */
  restart({ keep = false } = {}): Promise<void> {
    this.cancel();
    if (!keep) this.pages.set([]);
    return this.request(1);
  }

  /** Loads the next page, or the failed one again. */
  async next(): Promise<void> {
    if (this.state() === 'failed') await this.request(this.latest);
    else if (this.state() === 'more') await this.request(this.pages().length + 1);
  }

  /** Changes the loaded rows, for example to remove one. */
  update(change: (items: T[]) => T[]): void {
    this.pages.update((pages) => pages.map(change));
  }

  /** Resolves when the page has loaded for the first time, or has failed. */
  private request(number: number): Promise<void> {
    this.latest = number;
    this.state.set('loading');
    return new Promise((done) => {
      let loaded = false;
      const request = this.load(number).subscribe({
        next: ({ items, last }) => {
          const before = this.pages().slice(0, number - 1);
          this.pages.set([...before, items, ...(loaded ? this.pages().slice(number) : [])]);
          if (number === this.pages().length) this.state.set(last ? 'end' : 'more');
          loaded = true;
          done();
        },
        error: () => {
          if (!loaded) this.state.set('failed');
          done();
        },
        complete: () => {
          if (!loaded) this.state.set('failed');
          done();
        },
      });
      request.add(done);
      this.requests.push(request);
    });
  }

  private cancel(): void {
    for (const request of this.requests) request.unsubscribe();
    this.requests = [];
  }
}
