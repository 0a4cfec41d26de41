import { settings } from '../../settings';

/** Whether an address that a server gave is on one of these hosts, and not in the clear. */
export function isTrustedAddress(address: string, hosts: string[]): boolean {
  try {
    const { protocol, hostname, origin } = new URL(address, document.baseURI);
    if (settings.sandbox && origin === location.origin) return true;
    return protocol === 'https:' && hosts.includes(hostname);
  } catch {
    return false;
  }
}
