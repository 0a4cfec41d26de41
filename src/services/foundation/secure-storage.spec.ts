/*
 * Runs the storage through restarts, with a key store that works, one that can't be opened and one
 * whose calls fail. Each `start` returns a service with an empty memory, so the first value it
 * reads has to come from storage. Later reads on the same service can be answered from its memory,
 * which is why several tests start a new one before the final expectation.
 */
import { TestBed } from '@angular/core/testing';
import { KeyStore, OpenKeyStore } from '@platform/key-store';
import { KeyValueStorage } from '@platform/key-value-storage';
import { firstValueFrom } from 'rxjs';
import { SecureStorageProvider } from './secure-storage';

/** Returns a new service, as after a restart of the app. */
function start(): SecureStorageProvider {
  TestBed.resetTestingModule();
  return TestBed.inject(SecureStorageProvider);
}
/**
 * The service catches this failure and then works with null as its store.
 */
const withoutKeyStore = () => vi.spyOn(KeyStore.prototype, 'open').mockRejectedValue(new Error('locked'));
/**
 * A missing text rejects with null. Wrapping the reason gives `{ failure: null }`, which can't be
 * confused with a stored text.
 */
const textOf = (storage: SecureStorageProvider, key: string) =>
  firstValueFrom(storage.getValue(key)).catch((failure: unknown) => ({ failure }));

it('stores values that are written before the key store is open', async () => {
  const first = start();
  // This isn't awaited on purpose. The write waits for the key store to open, and the read below
  // queues behind the write.
  void first.set('userIdentity', { userId: '7' });
  expect(await first.get('userIdentity')).toEqual({ userId: '7' });
  await firstValueFrom(first.setValue('authorizationBasic', 'abc'));

  const second = start();
  expect(await second.get('userIdentity')).toEqual({ userId: '7' });
  expect(second.secureStorageSuccess).toBe(true);
  expect(await firstValueFrom(second.removeValue('authorizationBasic'))).toBe(true);
  expect(await textOf(second, 'authorizationBasic')).toEqual({ failure: null });
  expect(await textOf(start(), 'authorizationBasic')).toEqual({ failure: null });
});

it('handles calls in the order in which they were made', async () => {
  const storage = start();
  await storage.set('userIdentity', { userId: 'member' });
  // `firstValueFrom` subscribes at once, which puts the removal in the queue ahead of the guest's
  // write.
  const removed = firstValueFrom(storage.removeValue('userIdentity'));
  await storage.set('userIdentity', { userId: 'guest' });
  expect(await removed).toBe(true);
  expect(await storage.get('userIdentity')).toEqual({ userId: 'guest' });
});

it('treats an unreadable value as missing, and can remove it', async () => {
  await start().set('userIdentity', { userId: '7' });
  const unreadable = vi.spyOn(OpenKeyStore.prototype, 'get').mockRejectedValue(new Error('another key'));
  // A new service is needed, because the one that wrote the value would answer from memory and
  // never reach the failing `get`.
  const storage = start();
  expect(await storage.get('userIdentity')).toBe('');
  // The read inside the removal fails too, but the entry is still removed from the key store.
  await firstValueFrom(storage.removeValue('userIdentity'));
  unreadable.mockRestore();
  expect(await start().get('userIdentity')).toBe('');
});

it('reports a missing value in the same way with and without a key store', async () => {
  for (const prepare of [() => undefined, withoutKeyStore]) {
    prepare();
    const storage = start();
    expect(await storage.get('nothing')).toBe('');
    expect(await textOf(storage, 'nothing')).toEqual({ failure: null });
    expect(await firstValueFrom(storage.removeValue('nothing'))).toBeNull();
  }
});

it('never writes a secret to the unencrypted storage, but reads and removes secrets of earlier versions', async () => {
  withoutKeyStore();
  const plain = TestBed.inject(KeyValueStorage);
  // This is an object, not JSON text, so the service turns it into text before `get` parses it.
  await plain.set('__kzSecure__userIdentity', { userId: 'old' });

  const first = start();
  expect(await first.get('userIdentity')).toEqual({ userId: 'old' });
  await firstValueFrom(first.removeValue('userIdentity'));
  await first.set('userIdentity', { userId: 'new' });
  // This comes from memory alone, so the next start finds nothing.
  expect(await first.get('userIdentity')).toEqual({ userId: 'new' });
  expect(await plain.get('__kzSecure__userIdentity')).toBeNull();
  expect(await start().get('userIdentity')).toBe('');
});

it('keeps a value in memory if it cannot be stored', async () => {
  vi.spyOn(OpenKeyStore.prototype, 'set').mockRejectedValue(new Error('full'));
  const storage = start();
  // The text is put in memory before the key store rejects it, and the rejection is only logged,
  // so this resolves.
  await storage.set('userIdentity', { userId: '7' });
  expect(await storage.get('userIdentity')).toEqual({ userId: '7' });
  await firstValueFrom(storage.setValue('authorizationBasic', 'abc'));
  expect(await textOf(storage, 'authorizationBasic')).toBe('abc');
});
