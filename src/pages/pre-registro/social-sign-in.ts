import { inject, Injectable } from '@angular/core';
import { Facebook } from '@platform/facebook';
import type { LogonCredentials, Person, SocialNetwork, SocialProfile } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { AppConfigProvider } from '@services/foundation/config';
import { generateLogonPasswordByFacebookId } from '@services/foundation/values';
import { SignInProvider } from '@services/shop/sign-in';
import { firstValueFrom, tap } from 'rxjs';

/** Signs users in with their account at a social network. */
@Injectable({ providedIn: 'root' })
export class SocialSignIn {
  private readonly api = inject(ApiResourcesProvider);
  private readonly appsflyer = inject(AppsflyerProvider);
  private readonly facebook = inject(Facebook);
  private readonly signIn = inject(SignInProvider);
  private readonly graph = inject(AppConfigProvider).env.facebook.urlApi;

  /**
   * Asks Facebook for the user's profile. Signs out of Facebook first, because someone else may be using the phone now.
   */
  async facebookProfile(): Promise<SocialProfile> {
    const { status } = await this.facebook.getLoginStatus();
    if (status !== 'unknown') await this.facebook.logout();
    const { authResponse } = await this.facebook.login(['public_profile', 'email']);
    return firstValueFrom(this.api.facebookProfile(authResponse!.accessToken));
  }

  /** Fails with "_ERR_AUTHENTICATION_ERROR" when the user has no account here yet. */
  async begin(profile: SocialProfile, network: SocialNetwork): Promise<Person> {
    const { id, email = '' } = profile;
    const credentials: LogonCredentials = {
      logonId: email,
      logonPassword: await generateLogonPasswordByFacebookId(String(id)),
      ...(network === 'appleid' ? { appleId: id } : { facebookId: id }),
    };
    return this.signIn.begin(this.api.login(credentials).pipe(tap(() => this.appsflyer.trackLogin())), {
      credentials,
      plain: true,
      about: network === 'appleid' ? { appleid_user: id, appleid_email: email } : { foto_perfil: this.pictureOf(id) },
    });
  }

  private pictureOf(id: string): string {
    const host = this.graph.replace(/\/v[\d.]+\/me$/, '');
    return `${host}/${encodeURIComponent(id)}/picture?type=large`;
  }
}
