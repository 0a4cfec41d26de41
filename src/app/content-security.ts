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

  // The build lets the stylesheet switch itself on with an inline `onload`. The policy blocks that handler when the file
  // arrives after this script, as it can on a slow line.
  const styles = document.querySelector<HTMLLinkElement>('link[media=print]');
  if (styles) styles.onload = () => (styles.media = 'all');
}
