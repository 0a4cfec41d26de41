/*
 * Drives the log-in form of the app in a browser and compares what the user sees with the requests
 * that the sandbox has recorded. Before a test begins, kzstreet is chosen and the log-in tab is
 * open, so the test can start with typing. Faults are posted to the sandbox shortly before the
 * step that should meet them, since an earlier matching request could use them up. Sign-ins are
 * judged by the headers of later requests, which tell a guest, a member and a remembered customer
 * apart.
 */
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

const modal = (page: Page) => page.locator('page-tabs-inicio-registro');
const logIn = (page: Page) => page.locator('page-inicio-sesion');
/**
 * Without exact, the name would match as a part of longer names, and a click fails as soon as two
 * buttons match.
 */
const enter = (page: Page) => logIn(page).getByRole('button', { name: 'Entrar', exact: true });
const toast = (page: Page) => page.locator('.toast');

async function type(page: Page, name: string, password = 'Muestra1'): Promise<void> {
  await logIn(page).getByRole('textbox', { name: 'Correo electrónico' }).fill(`${name}@quenforta.example`);
  await logIn(page).getByRole('textbox', { name: 'Contraseña' }).fill(password);
}

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'kzstreet');
  await openFromMenu(page, 'Ver mi cuenta');
  await page.getByRole('tab', { name: 'Entrar a mi cuenta' }).click();
});

test('wrong passwords are counted; after cancelling, the guest can shop in the same chain', async ({
  page,
  sandbox,
}) => {
  await type(page, 'ana', 'otra1');
  await enter(page).click();
  await expect(toast(page)).toHaveText('El correo o la contraseña no son correctos.');
  await enter(page).click();
  await expect(toast(page)).toContainText('4.');

  // An attempt without a connection must not use up one of those that are left: the toast says 4
  // before it, and 3 after the next attempt online.
  await device(page, 'setOnline', false);
  await enter(page).click();
  await expect(toast(page)).toContainText('conexión');
  await device(page, 'setOnline', true);
  await enter(page).click();
  await expect(toast(page)).toContainText('3.');

  await device(page, 'back');
  await page.getByRole('button', { name: 'Cerrar' }).click();
  await expect(modal(page)).toHaveCount(0);
  // Counted after the failed log-ins, so that the comparison covers just the shopping. The empty
  // list then means that shopping as a guest in kzstreet asked nothing of quenforta.
  const before = (await sandbox.requests('/store/')).length;
  await addShoeOfKzstreet(page);
  expect(await askedOfQuenforta(sandbox, before)).toEqual([]);
});

test("when the customer data can't be loaded after the log-in, the user stays a guest", async ({ page, sandbox }) => {
  // With times: 2, a second GET fails like the first, so one repeated try by the app would not
  // rescue the log-in.
  await sandbox.post('faults', { method: 'GET', url: '/person/@self', status: 500, times: 2 });
  await type(page, 'ana');
  await enter(page).click();
  await expect(toast(page)).toBeVisible();
  await page.getByRole('button', { name: 'Cerrar' }).click();
  await page.reload();
  await chooseChain(page, 'kzstreet');
  // Waits for at least two cart requests, because the loop below would also pass on an empty list.
  await expect.poll(async () => (await sandbox.requests('/cart/@self')).length).toBeGreaterThan(1);
  // Goes through the whole record, including requests from before the reload. A single one with a
  // token that doesn't start with "guest" fails the test.
  for (const { headers } of await sandbox.requests('/cart/@self')) expect(headers['wctoken']).toMatch(/^guest/);
});

test('an expired password is changed during the sign-in, a forgotten one is reset by e-mail', async ({
  page,
  sandbox,
}) => {
  // Read before the password reset, because the list expected at the end begins with the
  // resetPassword request.
  const before = (await sandbox.requests('/store/')).length;
  await page.getByRole('button', { name: 'Olvidé mi contraseña' }).click();
  await page.locator('page-recuperar-contrasena input').fill('ana@quenforta.example');
  await sandbox.post('faults', { url: 'resetPassword', status: 200, body: '' });
  await page.getByRole('button', { name: 'Recuperar contraseña' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(logIn(page)).toBeInViewport();

  await type(page, 'elena');
  await enter(page).click();
  const form = page.locator('page-confirmar-nueva-contrasena');
  // The fields are told apart by their position: current password, new password, repetition.
  // Locators are looked up when they are used, so these can be made before the form has appeared.
  const [current, first, again] = [0, 1, 2].map((place) => form.locator('input').nth(place));
  await current.fill('Muestra1');
  await first.fill('corta');
  await again.fill('Nueva12');
  // No further field is filled after this one, so the focus has to be taken away explicitly, as a
  // user does by tapping elsewhere.
  await again.blur();
  await expect(form.getByRole('alert')).toHaveCount(2);
  await expect(form.getByRole('button', { name: 'Guardar' })).toBeDisabled();
  await first.fill('Nueva12');
  // The sandbox carries out the password change and then drops the response. The app has to find
  // out by itself that the new password is already valid, and still finish the sign-in.
  await sandbox.post('faults', { url: '/loginidentity', drop: true, after: true });
  await form.getByRole('button', { name: 'Guardar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await expect(page.getByRole('heading', { name: 'Mi cuenta' })).toBeVisible();
  await addShoeOfKzstreet(page);
  // The main chain gets only the requests of the sign-in.
  const signIns = ['person/@self?action=resetPassword', ...Array(3).fill('loginidentity')];
  // The taps on Entrar and Guardar account for two of the three loginidentity requests. The app
  // sends the third by itself after the lost response.
  expect(await askedOfQuenforta(sandbox, before)).toEqual(signIns);
});

test('a new password is kept on the phone only if its own customer wants that, whatever others chose', async ({
  page,
  sandbox,
}) => {
  await type(page, 'beto');
  // Beto asks to be remembered, and elena, who signs in next on the same phone, doesn't. His
  // choice must not be applied to her new password.
  await logIn(page).getByLabel('Recordar usuario').check();
  await enter(page).click();
  await expect(page.getByRole('heading', { name: 'Mi cuenta' })).toBeVisible();
  await signOut(page);

  await openFromMenu(page, 'Ver mi cuenta');
  await page.getByRole('tab', { name: 'Entrar a mi cuenta' }).click();
  await type(page, 'elena');
  await enter(page).click();
  const fields = page.locator('page-confirmar-nueva-contrasena input');
  // entries() gives pairs of position and text, so place 0 gets the current password, and places 1
  // and 2 get the new one.
  for (const [place, text] of ['Muestra1', 'Nueva12', 'Nueva12'].entries()) await fields.nth(place).fill(text);
  await page.getByRole('button', { name: 'Guardar' }).click();
  await expect(page.getByRole('heading', { name: 'Mi cuenta' })).toBeVisible();
  // Takes the latest request, which is elena's, since beto's came before his sign-out.
  const [{ headers }] = (await sandbox.requests('/person/@self')).slice(-1);
  // A remembered customer's requests carry the password in a Basic header, as the next test shows
  // for ana. Elena's must have a member token and no authorization header at all.
  expect([headers['wctoken'], headers['authorization']]).toEqual([expect.stringMatching(/^member/), undefined]);
});

test('a remembered customer stays signed in after a password change, although the response is lost', async ({
  page,
  sandbox,
}) => {
  await logIn(page).getByLabel('Recordar usuario').check();
  await type(page, 'ana');
  await enter(page).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await page.goto('/#cambiar-contrasena');
  // Going to an address that differs just in its fragment doesn't load the page again. The reload
  // makes the app start on this page, with what it has kept of the customer.
  await page.reload();
  const fields = page.locator('page-cambiar-contrasena input');
  await fields.first().fill('Nueva12');
  await fields.last().fill('Nueva12');
  // The new password is stored in the sandbox, but the app doesn't get the answer. It must
  // nevertheless arrive at the message that the password was changed.
  await sandbox.post('faults', { method: 'PUT', url: '/person/@self', drop: true, after: true });
  await page.getByRole('button', { name: 'Guardar' }).click();
  await expect(page.getByText('Contraseña cambiada')).toBeVisible();

  await page.goto('/');
  await chooseChain(page, 'quenforta');
  await expect.poll(async () => (await sandbox.requests('/store/1/cart/@self')).length).toBeGreaterThan(0);
  // The poll has seen at least one such request, so at(-1) can't be undefined here.
  const { headers, status } = (await sandbox.requests('/store/1/cart/@self')).at(-1)!;
  // The header is the Base64 form of "e-mail:password", and it must contain Nueva12. With the old
  // password kept on the phone, the comparison would fail.
  expect([status, headers['authorization']]).toEqual([404, `Basic ${btoa('ana@quenforta.example:Nueva12')}`]);
  const registrations = await sandbox.requests('/peticiones/webapp');
  expect(JSON.stringify(registrations)).not.toContain('Basic ');
});

test('after a sign-in, the customer can turn on the fingerprint for the next one', async ({ page, sandbox }) => {
  await device(page, 'setBiometrics', 'finger');
  await type(page, 'beto');
  // The form has just been filled in, so the button is on the screen and has a box. Taps go to a
  // fixed point because click() would wait until the button can be used, which an impatient
  // customer doesn't do.
  const { x, y } = (await enter(page).boundingBox())!;
  const offer = page.locator('page-activa-touch-id');
  // An impatient customer taps until the offer covers the form.
  do await page.touchscreen.tap(x + 20, y + 20);
  while (!(await offer.isVisible()));
  await expect(offer.getByText('Activar huella digital')).toBeVisible();
  // However many taps were made, a single log-in request may have been sent.
  expect(await sandbox.requests('/loginidentity')).toHaveLength(1);
  // Back asks for a confirmation instead of closing the offer, and after Cancelar the offer must
  // still be usable.
  await device(page, 'back');
  await page.locator('ion-alert').getByRole('button', { name: 'Cancelar' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await offer.getByRole('button', { name: 'Activar' }).click();
  await page.getByRole('button', { name: 'Reconocido', exact: true }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await signOut(page);
  await openFromMenu(page, 'Ver mi cuenta');
  await page.getByRole('tab', { name: 'Entrar a mi cuenta' }).click();
  const finger = logIn(page).getByRole('button', { name: /huella digital/ });
  // The answer to the fingerprint prompt is set before the tap, so no button has to be pressed in
  // it as was done when the access was turned on.
  await device(page, 'choose', 'Reconocido');
  await finger.click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  // Another customer signs in with a password.
  const openLogIn = async () => {
    await signOut(page);
    await openFromMenu(page, 'Ver mi cuenta');
    await page.getByRole('tab', { name: 'Entrar a mi cuenta' }).click();
  };
  await openLogIn();
  await type(page, 'diego');
  // Diego's sign-in must not take away beto's fingerprint access, which is used again below.
  await enter(page).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  // The password was changed on another phone.
  await openLogIn();
  const refusal = { errors: [{ errorKey: '_ERR_INVALID_PASSWORD', errorMessage: 'No' }] };
  // The fault holds for one request: the fingerprint log-in is refused, and beto's log-in with his
  // password afterwards succeeds.
  await sandbox.post('faults', { url: '/loginidentity', status: 400, body: refusal });
  await device(page, 'choose', 'Reconocido');
  await finger.click();
  await expect(page.getByText('vuelve a activar este acceso')).toBeVisible();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await type(page, 'beto');
  await enter(page).click();
  // The offer comes back for beto, so the refusal must have ended the earlier access.
  await expect(offer).toBeVisible();
});
