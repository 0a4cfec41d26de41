import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { Person } from '@services/api/records/person';
import { firstValueFrom } from 'rxjs';
import { SecureStorageProvider } from './secure-storage';

const RECORD = 'person';
/** The number of the store card. The card can be used to pay, so its number is kept in the phone's key store. */
const CARD = 'fax2';

/** Stores the customer's record on the phone, so that it is still there after a restart of the app. */
@Injectable({ providedIn: 'root' })
export class StoredPerson {
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);

  async write({ fax2, ...record }: Person): Promise<void> {
    if (fax2) await this.secureStorage.set(CARD, fax2);
    else await this.removeCard();
    await this.storage.set(RECORD, record);
  }

  async read(): Promise<Person | null> {
    const record = await this.storage.get<Person>(RECORD);
    if (!record) return null;
    // Earlier versions stored the card number in this record too
    if (record.fax2) await this.write(record);
    const fax2 = record.fax2 || (await this.secureStorage.get<string>(CARD));
    return fax2 ? { ...record, fax2 } : record;
  }

  async remove(): Promise<void> {
    await Promise.all([this.removeCard(), this.storage.remove(RECORD)]);
  }

  private removeCard(): Promise<unknown> {
    return firstValueFrom(this.secureStorage.removeValue(CARD));
  }
}
