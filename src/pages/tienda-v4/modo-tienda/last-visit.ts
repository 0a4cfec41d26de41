import type { StoreId } from '@services/api/records/store';

const keyOf = (storeId?: StoreId) => `far-from-stores-${storeId}`;

/**
 * Whether the person was far from the chain's stores when it was last looked up. Most are, most of the time: then the
 * home keeps no room for the strip, so that nothing moves when it turns out to be so again.
 */
export const wasFar = (storeId?: StoreId): boolean => localStorage.getItem(keyOf(storeId)) === '1';
export const keepFar = (far: boolean, storeId?: StoreId): void => localStorage.setItem(keyOf(storeId), far ? '1' : '0');
