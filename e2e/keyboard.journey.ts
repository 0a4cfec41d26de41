/*
 * Walks through the app with key presses and checks after each step which element has the focus.
 * `press` does most of the moving: it tabs until a control is reached and then hits Enter, so a
 * control that the keyboard can't reach fails the test. The tests cover pages, modals, the side
 * menu, the scanner, deleted rows and the steps of a purchase. Many checks count elements by role,
 * which leaves out what is hidden from assistive technology even if it is still in the DOM.
 */
import type { Locator, Page } from '@playwright/test';
import { chooseChain, device, expect, openCartWith, openProductByPush, skipWelcome, test } from './journey.ts';
import { finish, goOn, goToTill } from './till.ts';
import { WAYS } from './ways.ts';

/** Tabs to the control and presses it. */
async function press(page: Page, control: Locator, tab = 'Tab'): Promise<void> {
  await expect(control).toBeVisible();
  // Each attempt presses the key once more and gives the focus 100 ms to arrive; with an interval
  // of 0 the next attempt follows at once. A control that already has the focus is left by the
  // first press, so it is reached again only if the focus comes round.
  await expect(async () => {
    await page.keyboard.press(tab);
    await expect(control).toBeFocused({ timeout: 100 });
  }).toPass({ intervals: [0] });
  await page.keyboard.press('Enter');
}

test('a keyboard leads to a product, back to the list and through its filters', async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await press(page, page.getByRole('button', { name: 'Buscar productos' }));
  const search = page.getByRole('searchbox');
  await expect(search).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  // With the search open, going backwards from its box must not lead to the page around it.
  await expect(page.locator('page-tienda-v4 > :not(search-bar) :focus')).toHaveCount(0);
  // The typing below goes to whatever has the focus, and Shift+Tab may have moved it.
  await search.focus();
  await page.keyboard.type('tenis');
  await page.keyboard.press('Enter');
  // The name is matched as a substring, so the price picks out the product buttons.
  const products = page.locator('page-productos-v4').getByRole('button', { name: '$' });
  // The second round shows that the focus returns to the product that was opened, not simply to
  // the first in the list.
  for (const at of [0, 1]) {
    await press(page, products.nth(at));
    await expect(page.locator('page-detalle-producto-v4 h1')).toBeFocused();
    await device(page, 'back');
    await expect(products.nth(at)).toBeFocused();
  }

  const filters = page.getByRole('button', { name: 'Filtros', exact: true });
  // The focus is on the second product, and the filter button comes before it, hence backwards.
  await press(page, filters, 'Shift+Tab');
  const newest = page.getByRole('button', { name: 'Lo nuevo' });
  await press(page, newest);
  await expect(newest).toBeFocused();
  await press(page, page.getByRole('button', { name: 'Aplicar filtros' }));
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(products.first()).toBeVisible();
  await expect(filters).toBeFocused();
});

test('the focus stays in a modal with several pages, which is named after the page in view', async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  const menu = page.locator('page-tienda-v4').getByRole('button', { name: 'Menú' });
  await press(page, menu, 'Shift+Tab');
  await press(page, page.getByRole('button', { name: 'Ver mi cuenta' }));
  await expect(page.getByRole('dialog', { name: 'Crear cuenta' })).toBeVisible();
  const register = page.getByRole('button', { name: 'Regístrate con tu correo' });
  await press(page, register);

  await expect(page.getByRole('dialog', { name: 'Crear una cuenta' })).toBeVisible();
  const form = page.locator('page-usuario-registro');
  // The two ends of the tab order in this page of the modal. From one end, the next key must lead
  // to the other instead of leaving the modal.
  const [first, last] = [form.getByRole('button', { name: 'Volver' }), form.getByRole('checkbox').last()];
  await expect(form.getByRole('heading', { name: 'Crear una cuenta' })).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  await expect(first).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  await expect(last).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(first).toBeFocused();

  // Presses "Volver", which has the focus from the line above.
  await page.keyboard.press('Enter');
  await expect(register).toBeFocused();
  await press(page, page.getByRole('button', { name: 'Cerrar' }));
  // The entry that opened the modal was in the side menu, now closed, so the focus goes back to
  // the button that opened the menu.
  await expect(menu).toBeFocused();
});

test('only what is on top can be read and reached: the menu, the scanner, a list over a form', async ({
  page,
  sandbox,
}) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  const menu = page.getByRole('button', { name: 'Menú' });
  const chat = page.getByRole('button', { name: 'Chat' });
  await expect(chat).toBeVisible();
  await press(page, menu, 'Shift+Tab');
  await press(page, page.getByRole('button', { name: 'Departamentos' }));
  const back = page.locator('side-menu .here .back');
  await expect(back).toBeFocused();
  // Entries of the upper menu level must be out of reach while the departments are shown.
  await expect(page.getByRole('button', { name: 'Ver mi cuenta' })).toHaveCount(0);
  // From the last entry, Tab has to wrap round to the back button.
  await page.getByRole('button', { name: 'Electrónica' }).focus();
  await page.keyboard.press('Tab');
  await expect(back).toBeFocused();
  await expect(chat).toHaveCount(0);
  await page.keyboard.press('Enter');

  await press(page, page.getByRole('button', { name: 'Escanear código QR' }));
  await expect(page.getByRole('button', { name: 'Volver' })).toBeFocused();
  // Counts the buttons of the whole document, so any button of the page below that could still be
  // reached would fail this.
  await expect(page.getByRole('button')).toHaveCount(2); // and the torch
  await page.keyboard.press('Enter');
  await expect(menu).toBeFocused();

  await openCartWith(page, sandbox, { '00006-001-27': 1 });
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await page.getByRole('button', { name: 'Comprar como invitado' }).click();
  const postalCode = page.getByRole('textbox', { name: 'Código postal' });
  await postalCode.fill('06700');
  await page.getByRole('button', { name: 'Colonia' }).click();
  await expect(page.getByRole('radiogroup', { name: 'Colonia' })).toBeVisible();
  // The field is still part of the form, but the list over it must hide it from the role query.
  await expect(postalCode).toHaveCount(0);
  await page.keyboard.press('Escape');
  await page.waitForTimeout(60);
  await page.keyboard.press('Tab'); // while the list is closing
  // A Tab pressed during the closing must not leave the form hidden.
  await expect(postalCode).toBeVisible();
});

test('the focus waits for the heading of a slow page, and goes on when a row is deleted', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await sandbox.post('faults', { url: 'productview', delayMs: 2000, times: 9 });
  await openProductByPush(page, '100001');
  await expect(page.locator('page-detalle-producto-v4 h1')).toBeFocused();
  await device(page, 'back');

  await page.getByRole('button', { name: 'Notificaciones' }).click();
  const rows = page.locator('page-notificaciones .notification');
  await expect(rows).toHaveCount(4);
  // `left` is the number of rows after the deletion. With four rows, the first round reads the
  // text of the second row, deletes the first and expects the focus on the row with that text. In
  // the last round no row is left, so the heading gets the focus.
  for (const left of [3, 2, 1, 0]) {
    const next = left ? rows.nth(1) : page.getByRole('heading', { name: 'Notificaciones' });
    // Read before the deletion, because `rows.nth(1)` means another row afterwards.
    const text = await next.textContent();
    await page.getByRole('button', { name: 'Eliminar' }).first().press('Enter');
    await expect(rows).toHaveCount(left);
    await expect(page.locator(':focus')).toHaveText(text!);
  }
});

test('each step of a purchase says which it is', async ({ page, sandbox }) => {
  await goToTill(page, sandbox);
  // The heading takes the focus at each step, and its name joins the purchase with the step.
  await expect(page.getByRole('heading', { name: 'Compra, Pago' })).toBeFocused();
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await expect(page.getByRole('heading', { name: 'Compra, Resumen' })).toBeFocused();
  await finish(page);
  await expect(page.getByRole('heading', { name: 'Compra, Tu pedido ha sido recibido' })).toBeFocused();
});

test('only users of a keyboard see where the focus is, also on iPhones, where a tap gives it to no button', async ({
  page,
}) => {
  // Cancelling `mousedown` keeps the browser from focusing what is tapped. It has to be registered
  // before `skipWelcome` loads the page, since init scripts run at navigation.
  await page.addInitScript(() => document.addEventListener('mousedown', (event) => event.preventDefault()));
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('button', { name: 'Departamentos' }).click();
  const back = page.locator('side-menu .here .back');
  // The tap gave no focus, so the app itself must have moved it here.
  await expect(back).toBeFocused();
  await expect(back).toHaveCSS('outline-style', 'none');
  await page.keyboard.press('Tab');
  await expect(page.locator(':focus')).toHaveCSS('outline-style', 'solid');
});
