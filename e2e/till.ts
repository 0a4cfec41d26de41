import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { chooseChain, expect, openCartWith, signIn, skipWelcome } from './journey.ts';

const SHOES = '00006-001-27';

/** Takes somebody from the welcome, over a cart with a pair of shoes, to the payment page. Without a name it's a guest. */
export async function goToTill(page: Page, sandbox: Sandbox, name?: string): Promise<void> {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  if (name) {
    await page.getByRole('button', { name: 'Menú' }).click();
    await page.locator('side-menu').getByText('Ver mi cuenta').click();
    await signIn(page, name);
    const owner = async () => (await sandbox.requests('/cart/@self')).at(-1)!.headers['wctoken'];
    await expect.poll(owner).toMatch(/^member/);
  }
  await openCartWith(page, sandbox, { [SHOES]: 1 });
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  if (!name) {
    await page.getByRole('button', { name: 'Comprar como invitado' }).click();
    await fillInAddress(page);
  }
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  await expect(page.locator('page-forma-pago-v4-1 .method').first()).toBeVisible();
}

async function fillInAddress(page: Page): Promise<void> {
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

/** Every value that the phone keeps for the app, with its name, as one text. */
export const allThatIsStored = (page: Page): Promise<string> =>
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
