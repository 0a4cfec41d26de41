import { TestBed } from '@angular/core/testing';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { settings } from '../../../settings';
import { clearImageCache } from './image-cache';
import { IonImgLoaderComponent } from './img-loader.component';

async function create(inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(IonImgLoaderComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const told: boolean[] = [];
  fixture.componentInstance.imgLoaded.subscribe((loaded) => told.push(loaded));
  const image = () => fixture.nativeElement.querySelector('img') as HTMLImageElement | null;
  const happens = async (event: 'load' | 'error') => {
    image()!.dispatchEvent(new Event(event));
    await fixture.whenStable();
  };
  await fixture.whenStable();
  const waits = () => fixture.nativeElement.querySelector('.bone') !== null;
  return { fixture, told, image, happens, waits, address: () => image()?.getAttribute('src') };
}

it('shows a placeholder until the picture stands', async () => {
  const { told, happens, waits, address } = await create({ srcImg: '/a.webp' });
  expect([address(), waits()]).toEqual(['/a.webp', true]);
  await happens('load');
  expect([waits(), told]).toEqual([false, [true]]);
});

it('tries the fallback, then the shop\'s "no picture", and ends there', async () => {
  const { told, image, happens, waits, address } = await create({ src: '/a.webp', fallbackUrl: '/b.webp' });
  await happens('error');
  expect([address(), told]).toEqual(['/b.webp', []]);
  await happens('error');
  expect(address()).toBe(settings.noPicture);
  await happens('error');
  expect([image(), waits(), told]).toEqual([null, false, [false]]);
});

it('does not wait for an address that has failed already', async () => {
  const { image, happens, waits, told } = await create({ src: settings.noPicture });
  await happens('error');
  expect([image(), waits(), told]).toEqual([null, false, [false]]);
});

it('tries again when the connection is back', async () => {
  const { fixture, happens, address } = await create({ src: '/a.webp' });
  await happens('error');
  expect(address()).toBe(settings.noPicture);
  TestBed.inject(GlobalVarsProvider).isConnectNetwork = true;
  await fixture.whenStable();
  expect(address()).toBe('/a.webp');
});

it('begins anew with another picture, and needs none', async () => {
  const { fixture, told, happens, waits, address } = await create({ src: '/a.webp' });
  await happens('error');
  fixture.componentRef.setInput('src', '/b.webp');
  await fixture.whenStable();
  expect([address(), waits()]).toEqual(['/b.webp', true]);
  fixture.componentRef.setInput('src', '');
  await fixture.whenStable();
  await happens('load');
  expect([address(), told]).toEqual([settings.noPicture, [false]]);
});

it('fetches pictures anew after a clearing, the first one aside', async () => {
  localStorage.clear();
  clearImageCache();
  expect((await create({ src: '/a.webp' })).address()).toBe('/a.webp');
  clearImageCache();
  expect((await create({ src: '/a.webp' })).address()).toBe('/a.webp?v=1');
  expect((await create({ src: '/a.webp?signed=x' })).address()).toBe('/a.webp?signed=x');
  localStorage.clear();
});
