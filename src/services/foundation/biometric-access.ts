import { inject, Injectable } from '@angular/core';
import { Biometrics } from '@platform/biometrics';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { LogonCredentials } from '@services/api/records/person';
import { catchError, firstValueFrom, of } from 'rxjs';
import { GlobalVarsProvider } from './global-vars';
import { SecureStorageProvider } from './secure-storage';

/** How the phone knows its owner: by face, or by any kind of touch. */
export type BiometricType = 'Face' | 'Touch';

const CLIENT_ID = 'Bduiw vk kbspkzrm klvq lsvwuiiy';
/** In the key store. */
const CREDENTIALS = 'usuario_finger';
const CLIENT_SECRET = 'secreto_finger';
/** In the plain storage. */
const ACTIVATED = 'finger_activated';
const OWNER = 'key_user_id';
/** Only earlier versions wrote it. */
const REMEMBERED = 'finger_remember';

/** Signing in by finger or face: the credentials for it lie in the phone's key store, and nowhere else. */
@Injectable({ providedIn: 'root' })
export class BiometricAccess {
  private readonly biometrics = inject(Biometrics);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly isIos = inject(Device).isIos;
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);

  /** Null where the phone has no reader, or no key store. */
  async type(): Promise<BiometricType | null> {
    try {
      const kind = await this.biometrics.isAvailable();
      if (!this.secureStorage.secureStorageSuccess) return null;
      return kind === 'face' ? 'Face' : 'Touch';
    } catch {
      return null;
    }
  }

  /** Whether somebody may sign in that way. */
  async isActivated(): Promise<boolean> {
    return (await this.storage.get(ACTIVATED)) === true && !!(await this.secret(CREDENTIALS));
  }
  /** Has the phone look at its owner. False: it doesn't know them, or they have thought better of it. */
  async recognise(): Promise<boolean> {
    try {
      await this.biometrics.show({ clientId: CLIENT_ID, clientSecret: await this.clientSecret() });
      return true;
    } catch {
      return false;
    }
  }

  async credentials(): Promise<LogonCredentials | null> {
    const text = await this.secret(CREDENTIALS);
    return text ? (JSON.parse(text) as LogonCredentials) : null;
  }

  /** The credentials of the signed-in person's own sign-in; null when it was before the app's start. */
  ownCredentials(): LogonCredentials | null {
    const { logonId, logonPassword, ...rest } = this.globalVars.usuarioInicioSesion;
    const own = logonId?.toLowerCase() === this.globalVars.person?.logonId?.toLowerCase();
    return logonId && logonPassword && own ? { logonId, logonPassword, ...rest } : null;
  }

  async activate(credentials: LogonCredentials): Promise<void> {
    await firstValueFrom(this.secureStorage.setValue(CREDENTIALS, JSON.stringify(credentials)));
    await this.storage.set(ACTIVATED, true);
    await this.storage.set(OWNER, this.globalVars.person?.logonId);
  }
  /** The button goes; a new activation writes all else anew. */
  async suspend(): Promise<void> {
    await this.storage.remove(ACTIVATED);
  }

  /** Whether it is the signed-in person who comes in that way. */
  async isOwn(): Promise<boolean> {
    const owner = await this.storage.get<string>(OWNER);
    return !!owner && owner.toLowerCase() === this.globalVars.person?.logonId?.toLowerCase();
  }
  /** Nobody comes in that way any more. */
  async forget(): Promise<void> {
    await firstValueFrom(this.secureStorage.removeValue(CREDENTIALS));
    await Promise.all([ACTIVATED, OWNER, REMEMBERED].map((key) => this.storage.remove(key)));
  }

  /** The dictionary key of a text that speaks of this phone's reader. */
  textFor(stem: string, type: BiometricType): string {
    return `${stem}-${type.toLowerCase()}-id-${this.isIos ? 'ios' : 'android'}`;
  }

  /** Random, one for each installation. */
  private async clientSecret(): Promise<string> {
    const kept = await this.secret(CLIENT_SECRET);
    if (kept) return kept;
    const secret = crypto.randomUUID();
    await firstValueFrom(this.secureStorage.setValue(CLIENT_SECRET, secret));
    return secret;
  }

  private secret(key: string): Promise<string | null> {
    return firstValueFrom(this.secureStorage.getValue(key).pipe(catchError(() => of(null))));
  }
}
