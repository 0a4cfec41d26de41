import { inject, Injectable } from '@angular/core';
import { APPLE_SCOPE, AppleSignIn } from '@platform/apple-sign-in';
import { Device } from '@platform/device';
import type { SocialProfile } from '@services/api/records/person';

/** "Sign in with Apple", which iPhones have since iOS 13. */
@Injectable({ providedIn: 'root' })
export class SignInAppleProvider {
  private readonly apple = inject(AppleSignIn);
  private readonly device = inject(Device);

  isAvailable(): boolean {
    return this.device.isIos && Number.parseInt(this.device.osVersion) >= 13;
  }

  async login(): Promise<SocialProfile> {
    const { user, email, fullName, identityToken } = await this.apple.signin(Object.values(APPLE_SCOPE));
    return {
      id: user,
      email: email || emailIn(identityToken),
      first_name: fullName?.givenName,
      last_name: fullName?.familyName,
    };
  }
}

/** Reads the e-mail from the token. Apple only sends it separately at the first sign-in. */
function emailIn(token: string): string | undefined {
  const [, claims] = token.split('.');
  return (JSON.parse(atob(claims.replaceAll('-', '+').replaceAll('_', '/'))) as { email?: string }).email;
}
