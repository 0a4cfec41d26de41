import { inject, Injectable } from '@angular/core';
import type { PhysicalStore, ProductAvailability } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { EventActionScanProductQRUseCase } from '@services/foundation/gtm';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { LogProvider } from '@services/foundation/log';
import type { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { type Observable, of, switchMap } from 'rxjs';
import { CodeScanner } from './code-scanner';
import { NearestStore } from './nearest-store';
import { Servers } from './servers';
import { readShelfCode, type ScannedProductRef } from './shelf-code';

/** Scans the label on a shelf and opens the product's page, with the sizes that are available in the store. */
@Injectable({ providedIn: 'root' })
export class ShelfScanner {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly camera = inject(CodeScanner);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly log = inject(LogProvider);
  private readonly nearestStore = inject(NearestStore);
  private readonly scanEvent = inject(EventActionScanProductQRUseCase);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);

  /** Returns the product on the label, or null if the user has closed the scanner. For `insist` see `CodeScanner`. */
  async scan(insist = true): Promise<ScannedProductRef | null> {
    const scanned = await this.camera.read(readShelfCode, insist);
    if (!scanned) return null;
    this.haptics.impact();
    this.askForSizes(scanned);
    return scanned;
  }

  /** Opens the product's page. If only the name is known, looks up the part number first. */
  async open({ partNumber, productName }: ScannedProductRef, stack: PageStack): Promise<void> {
    const page = 'DetalleProductoV4Page';
    if (partNumber) return void (await stack.push(page, { partNumber, modoTienda: true }, { animate: false }));
    const found = await this.servers.ask(() => this.api.findProductPartNumberByName(productName!));
    if (found === undefined) return;
    if (!found) {
      return void this.alerts.accept(
        this.translate.instant('producto-no-encontrado-modo-tienda'),
        this.translate.instant('lo-sentimos-no-encontramos-este-producto-modo-tienda'),
      );
    }
    this.scanEvent.log({ item_id: found });
    await stack.push(page, { partNumber: found, productName, modoTienda: true }, { animate: false });
  }

  /**
   * Requests the sizes in the store and writes the response to the local storage, where the product's page reads it.
   * Null means that the sizes can't be loaded.
   */
  private askForSizes({ partNumber, productName }: ScannedProductRef): void {
    const product = (partNumber ?? productName)!;
    const key = `findproductAvailabilityByPartNumber-${product}`;
    localStorage.removeItem(key);
    const keep = (answer: ProductAvailability | null) => localStorage.setItem(key, JSON.stringify(answer));
    this.nearestStore
      .known()
      .pipe(switchMap((store) => (store ? this.sizesIn(store, product, partNumber ? 'SKU' : 'URL') : of(null))))
      .subscribe({
        next: keep,
        error: (failure) => {
          this.log.warn('ShelfScanner', 'availability', failure);
          keep(null);
        },
      });
  }

  private sizesIn(store: PhysicalStore, product: string, type: string): Observable<ProductAvailability> {
    const { latitude = '', longitude = '' } = this.globalVars.currentCoords?.coords ?? {};
    const { storeName, city = '', stateOrProvinceName = '' } = store;
    return this.api.findproductAvailabilityByPartNumber(
      product,
      storeName,
      city,
      stateOrProvinceName,
      latitude,
      longitude,
      type,
    );
  }
}
