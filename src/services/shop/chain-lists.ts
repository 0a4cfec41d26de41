import { computed, signal } from '@angular/core';
import { type Chain, chains } from '@services/foundation/chains';

/** A list of which each chain has a part. One chain that can't be had hides nothing of the other. */
export abstract class ChainLists<T> {
  /** By store id; null when they could not be had. */
  private readonly found = signal<Record<string, T[] | null>>({});
  protected readonly loading = signal(true);
  /** Of loads that overlap the latest counts. */
  private latest?: symbol;

  /** What the chains have, the main chain's first. */
  protected readonly entries = computed(() =>
    chains.flatMap((chain) => (this.found()[chain.storeId] ?? []).map((entry) => ({ chain, entry }))),
  );
  /** The chains whose part is missing. */
  readonly missing = computed(() => chains.filter(({ storeId }) => this.found()[storeId] === null));

  protected abstract read(storeId: string): Promise<T[]>;

  /** Loads what isn't there yet, or everything anew. Answers the failures. */
  async load(anew = false): Promise<unknown[]> {
    const mine = (this.latest = Symbol());
    const before = anew ? {} : this.found();
    const failures: unknown[] = [];
    this.loading.set(true);
    const answers = chains.map(async ({ storeId }) => {
      const part = before[storeId] ?? (await this.read(storeId).catch((failure) => void failures.push(failure)));
      return [storeId, part ?? null] as const;
    });
    const found = Object.fromEntries(await Promise.all(answers));
    if (mine !== this.latest) return [];
    this.found.set(found);
    this.loading.set(false);
    return failures;
  }

  /** Takes an entry from the screen. */
  drop({ chain: { storeId }, entry }: { chain: Chain; entry: T }): void {
    this.found.update((found) => ({ ...found, [storeId]: found[storeId]?.filter((other) => other !== entry) ?? null }));
  }
}
