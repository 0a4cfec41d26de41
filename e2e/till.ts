import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { chooseChain, expect, openCartWith, openFromMenu, signIn, skipWelcome } from './journey.ts';

const SHOES = '00006-001-27';

export const PAYMENT = 'page-forma-pago-v4-1';
export const SUMMARY = 'page-resumen-v4';
export const CONFIRMATION = 'page-confirmacion-compra-v4';
export const STORE = 'page-tienda-v4';

/** Starts the app, adds one product to the cart and opens the payment page. Without a name, the user is a guest. */
export async function goToTill(page: Page, sandbox: Sandbox, name?: string, partNumber = SHOES): Promise<void> {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  if (name) {
    await openFromMenu(page, 'Ver mi cuenta');
    await signIn(page, name);
    await expect(page.locator('page-mi-cuenta')).toBeVisible(); // It opens after the sign-in.
    const owner = async () => (await sandbox.requests('/cart/@self')).at(-1)!.headers['wctoken'];
    await expect.poll(owner).toMatch(/^member/);
  }
  await openCartWith(page, sandbox, { [partNumber]: 1 });
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  if (!name) {
    await page.getByRole('button', { name: 'Comprar como invitado' }).click();
    await fillInAddress(page);
  }
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  await expect(page.locator('page-forma-pago-v4-1 .method').first()).toBeVisible();
}

/** Changes the current user's cart on the server, as if they used another device. */
export async function changeElsewhere(
  sandbox: Sandbox,
  path: string,
  body?: object,
  method = 'POST',
): Promise<unknown> {
  const [{ url, headers }] = (await sandbox.requests('/cart/@self')).slice(-1);
  const { wctoken, personalizationid } = headers;
  const changed = await fetch(`${sandbox.address}${url.split('/cart/')[0]}/${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', wctoken, personalizationid },
    body: JSON.stringify(body),
  });
  expect(changed.ok).toBe(true);
  return changed.json();
}
export const applyCodeElsewhere = (sandbox: Sandbox, promoCode: string) =>
  changeElsewhere(sandbox, 'cart/@self/assigned_promotion_code', { promoCode });
/** Adds one piece. Returns the id of the line. */
export async function addElsewhere(sandbox: Sandbox, partNumber: string): Promise<string> {
  const added = await changeElsewhere(sandbox, 'cart', { orderItem: [{ partNumber, quantity: 1 }] });
  return (added as { orderItem: { orderItemId: string }[] }).orderItem[0].orderItemId;
}
export const removeElsewhere = (sandbox: Sandbox, orderItemId: string) =>
  changeElsewhere(sandbox, 'cart/@self/delete_order_item', { orderItemId }, 'PUT');
export async function payInCashElsewhere(sandbox: Sandbox): Promise<void> {
  const lines = 'cart/@self/payment_instruction';
  await changeElsewhere(sandbox, lines, {}, 'DELETE');
  await changeElsewhere(sandbox, lines, { paymentInstruction: [{ payMethodId: 'Efectivo' }] });
  await changeElsewhere(sandbox, 'cart/@self/checkout', {});
}

export async function fillInAddress(page: Page): Promise<void> {
  const address = {
    nickName: 'Casa',
    firstName: 'Luz',
    lastName: 'Ríos',
    phone1: '55-1234-5678',
    email1: 'luz@correo.example',
    calle: 'Durango',
    numExt: '245',
    zipCode: '06700',
  };
  for (const [name, value] of Object.entries(address)) {
    await page.locator(`address-fields [formcontrolname=${name}]`).fill(value);
  }
  await page
    .locator('address-fields pick')
    .getByRole('button', { name: /colonia/i })
    .click();
  await page.locator('ion-modal').getByRole('radio').first().click();
  await page.getByRole('button', { name: 'Enviar' }).click();
}

/** Goes from the payment page to the summary. A payment method must be chosen. */
export async function goOn(page: Page): Promise<void> {
  const next = page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' });
  // The terms of the method that was chosen before may still be on the page. If so, the next try accepts the new ones.
  await expect(async () => {
    await page.locator('terms-acceptance input').check();
    await next.dblclick({ timeout: 2000 });
  }).toPass();
  await expect(page.locator(SUMMARY).getByRole('button', { name: /Finalizar compra|Pagar con/ })).toBeVisible();
}

/** Taps twice, because a double tap must not buy twice. */
export const finish = (page: Page) => page.getByRole('button', { name: 'Finalizar compra' }).dblclick();

/** Finishes the purchase and taps a button on the payment page that opens in a second window. */
export async function answer(page: Page, word: string): Promise<void> {
  const opened = page.waitForEvent('popup');
  await finish(page);
  const window = await opened;
  // The tap can close the window before Playwright has finished the click.
  await window
    .getByText(word)
    .click()
    .catch(() => expect(window.isClosed()).toBe(true));
}

export async function restart(page: Page): Promise<void> {
  await page.goto('/'); // Without this, a page that was opened by its address would open again.
  await page.reload();
  await page.getByRole('button', { name: 'quenforta' }).click();
}

/** Pays, and restarts the app before it learns that the order was placed. */
export async function restartWhilePlacing(
  page: Page,
  sandbox: Sandbox,
  pay: (page: Page) => Promise<unknown>,
  meanwhile?: () => Promise<unknown>,
): Promise<void> {
  await sandbox.post('faults', { url: '/checkout', delayMs: 5000, after: true });
  await pay(page);
  await expect.poll(async () => (await sandbox.orders()).length).toBe(1);
  await meanwhile?.();
  await restart(page);
}

/** Expects a text, the page that is open then, and the number of orders, each with one payment. */
export async function expectEnd(
  page: Page,
  sandbox: Sandbox,
  text: string,
  place: string,
  orders: number,
): Promise<void> {
  await expect(page.getByText(text).locator('visible=true').first()).toBeVisible({ timeout: 30_000 });
  const alert = page.locator('ion-alert');
  if (await alert.count()) await alert.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('ion-loading, ion-alert')).toHaveCount(0);
  await expect(page.locator(`${place}:not(.ion-page-hidden)`)).toBeVisible();
  const bought = await sandbox.orders();
  expect(bought.map(({ paymentInstruction }) => paymentInstruction?.length)).toEqual(Array(orders).fill(1));
}

/** Waits until the server's log matches `logged`, then expects no secret in it or in what the phone stores. */
export async function expectUntold(page: Page, sandbox: Sandbox, secrets: string[], logged: RegExp): Promise<void> {
  const log = async () => JSON.stringify((await sandbox.requests('/api/v1/log')).map(({ body }) => body));
  await expect.poll(log, { timeout: 30_000 }).toMatch(logged);
  const stored = await allThatIsStored(page);
  expect(stored).toContain('cart-1');
  const texts = (await log()) + stored;
  // Only whole words count, because a long id can contain the same four digits by chance.
  const isFound = (secret: string) => new RegExp(`(?<![\\w.-])${secret}(?![\\w.-])`).test(texts);
  expect(secrets.filter(isFound)).toEqual([]);
}

/** Everything that the app has stored on the phone, as one text. */
const allThatIsStored = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    const answer = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const found: unknown[] = [{ ...localStorage }, { ...sessionStorage }, document.cookie];
    for (const { name } of await indexedDB.databases()) {
      const database = await answer(indexedDB.open(name!));
      for (const store of database.objectStoreNames) {
        const values = database.transaction(store).objectStore(store);
        found.push(await Promise.all([answer(values.getAllKeys()), answer(values.getAll())]));
      }
      database.close();
    }
    return JSON.stringify(found);
  });
