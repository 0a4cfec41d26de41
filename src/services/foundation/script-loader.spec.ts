/*
 * Tests the loader by letting it add elements to the document and dispatching their load or error
 * events by hand. All tests share one loader and one document. Because an element's id is its URL,
 * an element left by one test would count as already loaded in the next, so the document is
 * emptied before each.
 */
import { firstValueFrom } from 'rxjs';
import { settings } from '../../settings';
import { outcome } from '../../testing/facade';
import { ScriptLoaderProvider } from './script-loader';

const scripts = new ScriptLoaderProvider();
const host = settings.scriptHosts[0];

/** Requests the element and then makes it load or fail. */
function settle(kind: 'loadScript' | 'loadLinks', src: string, how: 'load' | 'error') {
  // The element is added only on subscription, so `outcome` has to subscribe before the event is
  // dispatched.
  const result = outcome(scripts[kind]({ src }));
  document.getElementById(src)?.dispatchEvent(new Event(how));
  return result;
}

beforeEach(() => document.querySelectorAll('script, link').forEach((element) => element.remove()));

it('adds a script or a style sheet once, and never from a cache', async () => {
  const src = `https://${host}/sdk.js`;
  expect(await settle('loadScript', src, 'load')).toEqual({ src, loaded: true });
  // The element is found by its id, so the new record comes back without `loaded`.
  expect(await firstValueFrom(scripts.loadScript({ src }))).toEqual({ src });
  const added = document.querySelectorAll('script');
  expect(added).toHaveLength(1);
  expect(added[0].src).toMatch(/sdk\.js\?nocache=\d+$/);

  await settle('loadLinks', `https://${host}/a.css?family=A`, 'load');
  expect(document.querySelector('link')!.href).toMatch(/\?family=A&nocache=\d+$/);
});

it('tries again after a failure', async () => {
  const src = `https://${host}/a.css`;
  const failed = `Couldn't load link ${src}`;
  expect(await settle('loadLinks', src, 'error')).toEqual({ failed });
  // If the failed element had stayed, this call would find its id and succeed at once.
  expect(await settle('loadLinks', src, 'error')).toEqual({ failed });
  expect(await settle('loadLinks', src, 'load')).toEqual({ src, loaded: true });
});

it.each(['https://evil.example/a.js', `http://${host}:1/a.js`, 'data:text/javascript,alert(1)', 'https://'])(
  'refuses %s',
  async (src) => {
    // No event is needed here, because the address is refused before an element is added.
    expect(await outcome(scripts.loadScript({ src }))).toEqual({ failed: `Couldn't load script ${src}` });
    expect(document.querySelector('script')).toBeNull();
  },
);
