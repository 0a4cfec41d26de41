/*
 * Tests the page on which a member edits personal data, from saving a changed profile to deleting
 * the account. Before each test, the account is opened in the kzstreet chain, the device gets a
 * fingerprint sensor, the birth date is set from outside and then the edit page is opened. Later
 * tests build on that state: one opens the page a second time on top, another switches the
 * fingerprint on before the account goes. What was saved is checked both on the screen and in the
 * requests that the sandbox has recorded.
 */
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import { device, expect, openAccount, openFromMenu, test } from './journey.ts';
import { changeElsewhere } from './till.ts';

// Mexico City is behind UTC, so midnight UTC on 20 May 1990 is still the evening of 19 May there.
// A birth date converted to local time would show as 19/05/1990; the test expects 20/05/1990.
test.use({ timezoneId: 'America/Mexico_City' });
test.beforeEach(async ({ page, sandbox }) => {
  await openAccount(page, 'ana', 'kzstreet');
  await device(page, 'setBiometrics', 'finger');
  // Must come before the edit page is opened, since the form is expected to show this date from
  // the start.
  await changeElsewhere(sandbox, 'person/@self', { dateOfBirth: '1990-05-20T00:00:00.000Z' }, 'PUT');
  await page.getByRole('button', { name: 'Configuración' }).click();
  await page.getByRole('button', { name: 'Editar información' }).click();
});

test('changed data is saved in the main chain and shown at once, with what another phone has changed', async ({
  page,
  sandbox,
}) => {
  const form = page.locator('page-editar-informacion-personal');
  const save = form.getByRole('button', { name: 'Guardar cambios' });
  await expect(form.getByText('20/05/1990')).toBeVisible();
  // Changed after the form was loaded, so the form still holds the older number. Saving must not
  // write that one back: after it, the field has to show 5511112222.
  await changeElsewhere(sandbox, 'person/@self', { phone1: '5511112222' }, 'PUT');
  await form.getByRole('textbox', { name: 'Nombre' }).fill('Ana Lía');
  // Four digits are not a complete postal code and keep the form from being saved; with five, the
  // neighbourhoods can be chosen.
  await form.getByRole('textbox', { name: 'Código postal' }).fill('4405');
  await expect(save).toBeDisabled();
  await form.getByRole('textbox', { name: 'Código postal' }).fill('06700');
  await form.getByRole('button', { name: 'Colonia' }).click();
  await page.getByRole('radio', { name: 'Roma Sur' }).click();
  // A double tap must open the choice once. With two of them open, the next line would find two
  // matching options and fail.
  await form.getByRole('button', { name: 'Cambiar foto' }).dblclick();
  await page.getByRole('radio', { name: 'Usar cámara' }).click();
  await page.getByRole('button', { name: 'Tomar foto' }).click();
  await form.getByRole('button', { name: 'Ciclismo' }).click();
  await expect(form.getByRole('button', { name: 'Ciclismo' })).toHaveAttribute('aria-pressed', 'true');

  await save.click();
  await expect(page.getByText('Guardamos tus cambios')).toBeVisible();
  const requests = await sandbox.requests('/store/');
  // The profile is saved under store 1 although the account was opened in the other chain. The
  // request right after it must carry the id of that other chain again, which shows that the
  // switch lasted for the one request.
  const update = requests.findIndex(({ method, url }) => method === 'PUT' && url.includes('/store/1/person/@self'));
  expect(requests[update + 1].url).toContain(`/store/${KZSTREET}/`); // The app stays in its chain.
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(form.getByRole('textbox', { name: 'Teléfono' })).toHaveValue('5511112222');
  // Saving a second time must stay on this page too.
  await form.getByRole('textbox', { name: 'Correo' }).fill('ana@correo.example');
  await save.click();
  // The customer changes the mail address of the profile, but the name for signing in stays as it
  // was, and the message has to say so.
  await expect(page.getByText('Para entrar, sigue usando ana@quenforta.example.')).toBeVisible();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await form.getByRole('button', { name: 'Volver' }).click();
  const account = page.locator('page-mi-cuenta');
  await expect(account.getByRole('heading', { name: 'Ana Lía Ríos Luna' })).toBeVisible();
  // The new photo appears as an embedded JPEG, without the account page being opened anew.
  await expect(account.locator('.portrait img')).toHaveAttribute('src', /^data:image\/jpeg;base64,/);
});

test('when the page is open twice, saving sends the data of the upper one', async ({ page, sandbox }) => {
  const menu = page.locator('ion-menu');
  await menu.evaluate((element: HTMLElement & { open(): void }) => element.open()); // as a swipe does
  await page.getByRole('button', { name: 'Ver mi cuenta' }).click();
  await page.getByRole('button', { name: 'Configuración' }).click();
  await page.getByRole('button', { name: 'Editar información' }).click();
  // The first page comes from the preparation and lies below; index 1 is the one opened through
  // the menu. Both have the same fields, so saving must take the values from the form in front.
  const form = page.locator('page-editar-informacion-personal').nth(1);
  await form.getByRole('textbox', { name: 'Nombre' }).fill('Ana Lía');
  await form.getByRole('button', { name: 'Guardar cambios' }).click();
  await expect(page.getByText('Guardamos tus cambios')).toBeVisible();
  // The preparation has already sent a PUT to the same address for the birth date. Searching from
  // the end finds the one that belongs to this save.
  const update = (await sandbox.requests('/person/@self')).findLast(({ method }) => method === 'PUT');
  expect(update!.body).toMatchObject({ firstName: 'Ana Lía' });
});

test('deleting the account signs the customer out and removes the sign-in by fingerprint', async ({ page }) => {
  const form = page.locator('page-editar-informacion-personal');
  const byFinger = form.getByRole('switch', { name: 'Iniciar con tu huella digital' });
  await byFinger.click();
  await device(page, 'choose', 'Reconocido');
  await page.getByRole('button', { name: 'Activar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(byFinger).toBeChecked();
  // Switching off asks for confirmation, and cancelling must leave the switch on. The rest of the
  // test needs it on: otherwise a missing fingerprint sign-in at the end would prove nothing.
  await byFinger.click();
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await expect(byFinger).toBeChecked();

  await form.getByRole('button', { name: 'Eliminar mi cuenta' }).click();
  // Without exact, the name would also match the button 'Eliminar mi cuenta', because names are
  // compared by substring.
  await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  await expect(page.getByText('Tu cuenta está eliminada')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeInViewport();
  await openFromMenu(page, 'Ver mi cuenta');
  await page.getByRole('button', { name: 'Ya tengo una cuenta' }).click();
  // Waits for the sign-in form before looking for the fingerprint. On a page that is still empty,
  // the check for zero matches would pass too early.
  await expect(page.locator('page-inicio-sesion').getByRole('button', { name: 'Entrar', exact: true })).toBeVisible();
  await expect(page.getByText(/huella/)).toHaveCount(0);
});

test('a customer whose account was deleted reads that, although the response is lost', async ({ page, sandbox }) => {
  // The account is deleted before the response is dropped. A second attempt would then meet an
  // account that no longer exists, and the customer still has to read that it is gone.
  await sandbox.post('faults', { url: '/eliminarCuentaUsuario', drop: true, after: true });
  await page.getByRole('button', { name: 'Eliminar mi cuenta' }).click();
  await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  await expect(page.getByText('Tu cuenta está eliminada')).toBeVisible();
});
