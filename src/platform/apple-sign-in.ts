import { Injectable } from '@angular/core';
import { phone } from './phone';
import { askPerson } from './phone-sheet';
import { accountChoices } from './social-accounts';

export interface AppleSignInAnswer {
  /** The person's id, the same each time. */
  user: string;
  /** Both are told only at the first sign-in with this app; later the token alone names the e-mail. */
  email: string;
  fullName: { givenName: string; familyName: string };
  identityToken: string;
}

export const APPLE_SCOPE = { fullName: 0, email: 1 };
/** How a sign-in fails that the person gave up. */
export const APPLE_CANCELLED = { code: '1001' };

/** The phone's own sign-in on an iPhone. */
@Injectable({ providedIn: 'root' })
export class AppleSignIn {
  private readonly known = new Set<string>();

  async signin(scopes: number[]): Promise<AppleSignInAnswer> {
    phone.note('appleSignIn', 'signin', scopes);
    const account = await askPerson('Entrar con Apple', accountChoices);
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
