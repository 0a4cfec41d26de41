import { inject, Injectable } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { failIfEmpty } from '@services/api/errors';
import type {
  LogonCredentials,
  Person,
  SocialNetwork,
  SocialProfile,
  UserIdentity,
} from '@services/api/records/person';
import { AppsflyerProvider, AppsflyerRegistrationMethod } from '@services/foundation/appsflyer';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { generateLogonPasswordByFacebookId } from '@services/foundation/values';
import { CustomerNumbers } from '@services/shop/customer-numbers';
import { NewCredentials } from '@services/shop/new-credentials';
import { SignInProvider } from '@services/shop/sign-in';
import { of } from 'rxjs';
import type { SignUp } from './sign-up-form';

export interface Origin {
  country?: string;
  /** The user's profile, if they come from a social network. */
  social?: SocialProfile;
  network?: SocialNetwork;
}

/** Creates a customer's account and signs them in. */
@Injectable()
export class AccountCreation {
  private readonly appsflyer = inject(AppsflyerProvider);
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly customerNumbers = inject(CustomerNumbers);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly newCredentials = inject(NewCredentials);
  private readonly signIn = inject(SignInProvider);

  /** The new account. If its customer can't be signed in, the next attempt only does that. */
  made?: { identity: UserIdentity; credentials: LogonCredentials };

  async create(signUp: SignUp, origin: Origin): Promise<Person> {
    this.made ??= await this.register(signUp, origin);
    const { identity, credentials } = this.made;
    return this.signIn.begin(of(identity), { credentials, remember: signUp.recordarUsuario });
  }

  private async register(signUp: SignUp, origin: Origin) {
    await this.customerNumbers.check(signUp.numeroClienteKzVale, signUp.tarjetaClubKz);
    const logonPassword = origin.social
      ? await generateLogonPasswordByFacebookId(String(origin.social.id))
      : signUp.logonPassword;
    const account = personRegistration({ ...signUp, logonPassword }, origin, this.globalVars.storeId);
    const credentials = { logonId: signUp.logonId, logonPassword };
    const registration = this.commerce.registerPerson(account).pipe(failIfEmpty());
    const identity = await this.newCredentials.set(registration, credentials);
    this.appsflyer.trackCompleteRegistration({ af_registration_method: methodOf(origin) });
    return { identity, credentials };
  }
}

function methodOf({ social, network }: Origin) {
  const { APPLE, EMAIL, FACEBOOK } = AppsflyerRegistrationMethod;
  if (!social) return EMAIL;
  return network === 'appleid' ? APPLE : FACEBOOK;
}

/** Returns the data of a new account with the field names of the commerce server. */
export function personRegistration(signUp: SignUp, { country, social }: Origin, storeId: unknown): object {
  const { firstName, firstLastName, secondLastName, logonId, phone1, logonPassword, talla } = signUp;
  return {
    firstName,
    lastName: firstLastName,
    attributes: [{ contactInfoAttrKey: AppConstants.ATTR_SECOND_LAST_NAME, contactInfoAttrValue: secondLastName }],
    logonId,
    email1: logonId,
    phone1,
    logonPassword,
    logonPasswordVerify: logonPassword,
    country,
    fax1: signUp.numeroClienteKzVale,
    fax2: signUp.tarjetaClubKz,
    receiveEmailPreference: [{ storeID: String(storeId), value: String(signUp.aceptoPromociones) }],
    ...(talla && { x_userProfileField1: talla }),
    // Despite its name, the field is used for every social network.
    ...(social && { facebookId: String(social.id) }),
  };
}
