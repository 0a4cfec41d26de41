import 'fake-indexeddb/auto'; // jsdom has no IndexedDB
import '@services/foundation/overlay-elements'; // Loaded now, because a test may end before an alert has loaded them.
import { trace } from '@services/foundation/stream';
import { settings } from '../settings';

trace.on = false;
settings.statementsOverBroker = false; // Unit tests have no broker.

// All tests of a worker share one document, so it is emptied after each test.
afterEach(() => {
  document.body.replaceChildren();
  document.body.className = '';
});
