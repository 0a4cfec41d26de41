/*
 * Checks which chain's home the user ends up on after switching by hand, by a push message, by a
 * link or by a visit to another page. The class on the body tells which chain is active, and
 * headings show that its home is there too. Several tests delay a request of the old chain or of
 * the app's settings and switch meanwhile, because late answers must not undo the user's choice.
 * Where nothing is supposed to happen, they wait for a fixed time before looking.
 */
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import {
  chooseChain,
  device,
  expect,
  openFromMenu,
  openProductByPush,
  signIn,
  skipWelcome,
  test,
  visitKzstreet,
} from './journey.ts';

// Returns the promise of skipWelcome, so a test doesn't begin before the welcome has gone.
test.beforeEach(async ({ page }) => skipWelcome(page));

test('departments that arrive after a switch of the chain do not appear in the other chain', async ({
  page,
  sandbox,
}) => {
  // Nine requests can be delayed, so repeated ones don't bring the departments early either.
  await sandbox.post('faults', { url: `/search/resources/store/${KZSTREET}/categoryview`, delayMs: 3000, times: 9 });
  await chooseChain(page, 'kzstreet');
  await page.getByRole('button', { name: 'Cambiar tienda' }).click();
  await page.locator('ion-popover').getByRole('button', { name: 'quenforta' }).click();
  const departments = page.locator('.departments');
  await expect(departments.getByRole('button', { name: 'Hombre' })).toBeVisible();
  // Noted only when a department of quenforta is visible, or an empty or half-filled list would be
  // the measure.
  const shown = await departments.innerText();

  // Longer than the delay of 3 seconds, so the late departments of kzstreet have arrived by the
  // time of the comparison.
  await page.waitForTimeout(3500);
  expect(await departments.innerText()).toBe(shown);
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test('switching the chain shows the new store home, and closes the old chain’s pages in the other tabs', async ({
  page,
}) => {
  await chooseChain(page, 'quenforta');
  await page.getByRole('button', { name: 'Notificaciones' }).click();
  await page.getByRole('button', { name: 'Los Brisa 3 bajaron de precio' }).first().click();
  await expect(page.locator('page-detalle-producto-v4')).toBeVisible();
  // Opens the menu by its own method, from the product page. The cast is needed because the
  // element's type in the DOM doesn't know open().
  await page.locator('ion-menu').evaluate((menu) => (menu as HTMLElement & { open(): void }).open());
  await page.locator('side-menu').getByRole('button', { name: 'kzstreet' }).click();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  // The product was opened in this tab. The list must be back in its place, and returning to the
  // tab must not bring back quenforta.
  await page.getByRole('button', { name: 'Notificaciones' }).click();
  await expect(page.locator('page-notificaciones')).toBeVisible();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await device(page, 'back');
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
});

test('after a visit to the other chain, the home is as it was before', async ({ page }) => {
  await chooseChain(page, 'quenforta');
  const mark = page.locator('.content-custom-pager-line');
  // Two widths to the right is the third banner. The mark below it moves by its own width for each
  // banner, hence 200%.
  await page.locator('banner-informacion .track').evaluate((track) => track.scrollTo(2 * track.clientWidth, 0));
  await expect(mark).toHaveAttribute('style', /translateX\(200%\)/);
  await openFromMenu(page, 'Favoritos');
  await signIn(page, 'ana');
  await visitKzstreet(page);
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  // The visit to kzstreet must not reset the banner to the first one.
  await expect(mark).toHaveAttribute('style', /translateX\(200%\)/);
});

test('a push message opens a product of the other chain; back leads to the home of that chain', async ({ page }) => {
  await chooseChain(page, 'quenforta');
  // The third argument names a chain other than the one just chosen, so the app has to switch
  // before it can show the product.
  await openProductByPush(page, '100210', KZSTREET);
  const product = page.getByRole('heading', { name: 'Tenis Azotea Mid blanco y cielo' });
  await expect(product).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Secciones' })).toBeVisible();
  await device(page, 'back');
  await expect(product).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  // Reads the app's stored values directly in the page. IndexedDB reports by events, so the result
  // is wrapped in a promise that evaluate can wait for.
  const read = await page.evaluate(
    () =>
      new Promise((resolve) => {
        const open = indexedDB.open('__clubKZ');
        open.onsuccess = () => {
          const request = open.result.transaction('values').objectStore('values').get('notifications-opened');
          request.onsuccess = () => resolve(request.result);
        };
      }),
  );
  expect(read).toEqual(['1']);
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('a link that has to wait leaves the user in the store that they choose meanwhile', async ({ page, sandbox }) => {
  // The link can't be handled until the delayed settings have arrived, which leaves time to choose
  // a store by hand. The reload makes the app request them again.
  await sandbox.post('faults', { url: 'diccionario', delayMs: 4000 });
  await page.reload();
  // Starts listening before the link is opened and is awaited later, so that the response can't be
  // missed in between.
  const settings = page.waitForResponse(/diccionario/);
  await device(page, 'openLink', `appkz://link?action=1&store_id=${KZSTREET}`);
  await chooseChain(page, 'quenforta');
  await settings;
  // Gives the link time to act on the settings that have just arrived. Without this pause the
  // check would pass before a wrong switch could happen.
  await page.waitForTimeout(1000);
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
});

test('a link can switch the chain; links with an unknown chain or an unsafe URL are refused', async ({ page }) => {
  await chooseChain(page, 'quenforta');
  await device(page, 'openLink', 'appkz://link?action=1&store_id=abc');
  // An unknown chain brings no message to wait for, so the test waits briefly before it checks
  // that the chain is unchanged.
  await page.waitForTimeout(500);
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await device(page, 'openLink', 'appkz://link?action=abrirLanding&token=javascript:alert(1)');
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await device(page, 'openLink', `appkz://link?action=1&store_id=${KZSTREET}`);
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('an account page asks for a sign-in when it is opened by its URL', async ({ page }) => {
  await page.goto('/#/mi-cuenta');
  // The change of the fragment alone doesn't load the page, so the reload is what opens the app at
  // this address.
  await page.reload();
  await page.locator('ion-modal').getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
  // Closing the sign-in must lead to the choice of the store and leave nothing of the account page
  // behind.
  await expect(page.getByRole('heading', { name: 'Mi cuenta', level: 1 })).toHaveCount(0);
});
