import { spawnSync } from 'node:child_process';
import { bin, run } from './common.mjs';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
/** Returns the path in the variable CHROMIUM, or that of an installed browser. */
export const onPath = () =>
  process.env.CHROMIUM ||
  names.map((name) => spawnSync('which', [name], { encoding: 'utf8' }).stdout.trim()).find(Boolean);

const starts = () =>
  run('node', ['-e', "import('@playwright/test').then(async ({ chromium }) => (await chromium.launch()).close())"]) ===
  0;

/**
 * Returns the path of the browser for the journeys. If there is none, installs the system's package or, where that
 * isn't possible, Playwright's own browser. For the latter it returns an empty string.
 */
export function findChromium() {
  const found = onPath();
  if (found) return found;
  console.log('Installing a Chromium …');
  if (process.getuid?.() === 0 && spawnSync('which', ['apt-get']).status === 0) {
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium']);
    if (onPath()) return onPath();
  }
  // Most systems have the libraries that Playwright's browser needs. Installing missing ones asks for root's password.
  const fetched = run(bin('playwright'), ['install', 'chromium']) === 0;
  if (fetched && (starts() || run(bin('playwright'), ['install-deps', 'chromium']) === 0)) return '';
  console.error('No Chromium was found and none could be installed. Set CHROMIUM to the path of one.');
  process.exit(1);
}
