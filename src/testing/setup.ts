import 'fake-indexeddb/auto'; // jsdom has no IndexedDB
import '@services/foundation/overlay-elements'; // Loaded now, because a test may end before an alert has loaded them.
import { phone } from '@platform/phone';
import { loadDefaultDictionary } from '@services/foundation/missing-translation';
import { trace } from '@services/foundation/stream';
import { IDBFactory } from 'fake-indexeddb';
import { settings } from '../settings';

trace.on = false;
settings.statementsOverBroker = false; // Unit tests have no broker.
await loadDefaultDictionary();

// All tests of a worker share one window and one phone. So each test begins with empty storage and a new phone, and
// what it replaced is put back afterwards.
beforeEach(() => {
  globalThis.indexedDB = new IDBFactory();
  localStorage.clear();
  Object.assign(phone, Reflect.construct(phone.constructor, []));
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
  document.body.className = '';
});
afterAll(() => {
  vi.unstubAllGlobals();
});
