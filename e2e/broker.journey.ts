import { chooseChain, expect, skipWelcome, test } from './journey.ts';

test.use({ appFolder: 'dist/mqtt' });

test('the store home has its departments from the broker, and the news beside them', async ({ page, sandbox }) => {
  const forbidden: string[] = [];
  page.on('console', (message) => {
    if (message.text().includes('Content Security Policy')) forbidden.push(message.text());
  });
  // The other road to the departments is closed.
  await sandbox.post('faults', { url: '/categoryview/', drop: true, times: 9999 });
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await expect(page.locator('.departments').getByRole('button', { name: 'Hombre' })).toBeVisible();
  await expect(page.getByText('La duela se cuida')).toBeVisible();
  expect(forbidden).toEqual([]);
});
