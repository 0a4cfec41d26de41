import { inject, Injectable } from '@angular/core';
import { MarketingCloud } from '@platform/marketing-cloud';
import { Device } from '@platform/device';
import { Permissions } from '@platform/permissions';
import { LogProvider } from '@services/foundation/log';
import { defer, EMPTY, mergeMap, type Observable, of } from 'rxjs';

/** Lets the marketing cloud track the user's location, if the user has given the necessary permissions. */
@Injectable({ providedIn: 'root' })
export class SalesforceMcProvider {
  private readonly cloud = inject(MarketingCloud);
  private readonly device = inject(Device);
  private readonly permissions = inject(Permissions);
  private readonly log = inject(LogProvider);

  /** Returns whether tracking has started, or no value if it is already running or a permission is missing. */
  startWatchingLocation(): Observable<boolean> {
    return defer(() => this.start()).pipe(mergeMap((started) => (started === null ? EMPTY : of(started))));
  }

  private async start(): Promise<boolean | null> {
    this.note('Iniciando geofence con SalesforceMcProvider');
    if (await this.cloud.isWatchingLocation()) {
      this.note('No se inició geofence ya que ya está iniciado');
      return null;
    }
    if (!(await this.mayWatch())) {
      this.note('No se obtuvieron los permisos de ubicación necesarios para geofence');
      return null;
    }
    if ((await this.permissions.notifications()) !== 'GRANTED') {
      this.note('No se obtuvieron los permisos de notificación necesarios para geofence');
      return null;
    }
    const started = await this.cloud.startWatchingLocation();
    if (started) this.note('Se ha iniciado correctamente geofence con SalesforceMcProvider');
    return started;
  }

  /** Up to Android 9, the permission to use the location while the app is open is valid in the background too. */
  private async mayWatch(): Promise<boolean> {
    const status = await this.permissions.location();
    const inUseIsEnough = this.device.isAndroid && parseInt(this.device.osVersion) <= 9;
    return status === 'GRANTED' || (inUseIsEnough && status === 'GRANTED_WHEN_IN_USE');
  }

  private note(text: string): void {
    this.log.info('SalesforceMcProvider', text);
  }
}
