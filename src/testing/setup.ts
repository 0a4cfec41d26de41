// jsdom has neither an IndexedDB nor the parts of the browser below.
import 'fake-indexeddb/auto';
import { trace } from '@services/foundation/stream';

trace.on = false;
