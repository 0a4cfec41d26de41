/*
 * Checks the favourites of both chains in their common list: removing, retrying one chain's part,
 * and opening a product in its own chain. The row locators are looked up again at each use, so the
 * counts follow the list as it changes. Quenforta is chosen at the start, which makes kzstreet the
 * chain that has to be switched to.
 */
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import { chooseChain, expect, openFromMenu, signIn, skipWelcome, swipeMenuIn, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

test('favourites of both chains are listed; one can be removed, and one opens in its chain', async ({ page }) => {
  await openFromMenu(page, 'Favoritos');
  await signIn(page, 'ana');
  const products = page.locator('page-favoritos').getByRole('listitem');
  await expect(products).toHaveCount(6);
  // Its chain takes another 15% off.
  const boots = products.filter({ hasText: 'Tenis Azotea Mid' });
  await expect(boots.locator('.offer')).toHaveText('$1,682.24');

  // The row's place is taken by the next one, and `boots` still finds its product by name after
  // this.
  await products.first().getByRole('button', { name: 'Eliminar' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(products).toHaveCount(5);

  await boots.getByRole('button', { name: 'Ver producto' }).click();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);

  // In kzstreet, the watch of quenforta still has the price that quenforta's cart would ask for it
  await swipeMenuIn(page);
  await page.locator('side-menu').getByRole('button', { name: 'Favoritos' }).click();
  await expect(products.filter({ hasText: 'Reloj' }).locator('.offer').last()).toHaveText('$3,240.00');
});

test("one chain's favourites are shown when the other's can't be loaded, which can be retried", async ({
  page,
  sandbox,
}) => {
  // Only kzstreet's list fails. Four of the six favourites remain, and the retry must add the
  // other two without doubling those already shown.
  await sandbox.post('faults', { url: `${KZSTREET}/wishlist`, status: 500 });
  await openFromMenu(page, 'Favoritos');
  await signIn(page, 'ana');
  const products = page.locator('page-favoritos').getByRole('listitem');
  await expect(page.getByText('Faltan tus favoritos de kzstreet')).toBeVisible();
  await expect(products).toHaveCount(4);
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(products).toHaveCount(6);

  await page.getByRole('tab', { name: 'Noticias' }).click();
  await expect(products).toHaveCount(4);
  // A mouse can swipe a row aside too.
  await products.first().hover();
  const { x, y, width, height } = (await products.first().boundingBox())!;
  const remove = products.first().getByRole('button', { name: 'Eliminar' });
  // The button is in the document all along, beside the visible part of the row, so its place on
  // the screen is checked.
  await expect(remove).not.toBeInViewport();
  await page.mouse.down();
  // `hover` left the pointer in the middle of the row, and the drag goes 100 pixels to the left.
  // It moves in steps, as a single jump may not count as a swipe.
  await page.mouse.move(x + width / 2 - 100, y + height / 2, { steps: 5 });
  await page.mouse.up();
  await expect(remove).toBeInViewport({ ratio: 1 });
  await remove.click();
  await expect(products).toHaveCount(3);
});
