import type { IncomingHttpHeaders } from 'node:http';
import type { PersonContact } from '../../src/services/api/records/address.ts';
import type { UserIdentity } from '../../src/services/api/records/person.ts';
import { BLOCKED } from '../data/account-texts.ts';
import { type Customer, customers } from '../data/customers.ts';
import { Refusal } from '../refusal.ts';

interface Credentials {
  logonId: string;
  logonPassword: string;
  logonPasswordNew?: string;
}

/** Who is known, and who is signed in: customers and guests alike have sessions. */
export class People {
  readonly customers: Customer[] = structuredClone(customers);
  /**
   * By the `personalizationID` that a log-in answers, whichever credential the calls carry afterwards: the key of the
   * error with which the session ended, null while it is open.
   */
  private readonly sessions = new Map<string, string | null>();
  /** Guests have an address book too. */
  private readonly guestContacts = new Map<string, PersonContact[]>();
  /** Ids stay unique when the servers start anew, because phones keep theirs. */
  private lastId = Math.floor(Date.now() / 1000);

  find = (userId: string): Customer | undefined => this.customers.find(({ person }) => person.userId === userId);
  findByLogonId = (logonId = ''): Customer | undefined =>
    this.customers.find(({ person }) => person.logonId.toLowerCase() === logonId.trim().toLowerCase());

  contactsOf(userId: string): PersonContact[] {
    const contacts = this.find(userId)?.contacts ?? this.guestContacts.get(userId) ?? [];
    if (!this.find(userId)) this.guestContacts.set(userId, contacts);
    return contacts;
  }
  /** An address of the address book, or the customer's own. */
  address(userId: string, addressId: string): PersonContact | undefined {
    const own = this.find(userId)?.person;
    const all = [...this.contactsOf(userId), ...(own?.addressLine ? [own as PersonContact] : [])];
    return all.find((address) => address.addressId === `${addressId}`);
  }

  newUserId = (): string => `${++this.lastId}`;

  open(userId: string): UserIdentity {
    const personalizationID = crypto.randomUUID();
    const WCToken = `${this.find(userId) ? 'member' : 'guest'},${userId},${personalizationID}`;
    this.sessions.set(personalizationID, null);
    return { userId, WCToken, WCTrustedToken: `trusted,${WCToken}`, personalizationID };
  }

  logIn({ logonId, logonPassword, logonPasswordNew }: Credentials): UserIdentity {
    const customer = this.findByLogonId(logonId);
    if (customer?.trouble === 'blocked') {
      throw new Refusal('_ERR_USER_LOCKED', BLOCKED, 401);
    }
    if (customer?.trouble === 'wait') {
      throw new Refusal('_ERR_LOGON_WAIT', 'You have to wait 30 seconds before the next log-on', 401);
    }
    if (!customer || customer.password !== logonPassword) {
      throw new Refusal('_ERR_AUTHENTICATION_ERROR', 'El correo o la contraseña no son correctos', 401);
    }
    if (logonPasswordNew) {
      customer.password = logonPasswordNew;
      customer.trouble = undefined;
    }
    if (customer.trouble === 'expired') {
      throw new Refusal('_ERR_PASSWORD_EXPIRED', 'Tu contraseña venció', 401);
    }
    return this.open(customer.person.userId);
  }

  /**
   * Who calls: by the token of his session or, when he is remembered, by e-mail and password. Either also opens a
   * session that the servers have forgotten because they started anew.
   */
  userIdOf(headers: IncomingHttpHeaders): string {
    const id = `${headers['personalizationid']}`;
    const ended = this.sessions.get(id);
    if (ended) throw new Refusal(ended, 'La sesión terminó', 401);
    const userId = headers.authorization
      ? this.byPassword(headers.authorization)
      : this.byToken(headers['wctoken'], id);
    this.sessions.set(id, null);
    return userId;
  }

  private byPassword(authorization: string): string {
    const [, basic = ''] = /^Basic (.+)$/.exec(authorization) ?? [];
    const [logonId, ...password] = Buffer.from(basic, 'base64').toString().split(':');
    const customer = this.findByLogonId(logonId);
    if (!customer || customer.password !== password.join(':')) {
      throw new Refusal('_ERR_AUTHORIZATION_HEADER', 'El correo o la contraseña no son correctos', 401);
    }
    return customer.person.userId;
  }
  private byToken(token: string | string[] | undefined, id: string): string {
    const [kind, userId = '', session] = `${token}`.split(',');
    if (session !== id || (kind === 'member' && !this.find(userId))) {
      throw new Refusal('CWXBB1010E', 'La sesión no es válida', 401);
    }
    return userId;
  }

  expireSessions(errorKey: string): void {
    for (const [id, ended] of this.sessions) this.sessions.set(id, ended ?? errorKey);
  }
}
