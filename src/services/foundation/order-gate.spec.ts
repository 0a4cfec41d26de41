/*
 * Follows three changes and a payment through one gate on fake time, with one log for the order of
 * events.
 */
import { TestBed } from '@angular/core/testing';
import { OrderGate } from './order-gate';

beforeEach(() => vi.useFakeTimers());

it('lets one change after the other pass, and none during a payment', async () => {
  const gate = TestBed.inject(OrderGate);
  const log: string[] = [];
  const change = (name: string, ms: number) =>
    gate.pass(async () => {
      log.push(`${name} begins`);
      await new Promise((done) => setTimeout(done, ms));
      log.push(`${name} ends`);
    });
  void change('the first', 500);
  void change('the second', 60_000);
  await vi.advanceTimersByTimeAsync(100);
  // The log array also serves as the payment, since the gate compares only object identity.
  gate.close(log);
  void gate.emptied().then(() => log.push('payment'));
  await vi.advanceTimersByTimeAsync(1000);
  expect(log).toEqual(['the first begins', 'the first ends', 'payment']);

  gate.open({}); // that of another payment
  await vi.advanceTimersByTimeAsync(1000);
  expect(log).toHaveLength(3);
  gate.open(log);
  void change('the third', 0);
  await vi.advanceTimersByTimeAsync(5000);
  expect(log.slice(3)).toEqual(['the second begins']);
  // A server that doesn't answer holds nobody up for ever.
  await vi.advanceTimersByTimeAsync(6000);
  // The second change takes 60 seconds, but gives up its turn after 10. It is still running here,
  // so its end isn't in the log.
  expect(log.slice(4)).toEqual(['the third begins', 'the third ends']);
});
