/** Set by the build: how topic requests travel. */
declare const TRANSPORT: 'HTTP' | 'MQTT';

/**
 * What differs from one build to the next: hosts, accounts and keys.
 * These values serve the sandbox. A release build takes them from
 * `settings.release.ts`, which has the same shape and is never committed.
 */
export const settings = {
  /** The app talks to the sandbox: it trusts the addresses of its own origin. */
  sandbox: true,
  transport: TRANSPORT,
  /** The store card's processor answers on the broker alone: it is asked there though all else travels over HTTP. */
  statementsOverBroker: true,
  packageId: 'kz.sandbox.app',
  hosts: {
    commerce: '/',
    search: '/',
    webServices: '/webapp',
    /** With its protocol, by which a full address of a picture is told from a path. */
    images: `${location.origin}/img`,
    microservices: '/ms/',
    qr: '/qr',
    push: '/push/',
    socialGraph: '/graph',
    paypal: '/paypal',
  },
  broker: { host: 'localhost', port: 0, ssl: false, username: 'sandbox', password: 'sandbox' },
  pushAppId: '00000000-0000-4000-8000-000000000000',
  /** Expected in every topic request's envelope. */
  envelopeKey: '00000000000000000000000000000000',
  /** Keys the digest from which a social account's log-on password is made. */
  socialPasswordKey: 'sandbox-social-password-key',
  /** Hosts from which the dictionary may have scripts and style sheets loaded. */
  scriptHosts: ['localhost'] as string[],
  /** Hosts on whose pages, outside the app, customers pay. */
  paymentHosts: ['localhost'] as string[],
  /** Where the bank's pages end in the app's own browser, which sees the address and closes them. */
  bankReturns: { secure: `${location.origin}/callback`, hosted: location.origin },
  /** Answers `{ ip }`, the public address from which it is asked. */
  ipLookup: '/ip',
  /** Stands for a picture that is missing. */
  noPicture: 'assets/img/sin-foto.svg',
  /** The map of the shops: its pictures, from zoom 10 to 17, and the search for cities. */
  map: { tiles: '/map/tiles/{z}/{x}/{y}', places: '/map/places', place: '/map/place' },
};
