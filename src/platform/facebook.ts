/*
 * Plays the log-in with an account that chooseAccount returns. The session lives in memory: login
 * replaces it, getLoginStatus returns it and logout resets it, so after a reload the status is
 * "unknown" again.
 */
import { Injectable } from '@angular/core';
import { phone } from './phone';
import { chooseAccount } from './sandbox-only';

export interface FacebookSession {
  status: 'connected' | 'not_authorized' | 'unknown';
  /** Only set while a user is signed in. */
  authResponse?: { userID: string; accessToken: string };
}

/** Thrown when the user cancels the log-in. */
export const FACEBOOK_CANCELLED = { errorCode: '4201', errorMessage: 'User cancelled.' };

/** The phone's Facebook app. */
@Injectable({ providedIn: 'root' })
export class Facebook {
  private session: FacebookSession = { status: 'unknown' };

  async getLoginStatus(): Promise<FacebookSession> {
    return this.session;
  }
  async logout(): Promise<void> {
    phone.note('facebook', 'logout');
    this.session = { status: 'unknown' };
  }
  /**
   * The permissions are logged but don't change the result. When this throws, the earlier session
   * stays as it was.
   */
  async login(permissions: string[]): Promise<FacebookSession> {
    phone.note('facebook', 'login', permissions);
    const account = await chooseAccount('Entrar con Facebook');
    // The error is a plain object, not an Error, so callers have to look at its errorCode.
    if (!account) throw FACEBOOK_CANCELLED;
    if (account === 'failure') throw { errorCode: '0', errorMessage: 'Facebook no responde' };
    return (this.session = {
      status: 'connected',
      authResponse: { userID: account.id, accessToken: `sandbox-${account.id}` },
    });
  }
}
