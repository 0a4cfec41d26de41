/*
 * Drives the app through a sandbox server and a pretend phone whose position, location permission
 * and scanner are set with `device`. The first test moves between two stores and checks which one
 * supplies the sizes on a product page. The second goes from refused location to a position with
 * no store nearby, and the third makes two city responses arrive in the wrong order. Faults and
 * positions are set before the step that depends on them, so the order of the lines matters.
 */
import type { Page } from '@playwright/test';
import { chooseChain, device, expect, openProductByPush, skipWelcome, test } from './journey.ts';

/**
 * Latitude, then longitude: spread into the last two arguments of `setPosition`.
 */
const PLAZA_MIRADOR = [19.3799, -99.1781];
const CENTRO_MADERO = [19.4326, -99.1332];
const departments = (page: Page) => page.getByRole('heading', { name: 'Departamentos' });

/**
 * Before each code that differs from the first, this waits for the message that the previous one
 * was not found. So every code but the last must be unknown to the app, and a single code expects
 * no message.
 */
async function scan(page: Page, ...codes: string[]): Promise<void> {
  await page.getByRole('button', { name: 'Escanear código' }).click();
  await expect(page.locator('.box-qr')).toBeInViewport();
  for (const code of codes) {
    if (code !== codes[0]) await expect(page.getByText('No encontramos ese código')).toBeInViewport();
    await device(page, 'scan', code);
  }
}

test('in a store, a shelf label opens its product with the sizes of that store', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await device(page, 'setPosition', ...PLAZA_MIRADOR);
  // Set before the chain is chosen, so that the heading can be measured while the store is still
  // being looked up.
  await sandbox.post('faults', { url: '/storelocator/', delayMs: 1500 });
  await chooseChain(page, 'quenforta');
  await expect(departments(page)).toBeVisible();
  const before = await departments(page).boundingBox();
  await expect(page.getByText('Estás en Plaza Mirador')).toBeVisible();
  // Same position and size as before the store's name appeared: the late answer must not push the
  // page down.
  expect(await departments(page).boundingBox()).toEqual(before);

  await scan(
    page,
    'un texto cualquiera',
    'https://quenforta.example/tenis-r%C3%A1faga-naranja-cempas%C3%BAchil?color=1',
  );
  await expect(page.getByRole('heading', { name: 'Tenis Ráfaga naranja cempasúchil' })).toBeInViewport();
  await expect(page.getByText('Tallas disponibles en Plaza Mirador')).toBeVisible();
  await expect(page.locator('.disponible').first()).toBeVisible();
  const [sizes] = await sandbox.requests('/productAvailability/Availability/');
  // The logged address is percent-encoded, so it is decoded before the accents are compared.
  // `?municipality=` directly after the product's name shows that `color=1` from the label was not
  // passed on.
  expect(decodeURIComponent(sizes.url)).toContain('/tenis-ráfaga-naranja-cempasúchil?municipality=Benito');

  await page.getByRole('button', { name: /^Talla: / }).click();
  await page.getByRole('radio', { name: '28.5' }).click();
  await page.getByRole('button', { name: 'Buscar' }).click();
  await expect(page.getByRole('button', { name: 'Cómo llegar' }).first()).toBeVisible();
  await device(page, 'back');
  await expect(page.locator('ion-modal')).toHaveCount(0);

  // The user walks to another store. The open page keeps the sizes of the first one.
  await device(page, 'pause');
  await device(page, 'setPosition', ...CENTRO_MADERO);
  await device(page, 'resume');
  // Only has to be in the DOM, because the product page is still open on top.
  await expect(page.getByText('Estás en Centro Madero')).toBeAttached();
  await expect(page.getByText('Tallas disponibles en Plaza Mirador')).toBeVisible();
  await device(page, 'back');
  await scan(page, '1,00006-001-27');
  await expect(page.getByText('Tallas disponibles en Centro Madero')).toBeVisible();
});

test('the user can allow the location to find the store; far from all stores, that button disappears', async ({
  page,
}) => {
  await skipWelcome(page);
  await chooseChain(page, 'kzstreet');
  const activate = page.getByRole('button', { name: 'Activar' });
  await activate.click();
  // No name is given, so this works only while the alert has exactly one button.
  await page.locator('ion-alert').getByRole('button').click();

  await device(page, 'setPermission', 'location', 'DENIED_ALWAYS');
  await activate.click();
  await page.getByRole('button', { name: 'Ir a configuración' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await device(page, 'setPermission', 'location', 'GRANTED');
  await device(page, 'setPosition', 25, -105);
  // The permission and position change while the user would be in the settings; the app is told on
  // its return.
  await device(page, 'resume');
  await page.getByRole('button', { name: 'Ver sucursales' }).click();
  // An alert over the page says that there are no stores nearby.
  await page.getByRole('alertdialog', { name: 'Sucursales' }).getByRole('button').click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Sucursales', level: 1 })).toBeVisible();
  await device(page, 'back');
  await expect(departments(page)).toBeVisible();
  await expect(activate).toBeHidden();
});

test('the store search uses the state that was chosen last, even if an earlier response comes late', async ({
  page,
  sandbox,
}) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await openProductByPush(page, '100006');
  await page.getByRole('button', { name: '26', exact: true }).click();
  await page.getByRole('button', { name: 'Ver disponibilidad en tienda' }).click();

  const modal = page.locator('page-disponibilidad-tiendas');
  // Found by accessible name, because the visible text changes to the chosen place.
  const [state, city] = ['Elige tu estado', 'Elige tu ciudad'].map((name) => modal.getByRole('button', { name }));
  const choose = async (name: string) => {
    await state.click();
    await page.getByRole('radio', { name, exact: true }).click();
  };
  // The first list must have arrived before the delay is set, or the delay would hit that request
  // instead.
  await expect(city).toHaveText('Tijuana');
  // The cities of the first state arrive after those of the second.
  await sandbox.post('faults', { url: 'GetPhysicalStores', delayMs: 2000 });
  await choose('Ciudad de México');
  await choose('Nuevo León');
  await expect(city).toHaveText('Monterrey');
  // Lets the delayed cities of Ciudad de México arrive before the search. Without this wait the
  // search could run too early to be affected by them.
  await page.waitForTimeout(2000);
  await modal.getByRole('button', { name: 'Buscar' }).click();
  await expect(modal.getByRole('button', { name: 'Paseo Regio' })).toBeVisible();
});
