import { type DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { PersonContact } from '@services/api/records/address';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { StoredPerson } from '@services/foundation/stored-person';
import { secondLastName, withSurname } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import { type AddressForm, contactOf } from './address-form';
import { Servers } from './servers';
import type { Check } from './session-end';

/** The addresses of the customer or guest, in the app's state and on the phone. */
@Injectable({ providedIn: 'root' })
export class AddressBook {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly device = inject(Device);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly servers = inject(Servers);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);

  /** Loads the addresses from the server. */
  async load(): Promise<PersonContact[]> {
    const isSameUser = this.storedPerson.session.remember();
    const list = await this.storedPerson.fresh(() => firstValueFrom(this.api.getAllPersonContact()));
    if (isSameUser()) await this.keep(list);
    return list;
  }

  /**
   * Saves the address that `write` returns, and returns its id. `edited` is the address that the customer edits: `write`
   * then gets it as the servers have it now. Asks the user before a new address replaces a different one with the same
   * name. Returns undefined if nothing was saved.
   */
  async save(
    write: (now?: PersonContact) => PersonContact,
    edited?: PersonContact | null,
    check?: Check,
  ): Promise<string | undefined> {
    const { nickName } = edited ?? write();
    const ask = <T>(request: () => Promise<T>) => this.servers.ask(request, { check });
    const addressId = await ask(async () => {
      // Load the list first: another phone may have changed the address, or used the name.
      const now = (await this.load()).find((each) => each.nickName === nickName);
      if (edited) return this.send(write(now ?? edited));
      return now && !holds(now, write()) ? null : this.send(write());
    });
    if (addressId !== null) return addressId;
    const title = `Ya tienes una dirección llamada “${nickName}”`;
    const isOwn = this.list.some((each) => each.nickName === nickName && each.primary === 'true');
    const question = `¿Quieres reemplazarla?${isOwn ? ' También cambian el nombre, el teléfono y el correo de tu cuenta.' : ''}`;
    if ((await this.alerts.cancelOk(title, question)) !== SIMPLE_ALERT_OK) return undefined;
    return ask(() => this.send(write()));
  }

  /**
   * When the customer leaves the form of a new address, or the app, remembers what they have typed, for the next form. Call
   * `markAsUntouched` when the address is saved.
   */
  keepTyped(form: AddressForm, lifetime: DestroyRef): void {
    const isSameUser = this.storedPerson.session.remember();
    const keep = () => {
      if (form.touched && isSameUser()) void this.storedPerson.keep({ typedAddress: contactOf(form) });
    };
    lifetime.onDestroy(keep);
    // Phones may close an app that isn't in view.
    this.device.pause.pipe(takeUntilDestroyed(lifetime)).subscribe(keep);
  }

  async remove(contact: PersonContact): Promise<void> {
    await firstValueFrom(this.api.deletePersonContact(contact)).catch((failure) => {
      if (failure?.status !== 404) throw failure; // with 404 it was already deleted
    });
    this.storedPerson.changed();
    await this.keep(this.list.filter(({ nickName }) => nickName !== contact.nickName));
  }

  /** Saves the address and updates the list here. Loading the list again could fail after the address was saved. */
  private async send(contact: PersonContact): Promise<string> {
    const { addressId } = await firstValueFrom(this.api.addPersonContact(contact));
    this.storedPerson.changed();
    if (!addressId) throw new Error('The response has no address id');
    const before = this.list.find(({ nickName }) => nickName === contact.nickName);
    const saved = { primary: 'false', ...before, ...contact, addressId };
    await this.keep(before ? this.list.map((each) => (each === before ? saved : each)) : [...this.list, saved]);
    // Guests get messages about an order at the e-mail of the delivery address, members at the e-mail of their account.
    const email = !this.globalVars.logged && { email1: contact.email1 };
    await this.storedPerson.keep({ typedAddress: undefined, ...email });
    return addressId;
  }

  private get list(): PersonContact[] {
    return this.globalVars.direcciones ?? [];
  }

  private async keep(list: PersonContact[]): Promise<void> {
    this.globalVars.direcciones = list;
    void this.storage.set('direcciones', list);
    // The customer's own address is also part of their record.
    const own = this.globalVars.logged && list.find(({ primary }) => primary === 'true');
    const { attributes: _, ...fields } = own || {};
    const attributes = own && withSurname(this.globalVars.person?.attributes, secondLastName(own));
    await this.storedPerson.keep({ ...fields, ...(attributes && { attributes }), contact: list });
  }
}

/** Whether a saved address already has these values, because only the response of an earlier attempt got lost. */
function holds(saved: PersonContact, { attributes: _, ...fields }: PersonContact): boolean {
  return Object.entries(fields).every(([name, value]) => `${saved[name as keyof PersonContact]}` === `${value}`);
}
