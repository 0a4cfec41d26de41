import { settings } from '../../settings';

/** Whether a URL from a server uses https and one of these hosts. */
export function isTrustedAddress(address: string, hosts: string[]): boolean {
  try {
    const { protocol, hostname, origin } = new URL(address, document.baseURI);
    if (settings.sandbox && origin === location.origin) return true;
    const isTrusted = protocol === 'https:' && hosts.includes(hostname);
    // Customers only read that something failed. Whoever sets up a release has to learn that its settings lack a host.
    if (!isTrusted) console.error(`Not https, or not a host of the settings: ${origin}`);
    return isTrusted;
  } catch {
    return false;
  }
}
