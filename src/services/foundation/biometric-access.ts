import { inject, Injectable } from '@angular/core';
import { Biometrics } from '@platform/biometrics';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { LogonCredentials } from '@services/api/records/person';
import { catchError, firstValueFrom, of } from 'rxjs';
import { GlobalVarsProvider } from './global-vars';
import { SecureStorageProvider } from './secure-storage';

/** How the phone recognises its owner. `Touch` stands for every kind of fingerprint reader. */
export type BiometricType = 'Face' | 'Touch';

const CLIENT_ID = 'Bduiw vk kbspkzrm klvq lsvwuiiy';
// Keys in the phone's key store
const CREDENTIALS = 'usuario_finger';
const CLIENT_SECRET = 'secreto_finger';
// Keys in the unencrypted storage
const ACTIVATED = 'finger_activated';
const OWNER = 'key_user_id';
/** Only written by earlier versions of the app. */
const REMEMBERED = 'finger_remember';

/** Sign-in by fingerprint or face. Its credentials are stored only in the phone's key store. */
@Injectable({ providedIn: 'root' })
export class BiometricAccess {
  private readonly biometrics = inject(Biometrics);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly isIos = inject(Device).isIos;
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);

  /** Returns null if the phone has no biometric reader or no key store. */
  async type(): Promise<BiometricType | null> {
    try {
      const kind = await this.biometrics.isAvailable();
      if (!this.secureStorage.secureStorageSuccess) return null;
      return kind === 'face' ? 'Face' : 'Touch';
    } catch {
      return null;
    }
  }

  /** Whether biometric sign-in is set up on this phone. */
  async isActivated(): Promise<boolean> {
    return (await this.storage.get(ACTIVATED)) === true && !!(await this.secret(CREDENTIALS));
  }
  /** Asks the phone to recognise its owner. Returns false if it doesn't, or if the user cancels. */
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

  /**
   * Returns the credentials that the current customer entered to sign in. Null if that was before the last start of the
   * app, because they are kept only in memory.
   */
  ownCredentials(): LogonCredentials | null {
    const { logonId, logonPassword, ...rest } = this.globalVars.usuarioInicioSesion;
    const own = logonId?.toLowerCase() === this.globalVars.person?.logonId?.toLowerCase();
    return logonId && logonPassword && own ? { logonId, logonPassword, ...rest } : null;
  }

  async activate(credentials: LogonCredentials): Promise<void> {
    await firstValueFrom(this.secureStorage.setValue(CREDENTIALS, JSON.stringify(credentials)));
    await this.storage.set(OWNER, this.globalVars.person?.logonId);
    await this.storage.set(ACTIVATED, true);
  }
  /** Stops offering biometric sign-in. The other entries can stay, because the next `activate` overwrites them. */
  async suspend(): Promise<void> {
    await this.storage.remove(ACTIVATED);
  }

  /** Whether biometric sign-in is set up for the customer who is signed in. */
  async isOwn(): Promise<boolean> {
    const owner = await this.storage.get<string>(OWNER);
    return !!owner && owner.toLowerCase() === this.globalVars.person?.logonId?.toLowerCase();
  }
  /** Whether it is set up for another customer, who keeps it: the phone has place for one. */
  async isOthers(): Promise<boolean> {
    return (await this.isActivated()) && !(await this.isOwn());
  }
  /** Switches biometric sign-in off and deletes its credentials. */
  async forget(): Promise<void> {
    await firstValueFrom(this.secureStorage.removeValue(CREDENTIALS));
    await Promise.all([ACTIVATED, OWNER, REMEMBERED].map((key) => this.storage.remove(key)));
  }

  /** Returns the dictionary key of a text in the version that mentions this phone's kind of reader. */
  textFor(stem: string, type: BiometricType): string {
    return `${stem}-${type.toLowerCase()}-id-${this.isIos ? 'ios' : 'android'}`;
  }

  /** A random text that is created once per installation. */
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
