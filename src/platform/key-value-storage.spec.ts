/*
 * Checks that KeyValueStorage falls back to memory when a write fails, and stores again once
 * writing works.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from './key-value-storage';

it('keeps what it can not store until the app closes', async () => {
  const storage = TestBed.inject(KeyValueStorage);
  await storage.set('cart', ['old']);
  // Each put fails from here on, so the second attempt of openStore does too.
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  await storage.set('cart', ['new']);
  // The same instance answers from memory, while a new one finds the old value in the database.
  expect([await storage.get('cart'), await new KeyValueStorage().get('cart')]).toEqual([['new'], ['old']]);
  full.mockRestore();
  await storage.set('cart', ['newest']);
  expect([await storage.get('cart'), await new KeyValueStorage().get('cart')]).toEqual([['newest'], ['newest']]);
});
