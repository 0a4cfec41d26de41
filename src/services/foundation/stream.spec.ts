/*
 * Records what subscribers receive from both helpers in one shared list.
 */
import { Subscriber } from 'rxjs';
import { emit, emitError } from './stream';

it('ends a stream once, with a value or with an error', () => {
  const seen: unknown[] = [];
  const observer = () =>
    new Subscriber({
      next: (value) => seen.push(value),
      error: (error: unknown) => seen.push({ error }),
      complete: () => seen.push('end'),
    });
  const answering = observer();
  emit(answering, 1);
  emit(answering, 2, true);
  // This needs a new subscriber, as the first has completed. Despite `true`, no 'end' follows the
  // error.
  emitError(observer(), 'no', true);
  expect(seen).toEqual([1, 2, 'end', { error: 'no' }]);
});
