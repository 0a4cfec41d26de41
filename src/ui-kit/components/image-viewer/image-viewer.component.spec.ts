/*
 * Drives the viewer with synthetic pointer events and checks the styles it sets and whether it
 * asks to close. `create` replaces the modal controller with a spy, so a close shows up as a call
 * of `dismiss`. Every event waits for rendering before the next one, as the styles are read from
 * the DOM.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@services/foundation/overlays';
import { ImageViewerComponent } from './image-viewer.component';

async function create() {
  const modals = { dismiss: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: modals }] });
  const fixture = TestBed.createComponent(ImageViewerComponent);
  fixture.componentRef.setInput('params', { image: '/a.webp', position: new DOMRect() });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // Different pointer ids stand for different fingers.
  const touch = async (type: string, clientY: number, pointerId = 1, clientX = 100) => {
    element.dispatchEvent(new PointerEvent(type, { pointerId, clientX, clientY }));
    await fixture.whenStable();
  };
  const style = (part: string) => element.querySelector<HTMLElement>(part)!.style;
  return { modals, touch, style };
}

// The limit itself, 70, does not close the viewer; one pixel more does, in both directions.
it.each([
  [70, 0],
  [71, 1],
  [-71, 1],
])('a drag of %s pixels closes it %s times', async (pixels, times) => {
  const { modals, touch, style } = await create();
  await touch('pointerdown', 300);
  // These 10 pixels only turn the touch into a drag, which then measures from 310. So the next
  // move gives exactly `pixels`.
  await touch('pointermove', 310);
  await touch('pointermove', 310 + pixels);
  expect(style('.image').transform).toBe(`translateY(${pixels}px)`);
  await touch('pointerup', 310 + pixels);
  expect(modals.dismiss).toHaveBeenCalledTimes(times);
});

it('fades the backdrop by half at most during a drag', async () => {
  const { touch, style } = await create();
  await touch('pointerdown', 0);
  await touch('pointermove', 10);
  // 350 pixels after the drag began at 10: 1 - 350 / 700 = 0.5. The later move to 600 would give
  // about 0.16 and is held at 0.5.
  await touch('pointermove', 360);
  expect(style('.backdrop').opacity).toBe('0.5');
  await touch('pointermove', 600);
  expect(style('.backdrop').opacity).toBe('0.5');
});

it('zooms with two fingers or a double tap, and a zoomed picture cannot be dragged to close', async () => {
  const { modals, touch, style } = await create();
  await touch('pointerdown', 100);
  await touch('pointerdown', 200, 2);
  // The distance between the fingers grows from 100 to 150, a ratio of 1.5.
  await touch('pointermove', 250, 2);
  expect(style('.image').transform).toContain('scale(1.5)');
  await touch('pointerup', 250, 2);
  await touch('pointerup', 100);
  await touch('pointerdown', 100);
  // One finger pans now because the picture is zoomed, so even 300 pixels don't close it.
  await touch('pointermove', 400);
  await touch('pointerup', 400);
  expect(modals.dismiss).not.toHaveBeenCalled();
  // Two quick taps; on a zoomed picture they go back to normal size.
  for (const type of ['pointerdown', 'pointerup', 'pointerdown', 'pointerup']) await touch(type, 100);
  expect(style('.image').transform).toContain('scale(1)');
});
