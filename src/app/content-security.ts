import { settings } from '../settings';

/**
 * Scripts come from the app itself and from the hosts named in the settings, whatever the dictionary asks for.
 * Set here and not in the page, because the hosts differ between builds.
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
