import { Injectable } from '@angular/core';
import { phone } from './phone';
import { chooseAccount } from './sandbox-only';

export interface AppleSignInAnswer {
  /** The user's id, the same at every sign-in. */
  user: string;
  /**
   * The e-mail and the name are only sent at the first sign-in with this app. Later only `identityToken` has the
   * e-mail.
   */
  email: string;
  fullName: { givenName: string; familyName: string };
  identityToken: string;
}

export const APPLE_SCOPE = { fullName: 0, email: 1 };
/** Thrown when the user cancels the sign-in. */
export const APPLE_CANCELLED = { code: '1001' };

/** "Sign in with Apple", which only iPhones have. */
@Injectable({ providedIn: 'root' })
export class AppleSignIn {
  private readonly known = new Set<string>();

  async signin(scopes: number[]): Promise<AppleSignInAnswer> {
    phone.note('appleSignIn', 'signin', scopes);
    const account = await chooseAccount('Entrar con Apple');
    if (!account) throw APPLE_CANCELLED;
    if (account === 'failure') throw { code: '1000' };
    const { id, first_name = '', last_name = '', email = `${id}@privado.example` } = account;
    const first = !this.known.has(id);
    this.known.add(id);
    return {
      user: `apple.${id}`,
      email: first ? email : '',
      fullName: first ? { givenName: first_name, familyName: last_name } : { givenName: '', familyName: '' },
      identityToken: ['{}', JSON.stringify({ sub: id, email })].map(btoa).join('.') + '.',
    };
  }
}
