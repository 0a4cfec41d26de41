/*
 * Covers the start of the app: the welcome, the choice of a store, starts with few or no servers,
 * a required update and the size of the first download. Reloading the page stands for a restart,
 * with whatever the earlier start has stored. Most tests cut certain requests, check what the user
 * still sees, and some then end the faults and try again on the same page. The last test needs no
 * browser and measures the files that the host page names.
 */
import { gzipSync } from 'node:zlib';
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import { chooseChain, device, expect, openProductByPush, skipWelcome, test } from './journey.ts';

test('three taps lead through the welcome; a restart skips it', async ({ page, sandbox }) => {
  await page.goto('/');
  await expect(page.getByRole('heading', { name: /bienvenid/i })).toBeVisible();
  for (const label of ['Siguiente', 'Siguiente', 'Empezar']) await page.getByRole('button', { name: label }).click();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
  await expect(page.locator('ion-loading')).toHaveCount(0);

  await page.reload();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
  await chooseChain(page, 'quenforta');
  // Waits for a first cart request, because the loop below would pass without checking anything if
  // the log were empty.
  await expect.poll(() => sandbox.requests('/cart/')).not.toEqual([]);
  for (const { headers } of await sandbox.requests('/cart/')) expect(headers['wctoken']).toBeTruthy();
  const guests = await sandbox.requests('/guestidentity');
  // The log covers both starts, so the app may not open a new guest session for each request that
  // needs one.
  expect(guests.length, 'guest sessions opened').toBeLessThanOrEqual(2);
});

test('the welcome asks for the location once; a push message waits until the welcome is finished', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Siguiente' }).click();
  // Arrives in the middle of the welcome. The product may open only after “Empezar”, and then in
  // kzstreet without asking for a store.
  await openProductByPush(page, '100210', KZSTREET);
  await page.getByRole('button', { name: 'Activar localización' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Activar' }).click();
  // All pages of the welcome may be in the document at once, so being in view is what tells which
  // one is shown.
  await expect(page.getByRole('button', { name: 'Activar notificaciones' })).toBeInViewport();
  await page.getByRole('button', { name: 'Empezar' }).click();
  await expect(page.getByRole('heading', { name: 'Tenis Azotea Mid blanco y cielo' })).toBeVisible();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('the last welcome page shows an error while the servers are down, and can be retried', async ({
  page,
  sandbox,
}) => {
  await page.goto('/');
  await expect(page.getByRole('heading', { name: /bienvenid/i })).toBeVisible();
  // Set once the welcome is up, so that only the guest session fails and not the page itself. The
  // fault lasts until it is ended by hand, just before the second try.
  await sandbox.post('faults', { url: '/guestidentity', drop: true, times: 99 });
  for (const label of ['Siguiente', 'Siguiente', 'Empezar']) await page.getByRole('button', { name: label }).click();
  const alert = page.locator('ion-alert');
  await expect(alert).toContainText('Ha ocurrido algo inesperado');
  await alert.getByRole('button').click();
  await sandbox.endFaults();
  await page.getByRole('button', { name: 'Empezar' }).click();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
});

test("when a store's code can't be loaded, the store can be chosen again", async ({ page, sandbox }) => {
  await page.goto('/');
  for (const label of ['Siguiente', 'Siguiente']) await page.getByRole('button', { name: label }).click();
  // The alert's own code may come in a chunk of its own. It must be there before the chunks are
  // cut, or the error could not be shown.
  await page.waitForFunction(() => customElements.get('ion-alert'));
  await sandbox.post('faults', { url: '/chunk-', drop: true, times: 99 });
  await page.getByRole('button', { name: 'Empezar' }).click();
  await page.getByRole('button', { name: 'quenforta' }).click();
  await page.locator('ion-alert').getByRole('button').click();
  await sandbox.endFaults();
  // The same page is used without a reload, so a chunk that failed once must be asked for again.
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
});

test('without servers, the next start uses the stored dictionary and departments', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('button', { name: /Carrito/ })).toBeVisible();
  await sandbox.post('dictionary', { departamentos: 'Secciones' });
  await page.reload();
  await chooseChain(page, 'quenforta');
  // Proves that the new dictionary has arrived before the servers go away. “Secciones” differs
  // from the text the app started with, so the next start can only have it from storage.
  await expect(page.getByRole('heading', { name: 'Secciones' })).toBeVisible();

  for (const url of ['/webapp/', '/wcs/', '/search/']) await sandbox.post('faults', { url, drop: true, times: 9999 });
  await page.reload();
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('heading', { name: 'Secciones' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Carrito/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Hombre' })).toBeVisible();
});

test('the first start shows texts and pictures although the dictionary fails to load', async ({ page, sandbox }) => {
  await sandbox.post('faults', { url: 'diccionario', status: 500, times: 99 });
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  const picture = page.getByRole('button', { name: 'Hombre' }).locator('img');
  await expect(picture).toHaveAttribute('src', /\/wcsstore\//);
  // An image that fails to load has a natural width of 0, so the address alone would not prove
  // that a picture is shown.
  await expect.poll(() => picture.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.getByText('Ver mi cuenta')).toBeVisible();
  // Finds lines made up only of lower-case words joined by hyphens, such as
  // `ingresar-cuenta-message`, which is what a key without a text looks like. “Ver mi cuenta”
  // doesn't match. With the `g` flag, `match` gives null when there is none.
  const bareKeys = async () => (await page.locator('body').innerText()).match(/^[a-z]+(-[a-z]+)+$/gm);
  expect(await bareKeys()).toBeNull();
  await openProductByPush(page, '100006');
  await expect(page.getByText('¿Tienes dudas?')).toBeVisible();
  expect(await bareKeys()).toBeNull();
});

test("an update is required only if the server lists versions without this one; back can't skip it", async ({
  page,
  sandbox,
}) => {
  const update = page.getByRole('button', { name: 'Ir a Google Play' });
  // Neither answer holds a list of versions, so neither may demand an update.
  for (const body of ['', {}]) await sandbox.post('faults', { url: '/versiones/', status: 200, body });
  await skipWelcome(page);
  // Both answers must have been used before the update button is found absent, or the check could
  // come too early.
  await expect.poll(() => sandbox.requests('/versiones/')).toHaveLength(2);
  await chooseChain(page, 'quenforta');
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  await expect(update).toHaveCount(0);

  // A list without the running version is what makes the update required.
  await sandbox.post('faults', { url: '/versiones/', status: 200, body: { data: ['99.0'] } });
  await page.reload();
  await expect(update).toBeVisible();
  await device(page, 'back');
  // The dialog is visible already, so checking at once would pass even if going back were about to
  // close it.
  await page.waitForTimeout(500);
  await expect(update).toBeVisible();
});

test("the store home shows an error when it can't be loaded, and can be retried", async ({ page, sandbox }) => {
  for (const url of ['peticiones', 'categoryview']) await sandbox.post('faults', { url, status: 500, times: 999 });
  await skipWelcome(page);
  await chooseChain(page, 'kzstreet');
  await expect(page.getByRole('heading', { name: 'Ha ocurrido algo inesperado' })).toBeVisible();
  // The error belongs to the page alone; an alert on top of it would tell the user twice.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await sandbox.endFaults();
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(page.getByRole('button', { name: 'Gorras', exact: true })).toBeVisible();
});

test('the first screen needs one script and one style sheet, below 180 kB compressed', async ({ request }) => {
  const hostPage = await (await request.get('/')).text();
  // The set keeps a file once even if the page names it in several places, as a preload and a
  // script would.
  const named = new Set([...hostPage.matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, name]) => name));
  // Cuts out the part between the first hyphen and the last dot, which changes with the content:
  // `main-AB12.js` becomes `main.js`. The order is that of the host page.
  expect([...named].map((name) => name.replace(/-.*\./, '.'))).toEqual(['styles.css', 'main.js']);
  let compressed = 0;
  for (const name of named) compressed += gzipSync(await (await request.get(`/${name}`)).body()).length;
  // The lower bound makes sure that real files were measured and not, say, two short error pages.
  expect(compressed).toBeGreaterThan(50_000);
  expect(compressed).toBeLessThan(180_000);
});
