import { expect, test as base, type Page } from '@playwright/test';
import type { AddressInfo } from 'node:net';
import { findSku, KZSTREET, QUENFORTA } from '../sandbox/data/catalogue.ts';
import { remoteControl, type Sandbox } from '../sandbox/remote-control.ts';
import { buildServer } from '../sandbox/server.ts';
import { NotificationType, type PushNotificationData } from '../src/services/engagement/notification-type.ts';

export { expect };

interface Fixtures {
  sandbox: Sandbox;
}
interface WorkerFixtures {
  appFolder: string;
  server: string;
}

/** For each test, `page` uses a sandbox that has just been reset. `sandbox` controls that sandbox. */
export const test = base.extend<Fixtures, WorkerFixtures>({
  appFolder: ['dist/app', { option: true, scope: 'worker' }],
  server: [
    async ({ appFolder }, use) => {
      const server = await buildServer(appFolder);
      await server.listen({ port: 0, host: '127.0.0.1' });
      await use(`http://localhost:${(server.server.address() as AddressInfo).port}`);
      server.server.closeAllConnections();
      await server.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ server }, use) => use(server),
  page: async ({ page }, use) => {
    await page.addLocatorHandler(clubInvitation(page), (dialog) =>
      // Also when a message covers it
      dialog.getByRole('button', { name: 'Cancelar', includeHidden: true }).dispatchEvent('click'),
    );
    await use(page);
  },
  sandbox: [
    async ({ server }, use) => {
      const sandbox = remoteControl(server);
      await sandbox.post('reset');
      await use(sandbox);
    },
    { auto: true },
  ],
});

/**
 * When the account page opens, it offers a club card to customers without one. The journeys decline it, except those
 * that remove this handler.
 */
export const clubInvitation = (page: Page) =>
  page.locator('page-modal-mensaje-clubkz-puntos', { hasText: 'Liga tu tarjeta y junta' });

/** Calls a function of `window.device`, which controls the pretend phone. Waits until the app has added it. */
export async function device(page: Page, operation: string, ...args: unknown[]): Promise<unknown> {
  await page.waitForFunction(() => 'device' in window);
  return page.evaluate(
    ([name, values]) =>
      (window as unknown as { device: Record<string, (...a: unknown[]) => unknown> }).device[name](...values),
    [operation, args] as const,
  );
}

/** Receives a push message and taps it. */
export const tapPush = (page: Page, message: PushNotificationData) =>
  device(page, 'push', { notificationId: '1', ...message }, { opened: true });
export const openProductByPush = (page: Page, product_id: string, store_id = QUENFORTA) =>
  tapPush(page, { tipo_notificacion: NotificationType.PRODUCT, store_id, product_id });

/** Opens the app and taps through the welcome pages, up to the page that chooses a chain. */
export async function skipWelcome(page: Page, address = '/'): Promise<void> {
  await page.goto(address);
  for (const label of ['Siguiente', 'Siguiente', 'Empezar']) await page.getByRole('button', { name: label }).click();
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
}

export async function chooseChain(page: Page, chain: 'quenforta' | 'kzstreet'): Promise<void> {
  await page.getByRole('button', { name: chain }).click();
  await expect(page.getByRole('navigation', { name: 'Secciones' })).toBeVisible();
}

/** Opens the side menu and taps an entry. */
export async function openFromMenu(page: Page, entry: string): Promise<void> {
  const menu = page.getByRole('button', { name: 'Menú' }).locator('visible=true');
  await expect(menu).toHaveCount(1); // While the page changes, there are two.
  await menu.click();
  await page.locator('side-menu').getByRole('button', { name: entry }).click();
}

/** Opens the side menu with a swipe from the edge of the screen. */
export async function swipeMenuIn(page: Page): Promise<void> {
  await page.mouse.move(5, 500);
  await page.mouse.down();
  await page.mouse.move(300, 500, { steps: 10 });
  await page.mouse.up();
}

/** Opens a product of kzstreet from the favourites, which switches to that chain. Then leaves both pages again. */
export async function visitKzstreet(page: Page): Promise<void> {
  const boots = page.locator('page-favoritos li', { hasText: 'Tenis Azotea Mid' });
  await boots.getByRole('button', { name: 'Ver producto' }).click();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await page.locator('page-detalle-producto-v4').getByRole('button', { name: 'Volver' }).click();
  await page.locator('page-favoritos').getByRole('button', { name: 'Volver' }).click();
}

/** Signs in a sample customer. The sign-in modal must be open. */
export async function signIn(page: Page, name: string): Promise<void> {
  await beginSignIn(page, name);
  await expect(page.locator('page-inicio-sesion')).toHaveCount(0);
}
/** Like `signIn`, without waiting for the end. */
export async function beginSignIn(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Ya tengo una cuenta' }).click();
  const form = page.locator('page-inicio-sesion');
  await form.getByRole('textbox', { name: 'Correo electrónico' }).fill(`${name}@quenforta.example`);
  await form.getByRole('textbox', { name: 'Contraseña' }).fill('Muestra1');
  await form.getByRole('button', { name: 'Entrar', exact: true }).click();
}

/** Opens a shoe of kzstreet by a push message and adds it to the cart. */
export async function addShoeOfKzstreet(page: Page): Promise<void> {
  await openProductByPush(page, '100008', KZSTREET);
  const product = page.locator('page-detalle-producto-v4');
  await product.getByRole('button', { name: '27', exact: true }).click();
  await product.getByRole('button', { name: 'Agregar al carrito' }).click();
  await expect(page.getByRole('button', { name: 'Seguir comprando' })).toBeVisible();
}

/**
 * Returns the requests to quenforta, without those for past orders, which the account page loads from both chains.
 * `before` is the number of earlier requests to both chains, which are left out.
 */
export async function askedOfQuenforta(sandbox: Sandbox, before: number): Promise<string[]> {
  const asked = (await sandbox.requests('/store/')).slice(before);
  return asked.flatMap(({ url }) => url.split('/store/1/')[1] ?? []).filter((url) => !url.startsWith('order/@history'));
}

/** Signs out from the account page, which leads to the store's home. */
export async function signOut(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Configuración' }).click();
  await page.getByRole('button', { name: 'Cerrar sesión' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeInViewport();
}

/** Adds SKUs to the current user's cart on the server and opens the cart. `lines` are quantities by part number. */
export async function openCartWith(page: Page, sandbox: Sandbox, lines: Record<string, number>): Promise<void> {
  const { storeId } = findSku(Object.keys(lines)[0])!.product;
  const read = `/store/${storeId}/cart/@self`;
  await expect.poll(async () => (await sandbox.requests(read)).at(-1)?.status).toBeGreaterThan(0);
  const { wctoken, personalizationid } = (await sandbox.requests(read)).at(-1)!.headers;
  const added = await fetch(`${sandbox.address}/wcs/resources/store/${storeId}/cart`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', wctoken, personalizationid },
    body: JSON.stringify({
      orderItem: Object.entries(lines).map(([partNumber, quantity]) => ({ partNumber, quantity })),
    }),
  });
  expect(added.status).toBe(201);
  await device(page, 'openLink', `appkz://link?action=1&store_id=${storeId}`);
  await page.getByRole('button', { name: /^Carrito, [1-9]/ }).click();
}

/** Starts the app, signs in a sample customer and opens their account page. */
export async function openAccount(
  page: Page,
  name: string,
  chain: 'quenforta' | 'kzstreet' = 'quenforta',
): Promise<void> {
  await skipWelcome(page);
  await chooseChain(page, chain);
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, name);
  await expect(page.locator('page-mi-cuenta .wallet')).toBeVisible();
}

/** The cards on the account page. */
export const wallet = (page: Page) => page.locator('page-mi-cuenta .wallet').getByRole('button');
