import { KZSTREET } from '../sandbox/data/catalogue.ts';
import { chooseChain, device, expect, openFromMenu, skipWelcome, test } from './journey.ts';

const ZOCALO = [19.4326, -99.1332];

test('the map shows the stores of both chains near the phone or near a city', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await device(page, 'setPosition', ...ZOCALO);
  await chooseChain(page, 'quenforta');
  const retry = page.locator('ion-alert', { hasText: 'No pudimos cargar las tiendas' }).getByRole('button').first();
  await sandbox.post('faults', { url: '/storelocator/', status: 500, times: 9 });
  await openFromMenu(page, 'Mapa de sucursales');
  await expect(retry).toBeVisible();
  // When the search fails for one chain only, the stores of the other are shown.
  await sandbox.endFaults();
  await sandbox.post('faults', { url: `/store/${KZSTREET}/storelocator/`, status: 500 });
  await retry.click();
  await expect(page.getByRole('button', { name: 'Centro Madero' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Azotea Centro' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Mi ubicación' }).click();
  await page.getByRole('button', { name: 'Azotea Centro' }).click();
  await expect(page.getByRole('article')).toContainText('República de Uruguay 47');

  const search = page.getByRole('searchbox');
  await search.pressSequentially('xyz');
  await expect(page.getByText('Sin resultados')).toBeVisible();
  await sandbox.post('faults', { url: '/map/places?', status: 500 });
  await search.fill('guadala');
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await sandbox.post('faults', { url: '/map/place?', status: 500 });
  await page.getByRole('button', { name: 'Guadalajara, Jalisco' }).click();
  await retry.click();
  await expect(page.getByAltText('Lugar buscado')).toBeInViewport();
  // Suggestions that arrive after a city was chosen must not cover the map.
  await sandbox.post('faults', { url: '/map/places?', delayMs: 500 });
  await search.fill('guadalaj');
  await page.getByRole('button', { name: 'Guadalajara, Jalisco' }).click();
  await page.waitForTimeout(1000);
  await expect(page.getByRole('button', { name: 'Guadalajara, Jalisco' })).toHaveCount(0);
  await expect(page.getByAltText('Lugar buscado')).toBeInViewport();
  await page.getByRole('button', { name: 'Lista de sucursales' }).click();
  await expect(page.locator('.shop')).toHaveText([/Centro Tapatío/, /Andén Guadalajara/, /Chapultepec/]);
  await page.locator('.shop').last().click();
  await expect(page.getByRole('article')).toContainText('Chapultepec');
  // Back closes the store's card first, then the page.
  await page.getByRole('button', { name: 'Volver' }).click();
  await expect(page.getByRole('article')).toHaveCount(0);
  await page.getByRole('button', { name: 'Volver' }).click();
  await expect(page.locator('page-sucursales')).toHaveCount(0);
});
