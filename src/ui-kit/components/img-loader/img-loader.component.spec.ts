/*
 * Follows the image loader through success, failure and retry by sending `load` and `error` events
 * to its `img` element, so nothing depends on a real download. `create` sets the inputs, records
 * what `imgLoaded` emits and returns helpers that look up the current DOM each time. The tests
 * cover the order of the addresses, the placeholder, and the number that clearing the cache adds
 * to an address.
 */
import { TestBed } from '@angular/core/testing';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { settings } from '../../../settings';
import { clearImageCache } from './image-cache';
import { IonImgLoaderComponent } from './img-loader.component';

async function create(inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(IonImgLoaderComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  // Subscribed before the first wait, so that an early emission is recorded too.
  const emitted: boolean[] = [];
  fixture.componentInstance.imgLoaded.subscribe((loaded) => emitted.push(loaded));
  // A function, because the element can disappear after the last failure.
  const image = () => fixture.nativeElement.querySelector('img') as HTMLImageElement | null;
  const happens = async (event: 'load' | 'error') => {
    image()!.dispatchEvent(new Event(event));
    await fixture.whenStable();
  };
  await fixture.whenStable();
  const hasPlaceholder = () => fixture.nativeElement.querySelector('.bone') !== null;
  // `getAttribute` gives the address as it was set, whereas the `src` property would give it
  // resolved to a full URL.
  return { fixture, emitted, image, happens, hasPlaceholder, address: () => image()?.getAttribute('src') };
}

it('shows a placeholder until the picture has loaded', async () => {
  const { emitted, happens, hasPlaceholder, address } = await create({ srcImg: '/a.webp' });
  expect([address(), hasPlaceholder()]).toEqual(['/a.webp', true]);
  await happens('load');
  expect([hasPlaceholder(), emitted]).toEqual([false, [true]]);
});

it('tries the fallback, then the shop\'s "no picture", and stops there', async () => {
  const { emitted, image, happens, hasPlaceholder, address } = await create({ src: '/a.webp', fallbackUrl: '/b.webp' });
  await happens('error');
  // A failure with another address left to try emits nothing yet; `false` comes only when the last
  // one has failed.
  expect([address(), emitted]).toEqual(['/b.webp', []]);
  await happens('error');
  expect(address()).toBe(settings.noPicture);
  await happens('error');
  expect([image(), hasPlaceholder(), emitted]).toEqual([null, false, [false]]);
});

it('does not try a failed address again', async () => {
  // The picture is already the last resort here, so a single error ends the attempts.
  const { image, happens, hasPlaceholder, emitted } = await create({ src: settings.noPicture });
  await happens('error');
  expect([image(), hasPlaceholder(), emitted]).toEqual([null, false, [false]]);
});

it('tries again when the connection is back', async () => {
  const { fixture, happens, address } = await create({ src: '/a.webp' });
  await happens('error');
  expect(address()).toBe(settings.noPicture);
  // The return of the connection is signalled through this shared flag; the first address is then
  // tried again, not the one shown last.
  TestBed.inject(GlobalVarsProvider).isConnectNetwork = true;
  await fixture.whenStable();
  expect(address()).toBe('/a.webp');
});

it('starts again with a new picture, and shows "no picture" without one', async () => {
  const { fixture, emitted, happens, hasPlaceholder, address } = await create({ src: '/a.webp' });
  await happens('error');
  // A new address brings the placeholder back and drops the failure of the old one.
  fixture.componentRef.setInput('src', '/b.webp');
  await fixture.whenStable();
  expect([address(), hasPlaceholder()]).toEqual(['/b.webp', true]);
  fixture.componentRef.setInput('src', '');
  await fixture.whenStable();
  await happens('load');
  // The "no picture" image did load, but it is reported as `false`, since it isn't the picture
  // that was asked for.
  expect([address(), emitted]).toEqual([settings.noPicture, [false]]);
});

it('loads pictures again after each clearing of the cache but the first', async () => {
  // The stored number goes from nothing to 0, and 0 adds no query. The second call makes it 1,
  // hence `?v=1`. This relies on `localStorage` holding no number when the test starts.
  clearImageCache();
  expect((await create({ src: '/a.webp' })).address()).toBe('/a.webp');
  clearImageCache();
  expect((await create({ src: '/a.webp' })).address()).toBe('/a.webp?v=1');
  // An address that already has a query stays unchanged, whatever the number.
  expect((await create({ src: '/a.webp?signed=x' })).address()).toBe('/a.webp?signed=x');
});
