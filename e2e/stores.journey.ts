/*
 * Follows a customer through the store map: finding stores near the phone, searching for a city,
 * and choosing from the list. The position of the phone is set before the map is opened, as the
 * first search and the distances depend on it. The first test makes single requests fail or arrive
 * late, so the order of the faults and taps matters. The second replaces the sandbox's stores with
 * 60 made-up ones to test a long list.
 */
import { KZSTREET, QUENFORTA } from '../sandbox/data/catalogue.ts';
import { chooseChain, device, expect, openFromMenu, skipWelcome, test } from './journey.ts';

/**
 * Latitude and longitude, passed to the device as two separate arguments.
 */
const ZOCALO = [19.4326, -99.1332];

test('the map shows the stores of both chains near the phone or near a city', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await device(page, 'setPosition', ...ZOCALO);
  await chooseChain(page, 'quenforta');
  // The same alert appears when the stores can't be loaded and when a chosen city can't be. The
  // locator is looked up anew each time, so it serves for both.
  const retry = page.locator('ion-alert', { hasText: 'No pudimos cargar las tiendas' }).getByRole('button').first();
  // Enough failures for the requests of both chains and for repeated ones. They are ended by hand
  // before the next step.
  await sandbox.post('faults', { url: '/storelocator/', status: 500, times: 9 });
  await page.getByRole('button', { name: 'Noticias' }).click();
  const chat = page.getByRole('button', { name: 'Chat' });
  await expect(chat).toBeVisible();
  await openFromMenu(page, 'Mapa de sucursales');
  await expect(retry).toBeVisible();
  // When the search fails for one chain only, the stores of the other are shown.
  await sandbox.endFaults();
  await sandbox.post('faults', { url: `/store/${KZSTREET}/storelocator/`, status: 500 });
  await retry.click();
  await expect(page.getByRole('button', { name: 'Centro Madero' })).toBeVisible();
  // Checked after a store of the other chain is visible, when the search is over. Before that, the
  // count would be zero anyway.
  await expect(page.getByRole('button', { name: 'Azotea Centro' })).toHaveCount(0);

  // Searches again. The fault was used up by the last search, so the stores of both chains appear
  // now.
  await page.getByRole('button', { name: 'Mi ubicación' }).click();
  await page.getByRole('button', { name: 'Azotea Centro' }).click();
  await expect(page.getByRole('article')).toContainText('República de Uruguay 47');

  const search = page.getByRole('searchbox');
  await search.pressSequentially('xyz');
  await expect(page.getByText('Sin resultados')).toBeVisible();
  await sandbox.post('faults', { url: '/map/places?', status: 500 });
  await search.fill('guadala');
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  // The suggestion is shown, but loading the chosen city fails once. Trying again must lead to
  // that city without a new search.
  await sandbox.post('faults', { url: '/map/place?', status: 500 });
  await page.getByRole('button', { name: 'Guadalajara, Jalisco' }).click();
  await retry.click();
  await expect(page.getByAltText('Lugar buscado')).toBeInViewport();
  // Suggestions that arrive after a city was chosen must not cover the map.
  await sandbox.post('faults', { url: '/map/places?', delayMs: 500 });
  await search.fill('guadalaj');
  await page.getByRole('button', { name: 'Guadalajara, Jalisco' }).click();
  // Twice the delay of the suggestions, so they have arrived when the test checks that they stay
  // hidden.
  await page.waitForTimeout(1000);
  await expect(page.getByRole('button', { name: 'Guadalajara, Jalisco' })).toHaveCount(0);
  await expect(page.getByAltText('Lugar buscado')).toBeInViewport();
  // Enter chooses the first city for the text, although the suggestions still are those for "gua".
  await search.fill('gua');
  await expect(page.locator('.map-search li').first()).toHaveText(/^Guanajuato/);
  // Enter follows at once, while the list may still begin with Guanajuato. The app must not simply
  // take the first entry that it shows.
  await search.fill('guadalajara');
  await search.press('Enter');
  await expect(search).toHaveValue(/^Guadalajara, Jalisco/);
  // The list must have exactly these three stores in this order. The first is some 460 km from the
  // phone in Mexico City, although it is close to the city searched for.
  await page.getByRole('button', { name: 'Lista de sucursales' }).click();
  // The distances are those from the phone.
  await expect(page.locator('.shop')).toHaveText([/Centro Tapatío\s*46\d/, /Andén Guadalajara/, /Chapultepec/]);
  await page.locator('.shop').last().click();
  await expect(page.getByRole('article')).toContainText('Chapultepec');
  // The chat button gives way to the map page and must return when the page is closed.
  await expect(chat).toBeHidden();
  // Back closes the store's card first, then the page.
  await page.getByRole('button', { name: 'Volver' }).click();
  await expect(page.getByRole('article')).toHaveCount(0);
  await page.getByRole('button', { name: 'Volver' }).click();
  await expect(page.locator('page-sucursales')).toHaveCount(0);
  await expect(chat).toBeVisible();
});

test('in a list of many stores the last one can be chosen, and its pin is on the map', async ({ page }) => {
  // Only the answers for quenforta are replaced. The request still goes to the sandbox, so the
  // rest of the answer keeps its real form.
  await page.route(`**/store/${QUENFORTA}/storelocator/**`, async (route) => {
    const found = await (await route.fetch()).json();
    // One real store is the pattern for all 60. A degree of latitude is about 111 km, so 0.018
    // degrees are 2 km, and "Norte 59" is some 118 km from the phone.
    const [store] = found.PhysicalStore;
    // A line of stores to the north, 2 km apart
    found.PhysicalStore = Array.from({ length: 60 }, (_, n) => ({
      ...store,
      storeName: `${n}`,
      Description: [{ displayStoreName: `Norte ${n}` }],
      latitude: `${ZOCALO[0] + n * 0.018}`,
    }));
    await route.fulfill({ json: found });
  });
  await skipWelcome(page);
  await device(page, 'setPosition', ...ZOCALO);
  await chooseChain(page, 'quenforta');
  await openFromMenu(page, 'Mapa de sucursales');
  await page.getByRole('button', { name: 'Norte 0' }).waitFor();
  const list = page.getByRole('button', { name: 'Lista de sucursales' });
  const rows = page.locator('.shop');
  await list.click();
  await rows.first().focus();
  await page.keyboard.press('Tab'); // opens the list fully
  // The list draws 20 rows at a time, and scrolling to the last one brings the next 20. After the
  // third round "Norte 59" is there to be chosen.
  for (const drawn of [20, 40, 60]) {
    await expect(rows).toHaveCount(drawn);
    await rows.last().scrollIntoViewIfNeeded();
  }
  await rows.filter({ hasText: 'Norte 59' }).click();
  await expect(page.getByRole('article')).toContainText('Norte 59');
  // The pin is far outside the first view, so the map must have moved to the chosen store.
  await expect(page.locator('.leaflet-marker-pane').getByRole('button', { name: 'Norte 59' })).toBeInViewport();
  // The list opens at its start again, and only half: it doesn't cover the button that closes it.
  await list.click();
  await expect(rows.first()).toBeInViewport();
  // This tap closes the list, and it would fail if the list covered the button.
  await list.click();
  await expect(rows.first()).not.toBeInViewport();
});
