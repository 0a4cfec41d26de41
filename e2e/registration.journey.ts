import type { Page } from '@playwright/test';
import {
  addShoeOfKzstreet,
  askedOfQuenforta,
  chooseChain,
  device,
  expect,
  openFromMenu,
  signOut,
  skipWelcome,
  test,
} from './journey.ts';

const form = (page: Page) => page.locator('page-usuario-registro');
const create = (page: Page) => form(page).getByRole('button', { name: 'Crear cuenta' });

async function fill(page: Page, values: Record<string, string>): Promise<void> {
  for (const [name, value] of Object.entries(values)) await form(page).getByLabel(name, { exact: true }).fill(value);
}
async function welcomed(page: Page): Promise<void> {
  await expect(page.getByText('¡Bienvenido!')).toBeVisible();
  await page.locator('page-mensaje-exito').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

test('by e-mail: the customer is signed in, although requests fail after the account is created', async ({
  page,
  sandbox,
}) => {
  await skipWelcome(page);
  await chooseChain(page, 'kzstreet');
  await openFromMenu(page, 'Ver mi cuenta');
  await page.getByRole('button', { name: 'Regístrate con tu correo' }).click();
  const before = (await sandbox.requests('/store/')).length;

  await fill(page, { Nombre: 'Lía', 'Apellido paterno': 'Ríos', Teléfono: '551234567' });
  await fill(page, { 'Correo electrónico': 'ana@quenforta.example' });
  const [first, again] = [0, 1].map((place) => form(page).locator('input[autocomplete=new-password]').nth(place));
  await first.fill('secreto1');
  await again.fill('secreto1');
  await form(page).getByLabel('Acepto los términos').check();
  await expect(form(page).getByRole('alert')).toHaveCount(1);
  await expect(create(page)).toBeDisabled();
  await fill(page, { Teléfono: '5512345678' });
  await create(page).click();
  await page.locator('ion-alert', { hasText: 'correo' }).getByRole('button').click();

  await fill(page, { 'Correo electrónico': 'lia@quenforta.example' });
  await sandbox.post('faults', { method: 'GET', url: '/person/@self', status: 500, times: 2 });
  await sandbox.post('faults', { url: '/peticiones/webapp', status: 500 });
  await create(page).click();
  await page.locator('ion-alert', { hasText: 'Tu cuenta está creada' }).getByRole('button').click();
  // The account has the first password, so the form can't be changed any more
  await expect(form(page).locator('form')).toHaveAttribute('inert');
  await form(page).getByRole('button', { name: 'Entrar' }).dblclick();
  await welcomed(page);

  await expect(page.getByRole('heading', { name: 'Mi cuenta' })).toBeVisible();
  await addShoeOfKzstreet(page);
  expect(await askedOfQuenforta(sandbox, before)).toEqual(['person', 'person']);
  await page.reload();
  await chooseChain(page, 'kzstreet');
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.locator('side-menu')).toContainText('Lía Ríos');
});

test('with Facebook: the first time registers, the next signs in, until the account has a password of its own', async ({
  page,
  sandbox,
}) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await openFromMenu(page, 'Ver mi cuenta');
  const facebook = page.getByRole('button', { name: 'Entrar con Facebook' });
  await facebook.click();
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await expect(page.locator('ion-loading, ion-alert')).toHaveCount(0);

  await facebook.click();
  await page.getByRole('button', { name: 'Yuri' }).click();
  await expect(form(page).getByLabel('Nombre', { exact: true })).toHaveValue('Yuri');
  await fill(page, { 'Apellido paterno': 'Yuri', Teléfono: '5512345678' });
  await form(page).getByLabel('Acepto los términos').check();
  await sandbox.post('faults', { method: 'POST', url: '/person', drop: true, after: true });
  await create(page).click();
  await welcomed(page);

  await signOut(page);
  await openFromMenu(page, 'Ver mi cuenta');
  await device(page, 'choose', 'Yuri');
  await facebook.click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Yuri Yuri' })).toBeVisible();

  await page.getByRole('button', { name: 'Configuración' }).click();
  await page.getByRole('button', { name: 'Editar información' }).click();
  await page.getByRole('button', { name: 'Cambiar contraseña' }).click();
  const change = page.locator('page-cambiar-contrasena');
  for (const label of ['Escribe', 'Confirma']) await change.getByLabel(`${label} tu nueva`).fill('secreto1');
  await change.getByRole('button', { name: 'Guardar' }).click();
  await page.locator('page-mensaje-exito').getByRole('button', { name: 'Aceptar' }).click();
  await page.locator('page-editar-informacion-personal').getByRole('button', { name: 'Volver' }).click();
  await signOut(page);
  await openFromMenu(page, 'Ver mi cuenta');
  await device(page, 'choose', 'Yuri');
  await facebook.click();
  await fill(page, { 'Apellido paterno': 'Yuri', Teléfono: '5512345678' });
  await form(page).getByLabel('Acepto los términos').check();
  await create(page).click();
  await page.locator('ion-alert', { hasText: 'Ya tienes una cuenta' }).getByRole('button').click();
  await expect(page.getByRole('tab', { name: 'Entrar a mi cuenta' })).toHaveAttribute('aria-selected', 'true');
});

test('with Apple, on an iPhone: the app keeps the e-mail, which Apple sends only the first time', async ({ page }) => {
  await skipWelcome(page, '/?platform=ios');
  await chooseChain(page, 'quenforta');
  await openFromMenu(page, 'Ver mi cuenta');
  const apple = page.getByRole('button', { name: 'Entrar con Apple' });
  await apple.click();
  await page.getByRole('button', { name: 'Fallar' }).click();
  await page.locator('ion-alert', { hasText: 'Apple' }).getByRole('button').click();
  for (const name of ['Sofía', '']) {
    await apple.click();
    await page.getByRole('button', { name: 'Sofía Nava Cruz' }).click();
    await expect(form(page).getByLabel('Correo electrónico')).toHaveValue('sofia@social.example');
    await expect(form(page).getByLabel('Nombre', { exact: true })).toHaveValue(name);
    await form(page).getByRole('button', { name: 'Volver' }).click();
    await expect(form(page)).toHaveCount(0);
  }
});
