/*
 * Tests the product lists that a search, a category, a brand or a filter leads to. Most searches
 * are opened by a push notification, which skips the search page and lands directly on a list.
 * Besides the tiles on the screen, the tests compare the recorded requests, since a page requested
 * twice or a lost filter can't be seen in the list itself. The tests start in the quenforta chain,
 * and the locators look at the list in front, because earlier lists stay in the document.
 */
import type { Page } from '@playwright/test';
import { QUENFORTA } from '../sandbox/data/catalogue.ts';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { NotificationType } from '../src/services/engagement/notification-type.ts';
import {
  chooseChain,
  device,
  expect,
  signIn,
  skipWelcome,
  swipeMenuIn,
  tapPush,
  test,
  visitKzstreet,
} from './journey.ts';

/**
 * Ionic keeps earlier pages in the document and marks them with ion-page-hidden. Without this
 * filter, a second search would match two lists.
 */
const screen = (page: Page) => page.locator('page-productos-v4:not(.ion-page-hidden)');
const tiles = (page: Page) => screen(page).locator('product-tile');

const openSearch = (page: Page, search_term: string) =>
  tapPush(page, { tipo_notificacion: NotificationType.SEARCH, store_id: QUENFORTA, search_term });

/**
 * The part of ion-content that is needed here: it scrolls in an inner element, which it hands out
 * asynchronously.
 */
interface Scrolling {
  getScrollElement(): Promise<HTMLElement>;
}
async function scrollToEnd(page: Page): Promise<void> {
  await screen(page)
    .locator('ion-content')
    .evaluate(async (content) => {
      const scroller = await (content as unknown as Scrolling).getScrollElement();
      // At the end of the list, scrolling to the end would move nothing and fire no scroll event.
      // One pixel up first makes sure that the list notices, for example when a failed page is to
      // be loaded again.
      scroller.scrollBy(0, -1);
      scroller.scrollTo(0, scroller.scrollHeight);
    });
}
async function scrollUntil(page: Page, count: number): Promise<void> {
  // Scrolls and counts again until the number fits, as one scroll may not bring in the whole list.
  // The number must match exactly, so a list with duplicates that grows beyond it fails.
  await expect(async () => {
    await scrollToEnd(page);
    expect(await tiles(page).count()).toBe(count);
  }).toPass();
}

/** The query parameters of all requests for product lists. */
const queries = async (sandbox: Sandbox) =>
  (await sandbox.requests('/productview/by')).map(({ url }) => new URL(url, sandbox.address).searchParams);
/**
 * Page numbers as strings, in the order of the requests, over the whole test. Nothing is reset
 * between two searches.
 */
const pages = async (sandbox: Sandbox) => (await queries(sandbox)).map((query) => query.get('pageNumber'));

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

test('each page of a list is requested once, and again only if it failed', async ({ page, sandbox }) => {
  await openSearch(page, 'gorra liga');
  await scrollUntil(page, 45);
  await expect.poll(() => pages(sandbox)).toEqual(['1', '2', '3', '4']);
  // One more scroll at the end of the complete list must not cause a request. A fifth one would
  // show up in the comparison at the end of the test.
  await scrollToEnd(page);

  // Fails the second page once. The sequence after the first four numbers is then 1, 2 (failed), 2
  // (repeated), 3, 4: page 1 isn't fetched again, and the repetition comes from scrolling, without
  // a tap on the retry button.
  await sandbox.post('faults', { url: 'pageNumber=2', status: 500 });
  await openSearch(page, 'gorra liga');
  await expect(tiles(page)).toHaveCount(20);
  await scrollToEnd(page);
  await expect(screen(page).getByRole('button', { name: 'Intentar de nuevo' })).toBeVisible();
  await scrollUntil(page, 45);
  await expect.poll(() => pages(sandbox)).toEqual(['1', '2', '3', '4', '1', '2', '2', '3', '4']);
});

test('filters apply to all pages of the list; applying them unchanged changes nothing', async ({ page, sandbox }) => {
  const filters = page.locator('page-filtros');
  // Remembers how many requests there were, applies the filters and waits for a new one. As
  // counting starts at zero, index before is the first request after the tap: with 3 earlier
  // requests it is number 3, the fourth.
  const apply = async () => {
    const before = (await queries(sandbox)).length;
    await filters.getByRole('button', { name: 'Aplicar filtros' }).click();
    await expect(filters).toHaveCount(0);
    await expect.poll(async () => (await queries(sandbox)).length).toBeGreaterThan(before);
    return (await queries(sandbox))[before];
  };
  await openSearch(page, 'playera liga');
  await screen(page).getByRole('button', { name: 'Filtros' }).click();
  const [untouched] = await queries(sandbox);
  // Spreading the parameters gives pairs of name and value, so this compares names, values and
  // their order.
  expect([...(await apply())]).toEqual([...untouched]);

  await screen(page).getByRole('button', { name: 'Filtros' }).click();
  await filters.getByRole('button', { name: 'Promociones' }).click();
  // Opening a section near the bottom has to scroll it into view. The ratio of 1 demands that its
  // last visible option can be seen completely.
  await expect(filters.getByRole('checkbox').locator('visible=true').last()).toBeInViewport({ ratio: 1 });
  await filters.getByRole('button', { name: 'Promociones' }).click();
  await filters.getByRole('button', { name: 'Color' }).click();
  await filters.getByRole('checkbox', { name: 'Negro' }).check({ timeout: 5000 });
  await filters.getByRole('button', { name: 'Lo nuevo' }).click();
  const narrowed = await apply();
  expect(narrowed.getAll('facet')).toEqual([expect.stringContaining('ads_color')]);
  expect(narrowed.get('orderBy')).toBe('5');
  await expect(tiles(page)).toHaveCount(20);
  await scrollToEnd(page);
  // Replaces the value in its place, so the order of the parameters stays. The request for page 2
  // must equal the first one in everything else, including colour and sorting.
  narrowed.set('pageNumber', '2');
  await expect.poll(async () => [...(await queries(sandbox)).at(-1)!]).toEqual([...narrowed]);

  // A price range without products can be removed again.
  await screen(page).getByRole('button', { name: 'Filtros' }).click();
  await filters.getByLabel('Precio desde').fill('9900');
  expect((await apply()).get('minPrice')).toBe('9900');
  await expect(screen(page).getByText('Prueba con otros filtros.')).toBeVisible();
  await screen(page).getByRole('button', { name: 'Filtros' }).click();
  await filters.getByRole('button', { name: 'Borrar filtros' }).click();
  // After the filters are cleared, the parameter must be missing altogether, not sent with an
  // empty value.
  expect([...(await apply()).keys()]).not.toContain('minPrice');
  await expect(tiles(page)).toHaveCount(20);
});

test('the categories lead from a department down to its products, and back up', async ({ page, sandbox }) => {
  const browser = page.locator('page-categorias-v4');
  const trail = screen(page).getByRole('navigation', { name: 'Categorías' });
  await page.getByRole('button', { name: 'Hombre', exact: true }).click();
  await browser.getByRole('button', { name: 'Deportes' }).click();
  // Below the department, the first entry stands for everything in it. After one step back, the
  // same path must open again.
  await expect(browser.getByRole('listitem').first()).toHaveText('Todos');
  await device(page, 'back');
  await browser.getByRole('button', { name: 'Deportes' }).click();
  await browser.getByRole('button', { name: 'Running' }).click();
  // The names of the path are separate elements, so there may or may not be white space between
  // them.
  await expect(trail).toHaveText(/Hombre\s*Deportes\s*Running/);
  const known = await tiles(page).first().locator('.product-name').innerText();

  await tiles(page).first().getByRole('button').click();
  await expect(page.locator('page-detalle-producto-v4').getByRole('heading', { name: known })).toBeVisible();
  await page.locator('page-detalle-producto-v4').getByRole('button', { name: 'Volver' }).click();
  await expect(tiles(page).first()).toBeVisible();

  await screen(page).getByRole('button', { name: 'Volver' }).click();
  await browser.getByRole('button', { name: 'Todos' }).click();
  await expect(trail).toHaveText(/Hombre\s*Deportes\s*Todos/);

  // A category from the menu shows no path, because the user didn't come through the departments.
  await swipeMenuIn(page);
  // Goes down one level of the side menu with each tap. The search is limited to .here because the
  // same names also occur outside of it, for instance on the category pages.
  for (const name of ['Departamentos', 'Mujer', 'Calzado', 'Todos']) {
    await page.locator('side-menu .here').getByRole('button', { name }).first().click();
  }
  await expect(screen(page).getByRole('heading', { name: 'Calzado' })).toBeVisible();
  await expect(trail).toHaveCount(0);
  await screen(page).getByRole('button', { name: 'Volver' }).click();
  // The list from the departments lay below the one from the menu and still has its path, whose
  // first part leads back up to the department.
  await trail.getByRole('button', { name: 'Hombre' }).click();
  await expect(browser.getByRole('listitem')).toHaveText(['Deportes', 'Calzado', 'Ropa']);
  expect((await sandbox.requests('/productview/byCategory/')).length).toBeGreaterThan(1);
});

test('a list that fails to load can be retried; a search without results says so', async ({ page, sandbox }) => {
  await sandbox.post('faults', { url: '/productview/bySearchTerm', status: 500 });
  await openSearch(page, 'tenis');
  await screen(page).getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(tiles(page)).toHaveCount(20);

  // Two dots mean one level up in the path of an address, and encodeURIComponent doesn't change
  // them. Such a term must still be treated as a search without results.
  for (const term of ['nada de nada', '..']) {
    await openSearch(page, term);
    await expect(screen(page).getByRole('heading', { name: term })).toBeVisible();
    await expect(screen(page).getByText('No encontramos nada')).toBeVisible();
    await expect(screen(page).getByRole('button', { name: 'Filtros' })).toHaveCount(0);
  }
});

test('the list of a brand has the name of the brand', async ({ page }) => {
  await page.getByRole('button', { name: 'Buscar productos' }).click();
  await page.getByRole('searchbox').fill('vole');
  await page.getByRole('button', { name: 'Volea', exact: true }).click();
  await expect(screen(page).getByRole('heading', { name: 'Volea' })).toBeVisible();
  await screen(page).getByRole('button', { name: 'Filtros' }).click();
  await page.getByRole('button', { name: 'Borrar filtros' }).click();
  // This brand has no shoes, but others do.
  await page.getByRole('button', { name: 'Talla' }).click();
  // The space after the number keeps a size such as 27.5 from matching. Checking and unchecking
  // leaves no filter behind.
  await page.getByRole('checkbox', { name: /^27 / }).check();
  await page.getByRole('checkbox', { name: /^27 / }).uncheck();
  await page.getByRole('button', { name: 'Aplicar filtros' }).click();
  await expect(screen(page).getByRole('heading', { name: 'Todos los productos' })).toBeVisible();
});

test('the size by which a product was found is marked on its page', async ({ page }) => {
  const marked = page.locator('page-detalle-producto-v4 .selected');
  // The term is a part number with the size at its end, so the page must open with 27 marked.
  await openSearch(page, '00006-001-27');
  await tiles(page).first().getByRole('button').click();
  await expect(marked).toHaveText('27');

  await openSearch(page, 'tenis');
  await screen(page).getByRole('button', { name: 'Filtros' }).click();
  await page.getByRole('button', { name: 'Talla' }).click();
  // This time the size comes from a filter and not from the term. Waiting until the filter page is
  // gone makes sure that the tap hits the narrowed list.
  await page.getByRole('checkbox', { name: /^28 / }).check();
  await page.getByRole('button', { name: 'Aplicar filtros' }).click();
  await expect(page.locator('page-filtros')).toHaveCount(0);
  await tiles(page).first().getByRole('button').click();
  await expect(marked).toHaveText('28');
});

test('a list still opens products of its own chain after a visit to the other chain', async ({ page }) => {
  await openSearch(page, 'tenis');
  // Keeps the name from before the visit to the other chain, to recognise the product afterwards.
  const name = await tiles(page).first().locator('.product-name').innerText();
  await swipeMenuIn(page);
  await page.locator('side-menu button:has-text("Favoritos")').click();
  await signIn(page, 'ana');
  await visitKzstreet(page);

  const product = page.locator('page-detalle-producto-v4');
  // The app has been in the other chain meanwhile, but this list belongs to quenforta. The product
  // must be looked up there, and the enabled button shows that it can be bought.
  await tiles(page).first().getByRole('button').click();
  await expect(product.getByRole('heading', { name })).toBeVisible();
  await expect(product.getByRole('button', { name: 'Agregar al carrito' })).toBeEnabled();
});
