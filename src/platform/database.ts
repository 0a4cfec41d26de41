import { createStore } from 'idb-keyval';

/** Works on a store. `isOutdated` says whether something newer has been written since then. */
export type Store = <T>(
  mode: IDBTransactionMode,
  work: (store: IDBObjectStore) => T | PromiseLike<T>,
  isOutdated?: () => boolean,
) => Promise<T>;

/**
 * Opens a store of the browser's database. iPhones close the connection while the app is in the background. So what
 * fails is done once more, with a new one if necessary.
 */
export function openStore(database: string, name: string): Store {
  let store = createStore(database, name);
  return async (mode, work, isOutdated) => {
    const used = store;
    try {
      return await used(mode, work);
    } catch (failure) {
      const isAlive = await used('readonly', () => true).catch(() => false);
      if (!isAlive && store === used) store = createStore(database, name);
      if (isOutdated?.()) throw failure;
      return store(mode, work);
    }
  };
}
