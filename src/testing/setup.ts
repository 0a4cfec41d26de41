import 'fake-indexeddb/auto'; // jsdom has none
import '@services/foundation/overlay-elements'; // loaded at once: a test may end while an alert is opening
import { trace } from '@services/foundation/stream';
import { settings } from '../settings';

trace.on = false;
settings.statementsOverBroker = false; // no broker stands beside a test

// The tests of a worker share one document, so each leaves it empty.
afterEach(() => {
  document.body.replaceChildren();
  document.body.className = '';
});
