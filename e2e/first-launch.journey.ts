import { gzipSync } from 'node:zlib';
import { chooseChain, device, expect, skipWelcome, test } from './journey.ts';

test('three taps lead through the welcome, and a restart opens the chooser at once', async ({ page, sandbox }) => {
  await page.goto('/');
  await expect(page.getByRole('heading', { name: /bienvenid/i })).toBeVisible();
  for (const label of ['Siguiente', 'Siguiente', 'Empezar']) await page.getByRole('button', { name: label }).click();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
  await expect(page.locator('ion-loading')).toHaveCount(0);

  await page.reload();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
  await chooseChain(page, 'quenforta');
  await expect.poll(() => sandbox.requests('/cart/')).not.toEqual([]);
  for (const { headers } of await sandbox.requests('/cart/')) expect(headers['wctoken']).toBeTruthy();
  const guests = await sandbox.requests('/guestidentity');
  expect(guests.length, 'guest sessions opened').toBeLessThanOrEqual(2);
});

test('the welcome asks for the position once, and a message opened meanwhile waits for its end', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Siguiente' }).click();
  await device(page, 'push', { tipo_notificacion: 4, store_id: '715839934', product_id: '100210' }, { opened: true });
  await page.getByRole('button', { name: 'Activar localización' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Activar' }).click();
  await expect(page.getByRole('button', { name: 'Activar notificaciones' })).toBeInViewport();
  await page.getByRole('button', { name: 'Empezar' }).click();
  await expect(page.getByRole('heading', { name: 'Tenis Azotea Mid blanco y cielo' })).toBeVisible();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('with the servers down the last slide says so, and works again when they are back', async ({ page, sandbox }) => {
  await page.goto('/');
  await expect(page.getByRole('heading', { name: /bienvenid/i })).toBeVisible();
  await sandbox.post('faults', { url: '/guestidentity', drop: true, times: 99 });
  for (const label of ['Siguiente', 'Siguiente', 'Empezar']) await page.getByRole('button', { name: label }).click();
  const alert = page.locator('ion-alert');
  await expect(alert).toContainText('Ha ocurrido algo inesperado');
  await alert.getByRole('button').click();
  await fetch(`${sandbox.address}/sandbox/faults`, { method: 'DELETE' });
  await page.getByRole('button', { name: 'Empezar' }).click();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
});

test('a store that could not be loaded can be chosen again', async ({ page, sandbox }) => {
  await page.goto('/');
  for (const label of ['Siguiente', 'Siguiente']) await page.getByRole('button', { name: label }).click();
  await page.waitForFunction(() => customElements.get('ion-alert'));
  await sandbox.post('faults', { url: '/chunk-', drop: true, times: 99 });
  await page.getByRole('button', { name: 'Empezar' }).click();
  await page.getByRole('button', { name: 'quenforta' }).click();
  await page.locator('ion-alert').getByRole('button').click();
  await fetch(`${sandbox.address}/sandbox/faults`, { method: 'DELETE' });
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
});

test('a second start without any server has the texts and switches of the first', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('button', { name: /Carrito/ })).toBeVisible();
  await sandbox.post('dictionary', { departamentos: 'Secciones' });
  await page.reload();
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('heading', { name: 'Secciones' })).toBeVisible();

  for (const url of ['/webapp/', '/wcs/', '/search/']) await sandbox.post('faults', { url, drop: true, times: 9999 });
  await page.reload();
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('heading', { name: 'Secciones' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Carrito/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Hombre' })).toBeVisible();
});

test('a first start shows words and pictures before the dictionary has come', async ({ page, sandbox }) => {
  await sandbox.post('faults', { url: 'diccionario', status: 500, times: 99 });
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  const picture = page.getByRole('button', { name: 'Hombre' }).locator('img');
  await expect(picture).toHaveAttribute('src', /\/wcsstore\//);
  await expect.poll(() => picture.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.getByText('Ver mi cuenta')).toBeVisible();
  expect((await page.locator('body').innerText()).match(/^[a-z]+(-[a-z]+)+$/gm), 'bare keys').toBeNull();
});

test('only an answer without this version stops it, and then nothing leads past', async ({ page, sandbox }) => {
  const update = page.getByRole('button', { name: 'Ir a Google Play' });
  await sandbox.post('faults', { url: '/versiones/', status: 200, body: '' });
  await skipWelcome(page);
  await expect.poll(() => sandbox.requests('/versiones/')).toHaveLength(2);
  await expect(update).toHaveCount(0);

  await sandbox.post('faults', { url: '/versiones/', status: 200, body: { data: ['99.0'] } });
  await page.reload();
  await expect(update).toBeVisible();
  await device(page, 'back');
  await page.waitForTimeout(500);
  await expect(update).toBeVisible();
});

test('a home whose servers fail says so and offers another try', async ({ page, sandbox }) => {
  for (const url of ['peticiones', 'categoryview']) await sandbox.post('faults', { url, status: 500, times: 999 });
  await skipWelcome(page);
  await chooseChain(page, 'kzstreet');
  await expect(page.getByRole('heading', { name: 'Ha ocurrido algo inesperado' })).toBeVisible();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await fetch(`${sandbox.address}/sandbox/faults`, { method: 'DELETE' });
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(page.getByRole('button', { name: 'Gorras', exact: true })).toBeVisible();
});

test('one file of code brings the first screen, which stays small', async ({ request }) => {
  const hostPage = await (await request.get('/')).text();
  const named = new Set([...hostPage.matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, name]) => name));
  expect([...named].map((name) => name.replace(/-.*\./, '.'))).toEqual(['styles.css', 'main.js']);
  let compressed = 0;
  for (const name of named) compressed += gzipSync(await (await request.get(`/${name}`)).body()).length;
  expect(compressed).toBeGreaterThan(50_000);
  expect(compressed).toBeLessThan(180_000);
});
