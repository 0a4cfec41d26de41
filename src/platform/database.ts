import { createStore, type UseStore } from 'idb-keyval';

/**
 * Opens a store of the browser's database. iPhones close the connection while the app is in the background. So what
 * fails is done once more, with a new one.
 */
export function openStore(database: string, name: string): UseStore {
  let store = createStore(database, name);
  return async (mode, work) => {
    const used = store;
    try {
      return await used(mode, work);
    } catch {
      if (store === used) store = createStore(database, name);
      return store(mode, work);
    }
  };
}
