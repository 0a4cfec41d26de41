import { Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { type PermissionStatus, phone } from './phone';

@Injectable({ providedIn: 'root' })
export class Permissions {
  readonly changes = toObservable(phone.permissions);
  /** What the user last allowed when asked. */
  private readonly allowed: { location?: PermissionStatus; camera?: PermissionStatus } = {};

  async location(): Promise<PermissionStatus> {
    return phone.permissions().location;
  }
  async requestLocation(mode: 'when_in_use' | 'always'): Promise<PermissionStatus> {
    phone.note('permissions', 'requestLocation', mode);
    return this.ask('location', mode === 'always' ? 'GRANTED' : 'GRANTED_WHEN_IN_USE');
  }
  async camera(): Promise<PermissionStatus> {
    return phone.permissions().camera;
  }
  async requestCamera(): Promise<PermissionStatus> {
    phone.note('permissions', 'requestCamera');
    return this.ask('camera', 'GRANTED');
  }
  /** Asks the user first if that hasn't been done yet. */
  async mayUseCamera(): Promise<boolean> {
    const status = await this.camera();
    return (status === 'NOT_REQUESTED' ? await this.requestCamera() : status) === 'GRANTED';
  }
  async notifications(): Promise<PermissionStatus> {
    return phone.permissions().notifications;
  }
  openSettings(page: 'app' | 'location'): void {
    phone.note('permissions', 'openSettings', page);
  }

  /**
   * The pretend phone answers for the user: always yes, also when the app later asks for more. A status that was set
   * with `device.setPermission` stays.
   */
  private ask(name: 'location' | 'camera', granted: PermissionStatus): PermissionStatus {
    const status = phone.permissions()[name];
    if (status === 'GRANTED' || (status !== 'NOT_REQUESTED' && status !== this.allowed[name])) return status;
    phone.permissions.update((all) => ({ ...all, [name]: granted }));
    return (this.allowed[name] = granted);
  }
}
