/*
 * Exercises `reactive` through a computed text that reads three of its fields.
 */
import { computed } from '@angular/core';
import { reactive } from './reactive';

it('updates computed values, also when a list was changed in place and assigned again', () => {
  const state = reactive({ name: 'a', list: [1], unset: undefined as string | undefined });
  const shown = computed(() => `${state.name} ${state.list.length} ${state.unset}`);
  // This read caches the text, so the last expectation needs the writes below to mark it outdated.
  expect(shown()).toBe('a 1 undefined');
  state.name = 'b';
  state.list.push(2);
  state.list = state.list;
  state.unset = 'c';
  expect(shown()).toBe('b 2 c');
});
