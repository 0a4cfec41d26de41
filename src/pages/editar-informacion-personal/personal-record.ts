import { inject, Injectable } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { isRefusal } from '@services/api/errors';
import type { Person, UserIdentity } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { mainChain } from '@services/foundation/chains';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { TranslateProvider } from '@services/foundation/translate';
import { getTipoIdUser } from '@services/foundation/values';
import { CustomerNumbers } from '@services/shop/customer-numbers';
import { WebAppRegistration } from '@services/shop/web-app-registration';
import { catchError, firstValueFrom, throwError, timeout } from 'rxjs';
import { type PersonalForm, personUpdate } from './personal-form';

/** Reads, saves and deletes the customer's personal data on the servers. What is saved is also updated in the app. */
@Injectable()
export class PersonalRecord {
  private readonly api = inject(ApiResourcesProvider);
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly customerNumbers = inject(CustomerNumbers);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly registration = inject(WebAppRegistration);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storedPerson = inject(StoredPerson);
  private readonly translate = inject(TranslateProvider);
  private readonly env = inject(AppConfigProvider).env;

  /** Reads the customer from the servers. The app's own record may be old, if another phone has changed the data. */
  read(): Promise<Person> {
    return firstValueFrom(this.commerce.findPersonBySelf());
  }

  /** Saves what the customer has changed in the form. An empty `photo` keeps the old one. */
  async save(form: PersonalForm, photo: string): Promise<Person> {
    const update = personUpdate(form, await this.read());
    await this.customerNumbers.check(update.fax1, update.fax2);
    // Both chains share their customers. Their data is stored in the main chain.
    try {
      await firstValueFrom(this.commerce.updatePerson(update, mainChain.storeId));
    } finally {
      this.storedPerson.changed(); // or perhaps, if only the response got lost
    }
    const person = await this.storedPerson.renew(() => this.readWithCards());
    await this.register(person, photo);
    return person;
  }

  /** Deletes the customer's account. */
  async delete(): Promise<true> {
    await this.read(); // fails if the session has ended
    try {
      await firstValueFrom(this.api.eliminarCuenta());
    } catch (failure) {
      // If only the response got lost, the servers refuse the customer from now on.
      const isGone = () => this.read().then(() => false, isRefusal);
      if (isRefusal(failure) || !(await isGone())) throw failure;
    }
    return true;
  }

  /** The club cards, which haven't changed, keep their data: the customer needn't wait for the club. */
  private async readWithCards(): Promise<Person> {
    const person = await firstValueFrom(this.api.findPersonWithoutCards());
    const { clubkzBalance, clubkzPuntosBalance } = this.globalVars.person ?? {};
    return { clubkzBalance, clubkzPuntosBalance, ...person };
  }

  /** The web services store the photo and where the user lives. */
  private async register(person: Person, photo: string): Promise<void> {
    const identity = (await this.secureStorage.get<UserIdentity>('userIdentity')) || { userId: person.userId };
    const record = {
      ...identity,
      login_historico: AppConstants.LOGIN_HISTORICO_NO,
      ciudad: person.city,
      estado: person.state,
      id_tipouser: getTipoIdUser(person),
      foto_perfil: photo,
    };
    const failed = () => throwError(() => this.translate.instant('favor-de-intentar-de-nuevo-en-unos-momentos'));
    await firstValueFrom(
      this.registration.registroWebApp(record).pipe(timeout(this.env.time.outRequest), catchError(failed)),
    );
  }
}
