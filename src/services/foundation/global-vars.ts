import { Injectable } from '@angular/core';
import type { Person } from '@services/api/records/person';
import type { Position, StoreId } from '@services/api/records/store';

/** What the whole app knows: the session, the chain, the connection. */
@Injectable({ providedIn: 'root' })
export class GlobalVarsProvider {
  storeId?: StoreId;
  logged = false;
  /** The signed-in customer; for a guest only his `userId`. */
  person?: Person | null;
  errorGenerico = '';
  versionApp = '';
  firstLaunch?: Date;
  isConnectNetwork = false;
  connectedMqtt = false;
  habilitarCache = true;
  currentCoords: Position | null = null;
}
