/*
 * Checks that a later question or change makes earlier answers stop counting.
 */
import { Latest } from './latest';

it('only the answer to the last question counts, and only if nothing has changed since', () => {
  const latest = new Latest();
  const [first, second] = [latest.ask(), latest.ask()];
  expect([first(), second()]).toEqual([false, true]);
  latest.change();
  expect(second()).toBe(false);
});

it('asks again if something has changed in the meantime', async () => {
  const latest = new Latest();
  const answers = ['old', 'new'];
  const question = vi.fn(async () => {
    // Both answers are left only during the first call, so `read` discards 'old' and asks once
    // more.
    if (answers.length === 2) latest.change();
    return answers.shift()!;
  });
  expect([await latest.read(question), question.mock.calls.length]).toEqual(['new', 2]);
});
