import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ProductAvailability } from '@services/api/records/store';
import { AppConfigProvider } from '@services/foundation/config';
import { defaultIfEmpty, filter, map, take, takeUntil, timer } from 'rxjs';
import { ProductDetail } from './product-detail';

const LOOK_AGAIN_MS = 200;

/** Which sizes the store has that the person stands in. Who scanned the label has asked for them. */
@Injectable()
export class StoreSizes {
  private readonly detail = inject(ProductDetail);
  private readonly lifetime = inject(DestroyRef);
  private readonly limit = inject(AppConfigProvider).env.time.outRequest;

  /** Undefined while the answer is on its way; null when there is none. */
  readonly availability = signal<ProductAvailability | null | undefined>(undefined);
  readonly sizes = computed(() => {
    const here = this.availability()?.partNumbers ?? [];
    return this.detail
      .sizes()
      .map((size) => ({ value: size.value, sequence: Number(size.sequence), here: here.includes(size.partNumber) }))
      .sort((one, other) => one.sequence - other.sequence || 0);
  });

  /** Takes the answer out of the local storage once it lies there. It is kept under what the label named. */
  watch(label: string): void {
    const key = `findproductAvailabilityByPartNumber-${label}`;
    timer(0, LOOK_AGAIN_MS)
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
        this.availability.set(JSON.parse(text));
      });
  }

  /** The other stores that have this size, nearest first. */
  storesWith(partNumber: string) {
    const missing = this.availability()?.productsNotAvailable ?? [];
    return missing.find((sku) => sku.partNumber === partNumber)?.physicalStores ?? [];
  }
}
