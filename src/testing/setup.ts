import 'fake-indexeddb/auto'; // jsdom has none
import { trace } from '@services/foundation/stream';

trace.on = false;
