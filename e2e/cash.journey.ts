import { expect, test } from './journey.ts';
import { CONFIRMATION, finish, goOn, goToTill, payInCashElsewhere } from './till.ts';

test('an order that was placed in cash elsewhere is not said to be paid as was chosen here', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox);
  await page.getByRole('button', { name: 'Aplazo' }).first().click();
  await goOn(page);
  await payInCashElsewhere(sandbox);
  await finish(page);
  const confirmation = page.locator(CONFIRMATION);
  const [{ orderId }] = await sandbox.orders();
  await expect(confirmation.locator('.reference').last()).toHaveText(`9300${orderId}0005`);
  await expect(confirmation.getByText('Aplazo')).toHaveCount(0);
});
