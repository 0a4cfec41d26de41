/** How topic requests are sent. The build sets it (see "define" in angular.json). */
declare const TRANSPORT: 'HTTP' | 'MQTT';

/**
 * Hosts, accounts and keys, which differ between builds. These values are for the sandbox. A release build uses
 * `settings.release.ts` instead, which has the same fields and is never committed.
 */
export const settings = {
  /** True when the app runs against the sandbox. It then trusts all addresses of its own origin. */
  sandbox: true,
  transport: TRANSPORT,
  /** Sends the request for the store card's statement over the broker, even if all others are sent over HTTP. */
  statementsOverBroker: true,
  packageId: 'kz.sandbox.app',
  hosts: {
    commerce: '/',
    search: '/',
    webServices: '/webapp',
    /** Must begin with the protocol. The app recognises a complete picture URL by it. */
    images: `${location.origin}/img`,
    microservices: '/ms/',
    qr: '/qr',
    push: '/push/',
    socialGraph: '/graph',
    paypal: '/paypal',
  },
  broker: { host: 'localhost', port: 0, ssl: false, username: 'sandbox', password: 'sandbox' },
  pushAppId: '00000000-0000-4000-8000-000000000000',
  /** Sent with every topic request, as `secret_key`. */
  envelopeKey: '00000000000000000000000000000000',
  /** Key from which the app derives the passwords of customers who sign in with a social account. */
  socialPasswordKey: 'sandbox-social-password-key',
  /** Scripts and style sheets that the dictionary names are loaded only from these hosts. */
  scriptHosts: ['localhost'] as string[],
  /** Hosts of the payment pages that open outside the app. */
  paymentHosts: ['localhost'] as string[],
  /** Where the bank's pages lead at the end. The app closes its browser view when it opens one of these URLs. */
  bankReturns: { secure: `${location.origin}/callback`, hosted: location.origin },
  /** Returns the phone's public IP address as `{ ip }`. */
  ipLookup: '/ip',
  /** Shown when a picture is missing. */
  noPicture: 'assets/img/sin-foto.svg',
  /** The map of the shops: its tiles (zoom 10 to 17), and the search for cities. */
  map: { tiles: '/map/tiles/{z}/{x}/{y}', places: '/map/places', place: '/map/place' },
};
