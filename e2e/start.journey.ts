/*
 * Checks that the app's root element appears at the start address.
 */
import { expect, test } from './journey.ts';

test('the app opens', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('ion-app')).toBeVisible();
});
