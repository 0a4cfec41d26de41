/*
 * Runs the search for a store with a set position, permission and distance limit, and checks both
 * what is emitted and what is left in `globalVars`.
 */
import { TestBed } from '@angular/core/testing';
import { type PermissionStatus, phone } from '@platform/phone';
import { facadeWith, outcome } from '../../testing/facade';
import { LOCATION_REFUSED, NearestStore } from './nearest-store';

const THRESHOLD = 'distancia-tiendas-modo-tienda-metros';
/**
 * The distance is in kilometres and the limit in metres: 0.500 * 1000 = 500, which is within 500
 * but not within 499.
 */
const near = { storeName: 'QUE-1', distance: '0.500' };

// Each row holds the permission, the dictionary texts, the stores in the response and the expected
// outcome. An unknown distance becomes NaN, which is within no limit, and a missing limit counts
// as -1, which no distance meets.
it.each<[string, PermissionStatus, Record<string, string>, object[] | undefined, unknown]>([
  ['a store exactly at the limit', 'GRANTED_WHEN_IN_USE', { [THRESHOLD]: '500' }, [near], near],
  ['a store a metre too far', 'GRANTED', { [THRESHOLD]: '499' }, [near], undefined],
  ['only the first store listed', 'GRANTED', { [THRESHOLD]: '500' }, [{ distance: '2' }, near], undefined],
  ['a store of unknown distance', 'GRANTED', { [THRESHOLD]: '500' }, [{}], undefined],
  ['no limit set', 'GRANTED', {}, [near], undefined],
  ['no store at all', 'GRANTED', { [THRESHOLD]: '500' }, undefined, undefined],
  ['a refusal', 'DENIED_ONCE', { [THRESHOLD]: '500' }, [near], { failed: LOCATION_REFUSED }],
])('finds out whether the user is in a store: %s', async (_, location, texts, stores, found) => {
  phone.position.set({ lat: 19.4, lng: -99.1 });
  phone.permissions.update((all) => ({ ...all, location }));
  const { http, globalVars } = facadeWith(texts);
  http.on('GET', 'storelocator/', { PhysicalStore: stores });
  expect(await outcome(TestBed.inject(NearestStore).find())).toEqual(found);
  // In all cases but the first, a refusal included, no store may remain.
  expect(globalVars.physicalStore).toEqual(found === near ? near : undefined);
});

it('tells the new store, not the earlier one, to whoever asks during a search', async () => {
  phone.position.set({ lat: 19.4, lng: -99.1 });
  phone.permissions.update((all) => ({ ...all, location: 'GRANTED' }));
  const { http, globalVars } = facadeWith({ [THRESHOLD]: '500' });
  http.on('GET', 'storelocator/', { PhysicalStore: [near] });
  globalVars.physicalStore = { storeName: 'QUE-9', latitude: '19', longitude: '-99' };
  const nearestStore = TestBed.inject(NearestStore);
  // Subscribing marks the search as running at once, so `known` has to wait and can't return
  // QUE-9.
  nearestStore.find().subscribe();
  expect(await outcome(nearestStore.known())).toEqual(near);
});
