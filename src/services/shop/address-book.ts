import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { PersonContact } from '@services/api/records/address';
import type { Person, PersonAttribute, UserIdentity } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { secondLastName } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';

/** The addresses of the person, member or guest, on the screens and on the phone. */
@Injectable({ providedIn: 'root' })
export class AddressBook {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);

  /** Reads them anew; none at all is an empty list. */
  async load(): Promise<PersonContact[]> {
    const isTheirs = this.sameUser();
    const list = await firstValueFrom(this.api.getAllPersonContact()).catch((failure) => {
      if (failure?.status === 404) return [];
      throw failure;
    });
    if (isTheirs()) await this.keep(list);
    return list;
  }

  /** Two addresses can't have one name: asks before a new one takes the place of another. */
  async mayAdd({ nickName }: PersonContact): Promise<boolean> {
    if (!this.globalVars.direcciones?.some((each) => each.nickName === nickName)) return true;
    const title = `Ya tienes una dirección llamada “${nickName}”`;
    return (await this.alerts.cancelOk(title, '¿Quieres reemplazarla?')) === SIMPLE_ALERT_OK;
  }

  /** Adds an address, or replaces the one of that name, and answers its id. */
  async save(contact: PersonContact): Promise<string> {
    const { addressId } = await firstValueFrom(this.api.addPersonContact(contact, true));
    // A guest is told of the order where the parcel goes; a member under the account's e-mail.
    if (!this.globalVars.logged) await this.changePerson({ email1: contact.email1 });
    return addressId;
  }

  /** Deletes an address and keeps those that are left. */
  async remove(contact: PersonContact): Promise<PersonContact[]> {
    const list = await firstValueFrom(this.api.deletePersonContact(contact)).catch((failure) => {
      if (failure?.status === 404) return this.load(); // it was the last one, or is gone already
      throw failure;
    });
    await this.keep(list);
    return list;
  }

  /** Tells later whether the app still has the same user: a slow answer is not for the next one. */
  private sameUser(): () => boolean {
    const { logged, person } = this.globalVars;
    return () => this.globalVars.logged === logged && (!person || this.globalVars.person?.userId === person.userId);
  }

  private async keep(list: PersonContact[]): Promise<void> {
    this.globalVars.direcciones = list;
    void this.storage.set('direcciones', list);
    // The person's own address is a part of his record.
    const own = this.globalVars.logged && list.find(({ primary }) => primary === 'true');
    const { attributes: _, ...fields } = own || {};
    const attributes = own && withSurname(this.globalVars.person?.attributes, secondLastName(own));
    await this.changePerson({ ...fields, ...(attributes && { attributes }), contact: list });
  }

  private async changePerson(changes: Partial<Person>): Promise<void> {
    // A guest who comes back has an identity, but no record yet.
    const person = this.globalVars.person ?? {
      userId: ((await this.secureStorage.get('userIdentity')) as UserIdentity | null)?.userId ?? '',
    };
    this.globalVars.person = { ...person, ...changes };
    if (this.globalVars.logged) await this.storedPerson.write(this.globalVars.person);
  }
}

/** A person's attributes with another second surname, which an address has in a form of its own. */
function withSurname(attributes: PersonAttribute[] = [], surname = ''): PersonAttribute[] {
  const key = AppConstants.ATTR_SECOND_LAST_NAME;
  const own = attributes.find(({ contactInfoAttrKey }) => contactInfoAttrKey === key);
  const changed = { ...own, contactInfoAttrKey: key, contactInfoAttrValue: surname };
  return own ? attributes.map((each) => (each === own ? changed : each)) : [...attributes, changed];
}
