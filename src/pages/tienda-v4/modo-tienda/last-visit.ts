import type { StoreId } from '@services/api/records/store';

const keyOf = (storeId?: StoreId) => `far-from-stores-${storeId}`;

/**
 * Whether the user was far from the chain's stores the last time. Most users usually are. The home page then leaves no
 * room for the in-store mode, because the content would move when that is hidden again.
 */
export const wasFar = (storeId?: StoreId): boolean => localStorage.getItem(keyOf(storeId)) === '1';
export const keepFar = (far: boolean, storeId?: StoreId): void => localStorage.setItem(keyOf(storeId), far ? '1' : '0');
