import { settings } from '../settings';

/**
 * Allows scripts only from the app itself and from the hosts in the settings, even if the dictionary names others. The
 * policy isn't in index.html because the hosts differ between builds.
 */
export function applyContentSecurity(): void {
  const hosts = settings.scriptHosts.map((host) => `https://${host}`).join(' ');
  const policy = document.createElement('meta');
  policy.httpEquiv = 'Content-Security-Policy';
  policy.content = [
    `script-src 'self' ${hosts}`,
    `style-src 'self' 'unsafe-inline' ${hosts}`,
    "object-src 'none'",
    "base-uri 'self'",
  ].join('; ');
  document.head.append(policy);
}
