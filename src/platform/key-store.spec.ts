/*
 * Checks that a value and an encrypted text come back as they were stored, and that a missing key
 * gives null.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from './key-value-storage';
import { KeyStore } from './key-store';
it('stores values and encrypted texts', async () => {
  const storage = TestBed.inject(KeyValueStorage);
  expect(await storage.get('a')).toBeNull();
  await storage.set('a', { b: 1 });
  expect(await storage.get('a')).toEqual({ b: 1 });
  const store = await TestBed.inject(KeyStore).open('s');
  await store.set('k', 'secret');
  expect(await store.get('k')).toBe('secret');
});
