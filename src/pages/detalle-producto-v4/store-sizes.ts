import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ProductAvailability } from '@services/api/records/store';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { defaultIfEmpty, filter, map, take, takeUntil, timer } from 'rxjs';
import { ProductDetail } from './product-detail';

const POLL_MS = 200;

/**
 * Knows which sizes are available in the store where the user scanned a shelf label. `ShelfScanner` sends the request;
 * this class only waits for the response.
 */
@Injectable()
export class StoreSizes {
  private readonly detail = inject(ProductDetail);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly lifetime = inject(DestroyRef);
  private readonly limit = inject(AppConfigProvider).env.time.outRequest;

  /** The store in which the user scanned the label. They may have gone to another one since. */
  readonly physicalStore = signal(this.globalVars.physicalStore);
  /** Undefined while the request is running, and null when there is no data. */
  readonly availability = signal<ProductAvailability | null | undefined>(undefined);
  readonly sizes = computed(() => {
    const here = this.availability()?.partNumbers ?? [];
    return this.detail
      .sizes()
      .map((size) => ({ value: size.value, sequence: Number(size.sequence), here: here.includes(size.partNumber) }))
      .sort((one, other) => one.sequence - other.sequence || 0);
  });

  /**
   * Waits until the scanner has put the response into the local storage. The key contains the product that the label
   * named.
   */
  watch(label: string): void {
    const key = `findproductAvailabilityByPartNumber-${label}`;
    timer(0, POLL_MS)
      .pipe(
        map(() => localStorage.getItem(key)),
        filter((text) => text !== null),
        take(1),
        takeUntil(timer(this.limit)),
        defaultIfEmpty('null'),
        takeUntilDestroyed(this.lifetime),
      )
      .subscribe((text) => {
        localStorage.removeItem(key);
        this.physicalStore.set(this.globalVars.physicalStore);
        this.availability.set(JSON.parse(text));
      });
  }

  /** Returns the other stores that have this size, nearest first. */
  storesWith(partNumber: string) {
    const missing = this.availability()?.productsNotAvailable ?? [];
    return missing.find((sku) => sku.partNumber === partNumber)?.physicalStores ?? [];
  }
}
