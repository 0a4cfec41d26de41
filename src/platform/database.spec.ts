/*
 * Checks the second attempt that openStore makes after a failure: with a new connection when the
 * old one is closed, with the same one when it still works.
 */
import { TestBed } from '@angular/core/testing';
import { KeyStore } from './key-store';
import { KeyValueStorage } from './key-value-storage';

it('opens a new connection when the phone has closed the old one', async () => {
  const transactions = vi.spyOn(IDBDatabase.prototype, 'transaction');
  const storage = TestBed.inject(KeyValueStorage);
  const secrets = await TestBed.inject(KeyStore).open('secrets');
  await Promise.all([storage.set('order', 'open'), secrets.set('token', 'old')]);
  // A transaction on a closed connection throws, so the next writes fail at first.
  for (const connection of transactions.mock.contexts as IDBDatabase[]) connection.close();

  // Both writes of the order fail together. By then "sent" is outdated and gives up, so "paid" is
  // what stays.
  await Promise.all([storage.set('order', 'sent'), storage.set('order', 'paid'), secrets.set('token', 'new')]);
  // A new KeyValueStorage has nothing in memory, so this reads what was really stored.
  expect([await new KeyValueStorage().get('order'), await secrets.get('token')]).toEqual(['paid', 'new']);
});

it('keeps the newest value when an older one has to be written again, without a new connection', async () => {
  const storage = TestBed.inject(KeyValueStorage);
  await storage.set('order', 'open');
  const opened = vi.spyOn(indexedDB, 'open');
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  const writing = [storage.set('order', 'sent'), storage.set('order', 'paid')];
  // Both writes are still pending, so this value comes from memory.
  expect(await storage.get('order')).toBe('paid');
  await Promise.all(writing);
  expect(opened).not.toHaveBeenCalled();
  expect(await new KeyValueStorage().get('order')).toBe('paid');
});
