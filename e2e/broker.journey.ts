/*
 * Runs the app from `dist/mqtt` while the HTTP route of the departments is cut, so they must reach
 * the store home another way.
 */
import { chooseChain, expect, skipWelcome, test } from './journey.ts';

test.use({ appFolder: 'dist/mqtt' });

test('a build that uses the broker shows departments and news in the store home', async ({ page, sandbox }) => {
  const forbidden: string[] = [];
  // Listens before the app is opened, so that messages from its start are caught too.
  page.on('console', (message) => {
    if (message.text().includes('Content Security Policy')) forbidden.push(message.text());
  });
  // The departments can't be loaded over HTTP.
  await sandbox.post('faults', { url: '/categoryview/', drop: true, times: 9999 });
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await expect(page.locator('.departments').getByRole('button', { name: 'Hombre' })).toBeVisible();
  await expect(page.getByText('La duela se cuida')).toBeVisible();
  expect(forbidden).toEqual([]);
});
