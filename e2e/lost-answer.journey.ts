/*
 * Drops the answers to two checkout requests and expects exactly two in the sandbox's log, since a
 * browser that retried by itself would add more.
 */
import { expect, test } from './journey.ts';

test('the browser does not repeat an order whose answer is lost', async ({ page, sandbox }) => {
  await page.goto('/');
  for (const after of [false, true]) await sandbox.post('faults', { url: '/checkout', drop: true, after });
  // Runs inside the page, so that the browser's own network code sends it.
  const order = () => fetch('/wcs/resources/store/1/cart/@self/checkout', { method: 'POST' }).catch(() => 'lost');
  expect([await page.evaluate(order), await page.evaluate(order)]).toEqual(['lost', 'lost']);
  expect(await sandbox.requests('/checkout')).toHaveLength(2);
});
