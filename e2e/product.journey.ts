/*
 * Tests the product page: the marked size, the cart, favourites and what happens when requests
 * fail or the session ends. Products are opened by push notifications, so several product pages
 * can lie on top of each other, and the helpers look at the one in front. The cart is checked by
 * the number on its button and, where the size matters, by the part number in the recorded
 * request. Preparation leaves the customer as a guest in the quenforta chain; tests that need a
 * member sign in themselves.
 */
import type { Page } from '@playwright/test';
import { chooseChain, device, expect, openFromMenu, openProductByPush, signIn, skipWelcome, test } from './journey.ts';
import { addElsewhere } from './till.ts';

/**
 * The id opens the page; the part number lacks the size, which is added at the end: size 28 is
 * 00006-001-28.
 */
const SHOES = { name: 'Tenis Brisa 3 azul cobalto', id: '100006', partNumber: '00006-001' };

const screen = (page: Page) => page.locator('page-detalle-producto-v4:not(.ion-page-hidden)');
const size = (page: Page, name: string) => screen(page).getByRole('button', { name, exact: true });
const heart = (page: Page) => screen(page).getByRole('button', { name: 'Favorito' });
const addToCart = (page: Page) => screen(page).getByRole('button', { name: 'Agregar al carrito' }).click();

async function openProduct(page: Page): Promise<void> {
  const pages = page.locator('page-detalle-producto-v4');
  // Marks the product pages that exist already, so that the new one can be told from them although
  // it has the same tag and may show the same product.
  await pages.evaluateAll((earlier) => earlier.forEach((each) => each.setAttribute('data-earlier', '')));
  await openProductByPush(page, SHOES.id);
  await expect(page.locator('page-detalle-producto-v4:not([data-earlier])')).toHaveCount(1);
  // While a page slides in, the old one is still visible and screen would match both. The helper
  // returns after the old ones are hidden.
  await expect(page.locator('page-detalle-producto-v4[data-earlier]:not(.ion-page-hidden)')).toHaveCount(0);
  await expect(screen(page).getByRole('heading', { name: SHOES.name })).toBeVisible();
}

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

test('the cart gets the size that is marked on the page, even if favourites and profile are loaded late', async ({
  page,
  sandbox,
}) => {
  const lastLine = async () => {
    const lines = (await sandbox.requests('/cart')).filter(
      ({ method, url }) => method === 'POST' && /\/cart\b(?!\/)/.test(url),
    );
    return (lines.at(-1)!.body as { orderItem: { partNumber: string }[] }).orderItem[0].partNumber;
  };
  await openFromMenu(page, 'Favoritos');
  await signIn(page, 'ana'); // The size in her profile is 25.5, that of her favourite is 26.
  await expect(page.locator('page-favoritos')).toBeVisible(); // It opens after the sign-in.

  // Delays the favourites, so that they arrive after the page is shown and may still move the mark
  // to another size.
  await sandbox.post('faults', { url: '/wishlist/@self', delayMs: 1500 });
  await openProduct(page);
  await expect(heart(page)).toHaveAttribute('aria-pressed', 'true');
  // Read after the heart is pressed, which is the sign that the favourites have come in. Earlier,
  // the mark could still change.
  const marked = await screen(page).locator('.selected').innerText();
  await addToCart(page);
  await page.getByRole('button', { name: 'Seguir comprando' }).click();
  expect(await lastLine()).toBe(`${SHOES.partNumber}-${marked}`);

  await sandbox.post('faults', { url: '/wishlist/@self', delayMs: 1500 });
  await openProduct(page);
  // Chosen while the favourites are still on their way. Their arrival must not replace the
  // customer's choice, and the heart stays empty because the favourite is another size.
  await size(page, '28').click();
  await expect(heart(page)).toHaveAttribute('aria-pressed', 'false');
  await expect(screen(page).locator('.selected')).toHaveText('28');
  await addToCart(page);
  await page.getByRole('button', { name: 'Seguir comprando' }).click();
  expect(await lastLine()).toBe(`${SHOES.partNumber}-28`);
});

test('when the response is lost, the product is in the cart once; when the server refuses it, it is not', async ({
  page,
  sandbox,
}) => {
  const cart = (pieces: number) => screen(page).getByRole('button', { name: `Carrito, ${pieces}` });
  const accept = page.locator('ion-alert').getByRole('button', { name: 'Aceptar' });
  await openProduct(page);
  await size(page, '28').click();
  // The line is in the cart although the app gets no answer. If it simply sent the product again,
  // the button would show 2 instead of 1.
  await sandbox.post('faults', { method: 'POST', url: '/store/1/cart', drop: true, after: true });
  await addToCart(page);
  await page.getByRole('button', { name: 'Seguir comprando' }).click();
  await expect(cart(1)).toBeVisible();

  // Another device has taken the last pair.
  await addElsewhere(sandbox, `${SHOES.partNumber}-28`);
  // The cart on the server now has two pairs, one from here and one from the other device. A third
  // makes 3, but 2 are available, as the message says.
  await sandbox.post('faults', { url: 'GetAvailability', body: { response: [{ currentlyAvailable: 2 }] } });
  await addToCart(page);
  await expect(page.getByText('hay 2 disponibles y pediste 3')).toBeVisible();
  await accept.click();
  // The next alert has the same button, so the old one must be gone before the test goes on.
  await expect(accept).toHaveCount(0);

  await sandbox.post('faults', { method: 'POST', url: '/store/1/cart', status: 500 });
  await addToCart(page);
  await accept.click();
  // Neither of the two failed attempts may raise the number on the button.
  await expect(cart(1)).toBeVisible();
});

test('a guest must sign in to add a favourite; cancelling the sign-in adds none', async ({ page, sandbox }) => {
  await openProduct(page);
  await heart(page).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(heart(page)).toHaveAttribute('aria-pressed', 'false');
  // Cancelling must end the action before anything is sent, not merely reset the heart.
  expect(await sandbox.requests('/wishlist')).toEqual([]);

  await heart(page).click();
  await signIn(page, 'beto');
  // The favourite that was asked for before the sign-in is added without a second tap. Opening the
  // product again shows that it was stored and not just drawn.
  await expect(heart(page)).toHaveAttribute('aria-pressed', 'true');
  await openProduct(page);
  await expect(heart(page)).toHaveAttribute('aria-pressed', 'true');

  // A removal that fails changes nothing, and the customer stays signed in.
  await sandbox.post('faults', { method: 'DELETE', url: '/wishlist/', status: 500 });
  await heart(page).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(heart(page)).toHaveAttribute('aria-pressed', 'true');
  // The failure was meant for one request, so the same tap now removes the favourite.
  await heart(page).click();
  await expect(heart(page)).toHaveAttribute('aria-pressed', 'false');
});

test('product and stock can be retried when they fail; a missing product closes its page, but no other', async ({
  page,
  sandbox,
}) => {
  const again = () => screen(page).getByRole('button', { name: 'Intentar de nuevo' }).click();
  const home = page.getByRole('heading', { name: 'Departamentos' });
  // Both failures are set up at once, but show one after the other: the first retry brings the
  // product without its sizes, the second one brings the stock and with it the sizes.
  await sandbox.post('faults', { url: `/byId/${SHOES.id}`, status: 500 });
  await sandbox.post('faults', { url: '/inventoryavailability/', drop: true });
  await openProductByPush(page, SHOES.id);
  await again();
  await expect(heart(page)).toBeVisible();
  await expect(size(page, '28')).toHaveCount(0);
  await again();
  await expect(size(page, '28')).toBeVisible();

  // The question mark keeps the pattern from matching ids that merely begin with 1, such as
  // 100006.
  await sandbox.post('faults', { url: '/byId/1?', delayMs: 2000 });
  await openProductByPush(page, '1');
  // The request must have left before the customer goes back; otherwise there would be no late
  // answer to test.
  await expect.poll(() => sandbox.requests('/byId/1?')).toHaveLength(1);
  await device(page, 'back');
  await expect(home).toBeVisible();
  // Longer than the delay of 2000 ms, so the answer about the missing product has arrived. It must
  // neither show an alert nor close the home page, which is now in front.
  await page.waitForTimeout(2500);
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(home).toBeVisible();

  // The same missing product, but now its page stays open: the alert appears, and accepting it
  // leads home.
  await openProductByPush(page, '1');
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(home).toBeVisible();

  // Sold out in every size
  await openProductByPush(page, '100002');
  await expect(screen(page).getByRole('button', { name: 'Notificarme cuando haya' })).toBeVisible();
});

test('when the session ends, a member is led to the store home; a guest still gets the product into the cart', async ({
  page,
  sandbox,
}) => {
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  const allOrders = page.locator('page-mi-cuenta').getByRole('button', { name: 'Ver todo' });
  // Waits until the account page can be used, so that the session ends between two actions and not
  // during loading.
  await expect(allOrders).toBeEnabled();
  await sandbox.post('expire', { errorKey: 'CWXBB1010E' });
  await allOrders.click();
  await expect(page.getByText('Tu sesión terminó')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeInViewport();
  await expect(page.locator('page-mi-cuenta, page-orders, ion-loading')).toHaveCount(0);

  await openProduct(page);
  await size(page, '28').click();
  // After the member's session has ended, the app goes on as a guest, and now the guest's session
  // ends as well. There is no account to return to, so the product goes into a new cart, which
  // then holds 1.
  await sandbox.post('expire', { errorKey: 'CWXBB1011E' });
  await addToCart(page);
  await expect(page.getByText('Tu sesión de invitado terminó')).toBeVisible();
  await page.getByRole('button', { name: 'Seguir comprando' }).click();
  await expect(screen(page).getByRole('button', { name: 'Carrito, 1' })).toBeVisible();
});

test('a member whose session has ended reads that the product is not in the cart of their account', async ({
  page,
  sandbox,
}) => {
  const cart = (pieces: number) => screen(page).getByRole('button', { name: `Carrito, ${pieces}` });
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'beto');
  await expect(page.locator('page-mi-cuenta')).toBeVisible();
  await openProduct(page);
  await size(page, '28').click();
  // Adding twice brings the number to 2 without an alert, which shows that the warning below comes
  // from the ended session and not from adding as such.
  for (const pieces of [1, 2]) {
    await addToCart(page);
    await page.getByRole('button', { name: 'Seguir comprando' }).click();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await expect(cart(pieces)).toBeVisible();
  }
  await sandbox.post('expire', { errorKey: 'CWXBB1010E' });
  await addToCart(page);
  await expect(page.locator('ion-alert')).toContainText('Entra a tu cuenta');
  await page.getByRole('button', { name: 'Seguir comprando' }).click();
  // The number is 1 and not 3: the product lies in a new cart without the two pieces from the
  // account, which is why the alert asks the customer to sign in.
  await expect(cart(1)).toBeVisible();
});
