/*
 * Checks which entries leave a full cache, and that other values in the same storage stay.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ResponseCache } from './response-cache';

it('removes the responses that were written longest ago when the cache is full', async () => {
  const cache = TestBed.inject(ResponseCache);
  const storage = TestBed.inject(KeyValueStorage);
  // This bypasses the cache, so its index doesn't list the key.
  await storage.set('person', { userId: '5' });
  await Promise.all(Array.from({ length: 300 }, (_, index) => cache.write(`answer-${index}`, { index })));
  // A second write moves the key to the end of the index, so answer-1 is now the oldest.
  await cache.write('answer-0', { index: 'again' });
  await cache.write('one too many', {});
  expect(await cache.read('answer-0')).toEqual({ index: 'again' });
  expect(await cache.read('answer-1')).toBeNull();
  expect(await cache.read('answer-2')).toEqual({ index: 2 });
  expect(await storage.get('person')).toEqual({ userId: '5' });
});
