import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { chooseChain, expect, openCartWith, signIn, skipWelcome } from './journey.ts';

const SHOES = '00006-001-27';

export const PAYMENT = 'page-forma-pago-v4-1';
export const SUMMARY = 'page-resumen-v4';
export const CONFIRMATION = 'page-confirmacion-compra-v4';
export const STORE = 'page-tienda-v4';

/** Takes somebody from the welcome, over a cart with one thing, to the payment page. Without a name it's a guest. */
export async function goToTill(page: Page, sandbox: Sandbox, name?: string, partNumber = SHOES): Promise<void> {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  if (name) {
    await page.getByRole('button', { name: 'Menú' }).click();
    await page.locator('side-menu').getByText('Ver mi cuenta').click();
    await signIn(page, name);
    await expect(page.locator('page-mi-cuenta')).toBeVisible(); // what was asked for comes after the sign-in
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

/** Changes the cart of whoever uses the app, as another device of theirs would. */
async function changeElsewhere(sandbox: Sandbox, path: string, body: object, method = 'POST'): Promise<void> {
  const [{ url, headers }] = (await sandbox.requests('/cart/@self')).slice(-1);
  const { wctoken, personalizationid } = headers;
  const changed = await fetch(`${sandbox.address}${url.split('/cart/')[0]}/${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', wctoken, personalizationid },
    body: JSON.stringify(body),
  });
  expect(changed.ok).toBe(true);
}
export const applyCodeElsewhere = (sandbox: Sandbox, promoCode: string) =>
  changeElsewhere(sandbox, 'cart/@self/assigned_promotion_code', { promoCode });
export const addElsewhere = (sandbox: Sandbox, partNumber: string) =>
  changeElsewhere(sandbox, 'cart', { orderItem: [{ partNumber, quantity: 1 }] });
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
    phone1: '5512345678',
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

/** From the payment page to the summary, once a way to pay is chosen. */
export async function goOn(page: Page): Promise<void> {
  const next = page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' });
  // The method chosen before may still be open, with its terms accepted: they have to be accepted again
  await expect(async () => {
    await page.locator('terms-acceptance input').check();
    await next.dblclick({ timeout: 2000 });
  }).toPass();
  await expect(page.locator(SUMMARY).getByRole('button', { name: /Finalizar compra|Pagar con/ })).toBeVisible();
}

/** Two taps, as of a nervous thumb. */
export const finish = (page: Page) => page.getByRole('button', { name: 'Finalizar compra' }).dblclick();

/** Answers on the page that the bank, or another gateway, opens over the app. */
export async function answer(page: Page, word: string): Promise<void> {
  const opened = page.waitForEvent('popup');
  await finish(page);
  const window = await opened;
  // It may have closed before the tap is reported.
  await window
    .getByText(word)
    .click()
    .catch(() => expect(window.isClosed()).toBe(true));
}

/** What the person reads, where they are, and what they have bought, with how many payments. */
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

/** None of the secrets is in the log, which has got what `logged` says by then, nor in what the phone stores. */
export async function expectUntold(page: Page, sandbox: Sandbox, secrets: string[], logged: RegExp): Promise<void> {
  const log = async () => JSON.stringify((await sandbox.requests('/api/v1/log')).map(({ body }) => body));
  await expect.poll(log, { timeout: 30_000 }).toMatch(logged);
  const stored = await allThatIsStored(page);
  expect(stored).toContain('cart-1');
  const told = (await log()) + stored;
  // As a word of its own: four digits are also found in the middle of some identifier.
  const isTold = (secret: string) => new RegExp(`(?<![\\w.-])${secret}(?![\\w.-])`).test(told);
  expect(secrets.filter(isTold)).toEqual([]);
}

/** Every value that the phone keeps for the app, with its name, as one text. */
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
