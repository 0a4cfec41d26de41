import { settings } from '../../settings';

/** Whether a URL from a server uses https and one of these hosts. */
export function isTrustedAddress(address: string, hosts: string[]): boolean {
  try {
    const { protocol, hostname, origin } = new URL(address, document.baseURI);
    if (settings.sandbox && origin === location.origin) return true;
    return protocol === 'https:' && hosts.includes(hostname);
  } catch {
    return false;
  }
}
