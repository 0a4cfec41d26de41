import type { Locator, Page } from '@playwright/test';
import { chooseChain, device, expect, skipWelcome, test } from './journey.ts';

/** Tabs to the control and presses it. */
async function press(page: Page, control: Locator, tab = 'Tab'): Promise<void> {
  await expect(control).toBeVisible();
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
  await expect(page.locator('page-tienda-v4 > :not(search-bar) :focus')).toHaveCount(0);
  await search.focus();
  await page.keyboard.type('tenis');
  await page.keyboard.press('Enter');
  const products = page.locator('page-productos-v4').getByRole('button', { name: '$' });
  for (const at of [0, 1]) {
    await press(page, products.nth(at));
    await expect(page.locator('page-detalle-producto-v4 h1')).toBeFocused();
    await device(page, 'back');
    await expect(products.nth(at)).toBeFocused();
  }

  const filters = page.getByRole('button', { name: 'Filtros', exact: true });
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
  const [first, last] = [form.getByRole('button', { name: 'Volver' }), form.getByRole('checkbox').last()];
  await expect(form.getByRole('heading', { name: 'Crear una cuenta' })).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  await expect(first).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  await expect(last).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(first).toBeFocused();

  await page.keyboard.press('Enter');
  await expect(register).toBeFocused();
  await press(page, page.getByRole('button', { name: 'Cerrar' }));
  await expect(menu).toBeFocused();
});
