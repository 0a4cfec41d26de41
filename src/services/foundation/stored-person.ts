import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { Person, UserIdentity } from '@services/api/records/person';
import { firstValueFrom } from 'rxjs';
import { GlobalVarsProvider } from './global-vars';
import { Latest } from './latest';
import { SecureStorageProvider } from './secure-storage';

const RECORD = 'person';
/** The number of the store card. The card can be used to pay, so its number is kept in the phone's key store. */
const CARD = 'fax2';

/**
 * The record of the current user, in the app's state and on the phone, where it is still there after a restart. Only
 * this class changes it.
 */
@Injectable({ providedIn: 'root' })
export class StoredPerson {
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);

  /** Changes when another user begins to use the app, or the same one in a new session. */
  readonly session = new Latest();
  /** What customers change in their data, on the servers. */
  private readonly changes = new Latest();

  /** Another user begins to use the app. */
  async begin(person: Person): Promise<void> {
    await this.write(person);
    this.session.change();
    this.globalVars.person = person;
  }

  /** The user has left the app. */
  async end(): Promise<void> {
    this.session.change();
    this.globalVars.person = null;
    await Promise.all([this.removeCard(), this.storage.remove(RECORD)]);
  }

  /** Returns the record of the last start. */
  async read(): Promise<Person | null> {
    const record = await this.storage.get<Person>(RECORD);
    if (!record) return null;
    // Earlier versions stored the card number in this record too
    if (record.fax2) await this.write(record);
    const fax2 = record.fax2 || (await this.secureStorage.get<string>(CARD));
    return fax2 ? { ...record, fax2 } : record;
  }

  /** Call this when the servers have stored something about the customer: what was asked for before is outdated. */
  changed(): void {
    this.changes.change();
  }

  /** Asks the servers for something about the customer. Asks again if the customer has changed it in the meantime. */
  fresh<T>(question: () => Promise<T>): Promise<T> {
    return this.changes.read(question);
  }

  /** Replaces fields of the record. */
  async keep(fields: Partial<Person>): Promise<void> {
    // A guest may have an identity but no record yet.
    const identity = this.globalVars.person ? null : await this.secureStorage.get<UserIdentity>('userIdentity');
    await this.take({ userId: (identity || null)?.userId ?? '', ...this.globalVars.person, ...fields });
  }

  /** Replaces the record by that of the servers, but keeps the fields that only the app knows. */
  async renew(question: () => Promise<Person>): Promise<Person> {
    const isSameUser = this.session.remember();
    const person = await this.fresh(question);
    const { contact, typedAddress, clubkzBalanceCheckoutCardType } = this.globalVars.person ?? {};
    if (isSameUser()) await this.take({ contact, typedAddress, clubkzBalanceCheckoutCardType, ...person });
    return person;
  }

  private async take(person: Person): Promise<void> {
    this.globalVars.person = person;
    await this.write(person).catch(() => undefined);
  }

  private async write({ fax2, ...record }: Person): Promise<void> {
    if (fax2) await this.secureStorage.set(CARD, fax2);
    else await this.removeCard();
    await this.storage.set(RECORD, record);
  }

  private removeCard(): Promise<unknown> {
    return firstValueFrom(this.secureStorage.removeValue(CARD));
  }
}
