/*
 * Drives the account page in a browser against the sandbox: orders, club cards, changes made on
 * another device, signing out and the address book. Each test starts past the welcome with
 * quenforta chosen and signs in through the menu; where a fault is needed, it is posted before the
 * step that is to meet it. The text on the page is the main evidence, and the log of sandbox
 * requests is read where the page can't show the effect. Playwright looks locators up anew at each
 * use, so one constant serves a page that is closed and opened again.
 */
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import { FREE_REWARDS_CARD } from '../sandbox/data/club.ts';
import { chooseChain, expect, openFromMenu, signIn, skipWelcome, test, wallet } from './journey.ts';
import { changeElsewhere } from './till.ts';

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

test("the account shows one chain's orders when the other's can't be loaded; an order opens in its chain", async ({
  page,
  sandbox,
}) => {
  // Store 1 is quenforta's. The first load has to use this fault up, since the retry below expects
  // the orders of both chains.
  await sandbox.post('faults', { url: '/store/1/order', status: 500 });
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  const account = page.locator('page-mi-cuenta');
  const orders = account.locator('block-noticias').getByRole('button');
  await expect(account.getByText('Faltan tus pedidos de quenforta')).toBeVisible();
  // While quenforta's orders can't be read, the first row belongs to kzstreet. After the retry
  // another row must stand first, so quenforta's orders may not simply be put at the end.
  const ofKzstreet = (await orders.first().textContent())!;
  await account.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(orders.first()).not.toHaveText(ofKzstreet);
  await expect(orders).toHaveCount(3);

  // An empty but successful answer leaves kzstreet's orders alone in the list. The order that
  // waits for payment is then one of kzstreet, and opening it from quenforta has to switch the
  // chain.
  await sandbox.post('faults', { url: '/store/1/order', status: 200, body: { Order: [] } });
  await page.getByRole('button', { name: 'Volver' }).click();
  // The old page must be gone first, or the locators could still match it while it leaves.
  await expect(account).toHaveCount(0);
  await openFromMenu(page, 'Ver mi cuenta');
  await orders.getByText('En espera de pago').click();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  // The class of the body shows only the look of the chain; this request shows that the cart of
  // that store is read too. It is polled because it may come later than the class.
  await expect.poll(async () => (await sandbox.requests(`/store/${KZSTREET}/cart/@self`)).length).toBeGreaterThan(0);
});

test('if the club’s cards can’t be loaded, the account page says so, and loads them when asked', async ({
  page,
  sandbox,
}) => {
  // Both failures must be used up when the message shows, or the retry could meet the second one.
  await sandbox.post('faults', { url: '/clubkz/loyalty/flags', status: 500, times: 2 });
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  await expect(page.getByText('Faltan tus tarjetas del club')).toBeVisible();
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(wallet(page).filter({ hasText: '4821' })).toBeVisible();
});

test('the account page shows what another phone has changed: when it opens, and when it is pulled down', async ({
  page,
  sandbox,
}) => {
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'beto');
  await expect(page.getByText('Todavía no tienes pedidos')).toBeVisible();
  const account = { email: 'beto@quenforta.example', password: 'Muestra1', cardId: FREE_REWARDS_CARD };
  await changeElsewhere(sandbox, 'clubkz/loyalty/card/link', account);
  await page.getByRole('button', { name: 'Volver' }).click();
  await openFromMenu(page, 'Ver mi cuenta');
  await expect(wallet(page).filter({ hasText: FREE_REWARDS_CARD.slice(-4) })).toBeVisible();
  await changeElsewhere(sandbox, 'clubkz/loyalty/card/unlink', { ...account, cardType: 1 });
  // The event goes straight to the refresher, in place of a pull with a finger. The array below
  // allows exactly two entries, so the unlinked card can't remain beside the free places.
  await page.locator('page-mi-cuenta ion-refresher').dispatchEvent('ionRefresh');
  await expect(wallet(page)).toHaveText([/Agregar tarjeta/, /Agregar tarjeta/]);
});

test('signing out works while the servers are down; after a restart the user is a guest', async ({ page, sandbox }) => {
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'beto');
  await expect(page.getByText('Todavía no tienes pedidos')).toBeVisible();
  // Posted after signing in, and with a high count, so that signing out and the restart both have
  // to do without a new guest session.
  await sandbox.post('faults', { url: '/guestidentity', status: 500, times: 50 });
  await page.getByRole('button', { name: 'Configuración' }).click();
  await page.getByRole('button', { name: 'Cerrar sesión' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByText('Tu sesión está cerrada')).toBeVisible();
  await page.reload();
  await page.getByRole('button', { name: 'quenforta' }).click();
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.locator('side-menu').getByText('Invitado')).toBeVisible();
});

test('an address can be added, changed and deleted', async ({ page, sandbox }) => {
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'beto');
  await sandbox.post('faults', { url: '/person/@self/contact', status: 500 });
  await page.getByRole('button', { name: 'Configuración' }).click();
  await page.getByRole('button', { name: 'Mis direcciones' }).click();
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(page.getByText('Aún no tienes direcciones')).toBeVisible();

  await page.getByRole('button', { name: 'Agregar dirección' }).click();
  const form = page.locator('page-direccion-envio-form');
  const field = (name: string) => form.getByRole('textbox', { name });
  const save = form.getByRole('button', { name: 'Agregar dirección' });
  // The other fields get proper values, so the disabled button can only be due to this name.
  // Afterwards only this field changes before the address is saved.
  await field('Destino').fill('..');
  await field('Nombre').fill('Beto');
  await field('Apellido paterno').fill('Campos');
  await field('Número de teléfono').fill('5511112222');
  await field('Correo').fill('beto@quenforta.example');
  await field('Calle').fill('Durango');
  await field('Número exterior').fill('12');
  await field('Código postal').fill('06700');
  await form.getByRole('button', { name: 'Colonia' }).click();
  await page.getByText('Roma Sur', { exact: true }).click();
  await expect(save).toBeDisabled(); // The name is part of a URL, where ".." would lead to another path.
  await field('Destino').fill('Casa');
  await save.click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  // A second address with the same name would replace the first.
  await field('Calle').fill('Tonalá');
  // The form has kept its values after the first save, so this address is called “Casa” again and
  // differs only in its street.
  await save.click();
  await expect(page.getByRole('alertdialog', { name: /una dirección llamada “Casa”/ })).toBeVisible();
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await page.getByRole('button', { name: 'Volver' }).click();

  const book = page.locator('page-mis-direcciones-v4');
  // Still Durango, not Tonalá: the cancelled address has changed nothing.
  await expect(book.getByText('Durango #12. Roma Sur CP 06700')).toBeVisible();
  await book.getByRole('button', { name: 'Editar dirección' }).click();
  await field('Calle').fill('Orizaba');
  // The same form serves for editing, but its button has another name, so `save` would not find
  // it.
  await form.getByRole('button', { name: 'Editar dirección' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(book.getByText('Orizaba #12. Roma Sur CP 06700')).toBeVisible();

  await book.getByRole('button', { name: 'Eliminar dirección' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(book.getByText('Aún no tienes direcciones')).toBeVisible();
});
