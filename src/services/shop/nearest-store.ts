import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { Permissions } from '@platform/permissions';
import type { PermissionStatus } from '@platform/phone';
import type { PhysicalStore } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { CopyClipboardDebugProvider } from '@services/foundation/clipboard-debug';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import {
  BehaviorSubject,
  defer,
  finalize,
  first,
  map,
  type Observable,
  switchMap,
  tap,
  throwError,
  timeout,
} from 'rxjs';

/** The error if the user doesn't allow access to the location. */
export const LOCATION_REFUSED = 'location refused';

const isGranted = (status: PermissionStatus) => status === 'GRANTED' || status === 'GRANTED_WHEN_IN_USE';

/** Returns the store's name as customers know it. */
export const storeNameOf = (store?: PhysicalStore) => store?.Description?.[0]?.displayStoreName ?? '';

/** Finds out whether the user is in a store of the current chain. */
@Injectable({ providedIn: 'root' })
export class NearestStore {
  private readonly api = inject(ApiResourcesProvider);
  private readonly clipboard = inject(CopyClipboardDebugProvider);
  private readonly config = inject(AppConfigProvider);
  private readonly device = inject(Device);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly permissions = inject(Permissions);
  private readonly translate = inject(TranslateProvider);
  private readonly searching = new BehaviorSubject(false);

  async isAllowed(): Promise<boolean> {
    return isGranted(await this.permissions.location());
  }

  /** Emits the store that the user is in. If it is just being looked for, waits for the result. */
  known(): Observable<PhysicalStore | undefined> {
    return this.searching.pipe(
      first((searching) => !searching),
      map(() => this.globalVars.physicalStore),
    );
  }

  /**
   * Emits the store that the user is in, and also stores it in `GlobalVarsProvider`. Emits undefined if the nearest
   * store is too far away.
   */
  find(): Observable<PhysicalStore | undefined> {
    return defer(() => {
      this.searching.next(true);
      return this.permissions.requestLocation(this.mode());
    }).pipe(
      switchMap((status) => {
        if (!isGranted(status)) return throwError(() => LOCATION_REFUSED);
        // Some phones never report that they can't find their position.
        return this.api.findNearestStore().pipe(timeout(this.config.env.time.outRequest));
      }),
      map(({ PhysicalStore: stores }) => {
        const { debug } = this.config.env.miscellaneous;
        if (debug) this.clipboard.copy({ modoTiendaCoords: this.globalVars.currentCoords });
        return stores?.slice(0, 1).find((store) => this.isWithin(store));
      }),
      tap({
        next: (store) => (this.globalVars.physicalStore = store),
        error: () => (this.globalVars.physicalStore = undefined),
      }),
      finalize(() => this.searching.next(false)),
    );
  }

  /** On iOS 11 and 12, the app can't ask for more access later. */
  private mode(): 'always' | 'when_in_use' {
    return this.device.isIos && /^1[12]\b/.test(this.device.osVersion) ? 'always' : 'when_in_use';
  }

  private isWithin({ distance }: PhysicalStore): boolean {
    const metres = Number.parseFloat(distance ?? '') * 1000;
    return metres <= (this.translate.number('distancia-tiendas-modo-tienda-metros') ?? -1);
  }
}
