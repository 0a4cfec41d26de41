/*
 * Checks the arithmetic of `Zoom` without a DOM: limits of the scale, offsets across several
 * gestures, and margins. `settle` between two gestures matters, as it makes the result of one the
 * base of the next.
 */
import { Zoom } from './zoom';

const size = { width: 400, height: 400 };
const zoomedTo = (ratio: number) => {
  const zoom = new Zoom();
  zoom.pinch(ratio, { x: 0, y: 0 });
  zoom.settle();
  return zoom;
};

it.each([
  [0.2, 1],
  [2.5, 2.5],
  [9, 3],
])('a pinch by %s zooms to %s', (ratio, scale) => expect(zoomedTo(ratio).scale).toBe(scale));

it('continues from the last pinch, and centres a picture that is no longer zoomed', () => {
  const zoom = zoomedTo(2);
  zoom.pinch(1.25, { x: 50, y: 25 });
  zoom.settle();
  // Scale 2 × 1.25 = 2.5, and the offsets are divided by it: 50 / 2.5 = 20, 25 / 2.5 = 10.
  expect([zoom.scale, zoom.x, zoom.y]).toEqual([2.5, 20, 10]);
  zoom.pinch(0.1, { x: 5, y: 5 });
  zoom.settle();
  expect([zoom.isZoomed, zoom.x, zoom.y]).toEqual([false, 0, 0]);
});

it('moves a zoomed picture within its margins', () => {
  const zoom = zoomedTo(2);
  zoom.pan({ x: 30.7, y: -500 }, size);
  // The margin is (800 - 400) / 4 = 100. 30.7 is rounded down, -500 is held at -100.
  expect([zoom.x, zoom.y]).toEqual([30, -100]);
  zoom.settle();
  zoom.pan({ x: 500, y: 10 }, size);
  // Continues from 30 and -100: 530 is held at 100, and -100 + 10 = -90.
  expect([zoom.x, zoom.y]).toEqual([100, -90]);
});

it('toggles between normal and double size', () => {
  const zoom = new Zoom();
  zoom.toggle();
  expect(zoom.scale).toBe(2);
  zoom.pan({ x: 30, y: 30 }, size);
  zoom.toggle();
  expect([zoom.scale, zoom.x, zoom.y]).toEqual([1, 0, 0]);
});
