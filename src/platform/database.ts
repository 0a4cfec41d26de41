import { createStore, type UseStore } from 'idb-keyval';

/**
 * Opens a store of the browser's database. iPhones close the connection while the app is in the background. So what
 * fails is done once more, with a new one if necessary. Writes wait for each other, so that this never brings an older
 * value back.
 */
export function openStore(database: string, name: string): UseStore {
  let store = createStore(database, name);
  let lastWrite: Promise<unknown> = Promise.resolve();

  const use: UseStore = async (mode, work) => {
    const used = store;
    try {
      return await used(mode, work);
    } catch {
      const isAlive = await used('readonly', () => true).catch(() => false);
      if (!isAlive && store === used) store = createStore(database, name);
      return store(mode, work);
    }
  };
  return (mode, work) => {
    if (mode === 'readonly') return use(mode, work);
    const written = lastWrite.then(() => use(mode, work));
    lastWrite = written.catch(() => undefined);
    return written;
  };
}
