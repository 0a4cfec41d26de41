import { computed, signal } from '@angular/core';
import { type Chain, chains } from '@services/foundation/chains';
import { Latest } from '@services/foundation/latest';

/**
 * A list with entries of each chain, such as the favourites. If one chain can't be loaded, the other is still shown.
 */
export abstract class ChainLists<T> {
  /** The entries by store id. Null if they could not be loaded. */
  private readonly found = signal<Record<string, T[] | null>>({});
  protected readonly loading = signal(true);
  private readonly latest = new Latest();

  /** All entries with their chain. Those of the main chain come first. */
  protected readonly entries = computed(() =>
    chains.flatMap((chain) => (this.found()[chain.storeId] ?? []).map((entry) => ({ chain, entry }))),
  );
  /** The chains whose entries could not be loaded. */
  readonly missing = computed(() => chains.filter(({ storeId }) => this.found()[storeId] === null));

  protected abstract read(storeId: string): Promise<T[]>;

  /** Loads the entries that are still missing or, with `reload`, all of them. Returns the failures. */
  async load(reload = false): Promise<unknown[]> {
    const counts = this.latest.ask();
    const before = reload ? {} : this.found();
    const failures: unknown[] = [];
    this.loading.set(true);
    const answers = chains.map(async ({ storeId }) => {
      const part = before[storeId] ?? (await this.read(storeId).catch((failure) => void failures.push(failure)));
      return [storeId, part ?? null] as const;
    });
    const found = Object.fromEntries(await Promise.all(answers));
    if (!counts()) return [];
    this.found.set(found);
    this.loading.set(false);
    return failures;
  }

  /** Removes an entry from the screen, but not from the server. */
  drop({ chain: { storeId }, entry }: { chain: Chain; entry: T }): void {
    this.found.update((found) => ({ ...found, [storeId]: found[storeId]?.filter((other) => other !== entry) ?? null }));
    if (this.loading()) void this.load(true); // what is on its way may still contain the entry
  }
}
