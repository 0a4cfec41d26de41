import type { Page } from '@playwright/test';
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import {
  addShoeOfKzstreet,
  beginSignIn,
  chooseChain,
  device,
  expect,
  openAccount,
  openCartWith,
  openFromMenu,
  signIn,
  signOut,
  skipWelcome,
  test,
} from './journey.ts';
import { goToTill } from './till.ts';

const tab = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Secciones' }).getByRole('button', { name });
const history = (page: Page) => page.locator('page-orders block-noticias');

async function openHistory(page: Page): Promise<void> {
  await openFromMenu(page, 'Ver mi cuenta');
  await page.locator('page-mi-cuenta').getByRole('button', { name: 'Ver todo' }).locator('visible=true').click();
  await expect(history(page).locator('visible=true')).toBeVisible();
}

/** No page is left that shows a customer's data, on any tab. */
async function expectNothingPersonal(page: Page): Promise<void> {
  await expect(
    page.locator('page-mi-cuenta, page-orders, page-orden, page-favoritos, page-datos-envio-miembro-v4, ion-modal'),
  ).toHaveCount(0);
}

test('nothing of a customer is left after signing out, on any tab', async ({ page }) => {
  await openAccount(page, 'ana');
  await tab(page, 'Notificaciones').click();
  await tab(page, 'Noticias').click();
  await openHistory(page);
  await tab(page, 'Cambiar tienda').click();
  await page.locator('page-cambio-tienda-v4').getByRole('button', { name: 'kzstreet' }).click();
  await openHistory(page);
  await device(page, 'back');
  await signOut(page);
  await expectNothingPersonal(page);
  await expect(page.locator('page-tienda-v4').getByRole('button', { name: 'Menú' })).toBeVisible();
  await tab(page, 'Noticias').click();
  await expect(page.getByRole('heading', { name: 'Noticias' })).toBeInViewport();
});

test('nothing of a customer is left when the servers end the session', async ({ page, sandbox }) => {
  const endSession = () => sandbox.post('expire', { errorKey: 'CWXBB1012E' });
  await goToTill(page, sandbox, 'ana');
  await device(page, 'back');
  await page.getByRole('button', { name: 'Editar dirección' }).click();
  await endSession();
  await page.getByRole('button', { name: 'Enviar' }).click();
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeInViewport();
  await expectNothingPersonal(page);

  // The product page stays, but not the favourites below it.
  await openFromMenu(page, 'Favoritos');
  await signIn(page, 'ana');
  await page.locator('page-favoritos').getByRole('button', { name: 'Ver producto' }).first().click();
  const product = page.locator('page-detalle-producto-v4');
  await product.locator('.sizes').getByRole('button', { name: 'G', exact: true }).click();
  await endSession();
  await product.getByRole('button', { name: 'Agregar al carrito' }).click();
  await page.getByRole('button', { name: 'Seguir comprando' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expectNothingPersonal(page);
  await device(page, 'back');
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeInViewport();

  // A page that was opened by its address gives way to the first one.
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  await page.goto('/#orders');
  await page.reload();
  await expect(history(page)).toBeVisible();
  await endSession();
  await history(page).getByRole('button').first().click();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
  await expectNothingPersonal(page);
});

test('what guests have in their carts goes along when they sign in, in both chains', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await openCartWith(page, sandbox, { '00007-001-U': 2 });
  await expect(page.locator('page-carrito-v4 order-line')).toBeVisible();
  await addShoeOfKzstreet(page);
  await page.getByRole('button', { name: 'Seguir comprando' }).click();

  // The line is added to the account's cart, but the response gets lost.
  await sandbox.post('faults', { method: 'POST', url: '/cart', drop: true, after: true });
  await page.getByRole('button', { name: 'Favorito' }).click();
  await signIn(page, 'beto');
  await expect(page.getByRole('button', { name: 'Carrito, 1 artículo' })).toBeVisible();
  await tab(page, 'Cambiar tienda').click();
  await page.locator('page-cambio-tienda-v4').getByRole('button', { name: 'quenforta' }).click();
  await expect(page.locator('page-tienda-v4').getByRole('button', { name: 'Carrito, 2 artículos' })).toBeVisible();
});

test('guests keep their cart if the app is closed while they sign in', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await addShoeOfKzstreet(page);
  await page.getByRole('button', { name: 'Seguir comprando' }).click();
  const reopen = async () => {
    await page.goto('/');
    await page.getByRole('button', { name: 'kzstreet' }).click();
    await expect(page.getByRole('button', { name: 'Carrito, 1 artículo' })).toBeVisible();
  };
  const isSignedIn = async () =>
    (await sandbox.requests('/cart/@self')).at(-1)!.headers['wctoken'].startsWith('member');

  await reopen();
  // First while the customer data is on its way, then while the lines are.
  for (const [method, url, signedIn] of [
    ['GET', '/person/@self', false],
    ['POST', `/store/${KZSTREET}/cart`, true],
  ] as const) {
    const sent = async () => (await sandbox.requests(url)).filter((request) => request.method === method).length;
    const before = await sent();
    await sandbox.post('faults', { method, url, delayMs: 5000, drop: true });
    await openFromMenu(page, 'Ver mi cuenta');
    await beginSignIn(page, 'beto');
    await expect.poll(sent).toBeGreaterThan(before);
    await reopen();
    expect(await isSignedIn()).toBe(signedIn);
  }
});
