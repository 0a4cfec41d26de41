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

/** Customers and guests, their addresses and their sessions. */
export class People {
  readonly customers: Customer[] = structuredClone(customers);
  /** The `personalizationID` of every session since the last call of `expireSessions`. */
  private readonly sessions = new Set<string>();
  /** Error key for requests of older sessions; null until `expireSessions` is called. */
  private endedWith: string | null = null;
  private readonly guestContacts = new Map<string, PersonContact[]>();
  /** Begins with the time, because phones still use the ids from before the sandbox was restarted. */
  private lastId = Math.floor(Date.now() / 1000);

  find = (userId: string): Customer | undefined => this.customers.find(({ person }) => person.userId === userId);
  findByLogonId = (logonId = ''): Customer | undefined =>
    this.customers.find(({ person }) => person.logonId.toLowerCase() === logonId.trim().toLowerCase());

  contactsOf(userId: string): PersonContact[] {
    const contacts = this.find(userId)?.contacts ?? this.guestContacts.get(userId) ?? [];
    if (!this.find(userId)) this.guestContacts.set(userId, contacts);
    return contacts;
  }
  /** Finds an address in the address book, or the customer's main address. */
  address(userId: string, addressId: string): PersonContact | undefined {
    const own = this.find(userId)?.person;
    const all = [...this.contactsOf(userId), ...(own?.addressLine ? [own as PersonContact] : [])];
    return all.find((address) => address.addressId === `${addressId}`);
  }

  newUserId = (): string => `${++this.lastId}`;

  open(userId: string): UserIdentity {
    const personalizationID = crypto.randomUUID();
    const WCToken = `${this.find(userId) ? 'member' : 'guest'},${userId},${personalizationID}`;
    this.sessions.add(personalizationID);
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
      throw new Refusal('_ERR_AUTHENTICATION_ERROR', 'El correo o la contraseña no son correctos.', 401);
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
   * The user who sent a request. Its headers hold a session token or, for a remembered customer, e-mail and password.
   * Sessions from before a restart stay valid until `expireSessions` is called.
   */
  userIdOf(headers: IncomingHttpHeaders): string {
    const id = headers['personalizationid'];
    if (this.endedWith && id && !this.sessions.has(`${id}`)) {
      throw new Refusal(this.endedWith, 'La sesión terminó', 401);
    }
    return headers.authorization ? this.byPassword(headers.authorization) : this.byToken(headers['wctoken'], id);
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
  private byToken(token: string | string[] | undefined, id: string | string[] | undefined): string {
    const [kind, userId = '', session] = `${token}`.split(',');
    if (!id || session !== id || (kind === 'member' && !this.find(userId))) {
      throw new Refusal('CWXBB1010E', 'La sesión no es válida', 401);
    }
    return userId;
  }

  expireSessions(errorKey: string): void {
    this.sessions.clear();
    this.endedWith = errorKey;
  }
}
