/*
 * Turns pointer events into gestures on a picture: tap, drag, pan or pinch. `down` starts a
 * gesture, `move` applies it relative to the finger positions saved at its start, and `up` ends
 * it, closes the viewer or counts a tap. Zoom and offset live in a `Zoom` object, which is no
 * signal, so its transform is copied into `zoomed` after each change. A drag takes precedence over
 * that transform while it lasts.
 */
import { Component, computed, type ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { ModalController } from '@services/foundation/overlays';
import { IconComponent } from '../icon/icon.component';
import type { ImageViewerParams } from './image-viewer';
import { type Point, Zoom } from './zoom';

/** How many pixels a finger moves before it counts as a drag, and before the drag closes the viewer. */
const DRAG_STARTS = 10;
const DRAG_CLOSES = 70;
const DOUBLE_TAP_MS = 300;

@Component({
  imports: [IconComponent],
  templateUrl: './image-viewer.component.html',
  styleUrl: './image-viewer.component.css',
  host: {
    '(pointerdown)': 'down($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'up($event)',
    '(pointercancel)': 'up($event)',
  },
})
export class ImageViewerComponent {
  readonly params = input.required<ImageViewerParams>();

  private readonly modals = inject(ModalController);
  private readonly picture = viewChild.required<ElementRef<HTMLElement>>('picture');

  private readonly zoom = new Zoom();
  /** The current position of each finger, by pointer id. */
  private readonly fingers = new Map<number, Point>();
  /** The positions of the fingers when the gesture began. */
  private start: Point[] = [];
  /**
   * With `none`, moves are ignored until the next finger goes down. That is also the state after
   * one finger of a pinch is lifted.
   */
  private gesture: 'tap' | 'drag' | 'pan' | 'pinch' | 'none' = 'none';
  /**
   * No time is less than 300 ms after this, so the first tap can't count as a second one.
   */
  private lastTap = -Infinity;

  /** How far the picture is dragged down or up, in pixels. */
  protected readonly dragged = signal(0);
  private readonly zoomed = signal(this.zoom.transform);
  protected readonly transform = computed(() => (this.dragged() ? `translateY(${this.dragged()}px)` : this.zoomed()));
  /**
   * The opacity falls with the distance: 0.7 at 210 pixels, 0.5 from 350 on.
   */
  protected readonly dim = computed(() => Math.max(1 - Math.abs(this.dragged()) / 700, 0.5));
  /** Duration of the picture's transition in milliseconds; 0 while a finger moves it. */
  protected readonly following = signal(0);

  protected close(): void {
    void this.modals.dismiss();
  }

  protected down(event: PointerEvent): void {
    this.fingers.set(event.pointerId, { x: event.clientX, y: event.clientY });
    // The finger must be in the map already, since `begin` copies the map as the start. Each
    // further finger starts the pinch afresh from the current positions.
    this.begin(this.fingers.size === 1 ? 'tap' : 'pinch');
  }

  protected move(event: PointerEvent): void {
    // A mouse also sends moves with no button pressed; those have no entry.
    if (!this.fingers.has(event.pointerId)) return;
    // Setting an existing key keeps its place in the map, so `now` and `start` list the fingers in
    // the same order.
    this.fingers.set(event.pointerId, { x: event.clientX, y: event.clientY });
    const now = [...this.fingers.values()];
    const moved = { x: middle(now).x - middle(this.start).x, y: middle(now).y - middle(this.start).y };
    if (this.gesture === 'tap') this.recognise(moved);
    else if (this.gesture === 'drag') this.dragged.set(moved.y);
    else if (this.gesture === 'pan') this.zoom.pan(moved, this.size());
    else if (this.gesture === 'pinch') this.zoom.pinch(distance(now) / distance(this.start), moved);
    this.zoomed.set(this.zoom.transform);
  }

  protected up(event: PointerEvent): void {
    // Handles each pointer once, and ignores one that never went down here.
    if (!this.fingers.delete(event.pointerId)) return;
    const { gesture } = this;
    this.gesture = 'none';
    // Returns before `dragged` is set to 0, so the closing animation can start from where the
    // finger left the picture.
    if (gesture === 'drag' && Math.abs(this.dragged()) > DRAG_CLOSES) return this.close();
    this.following.set(gesture === 'pinch' ? 50 : 150);
    this.dragged.set(0);
    // A cancelled touch is no tap.
    if (gesture === 'tap' && event.type === 'pointerup') this.tap(event.timeStamp);
    else this.zoom.settle();
    this.zoomed.set(this.zoom.transform);
  }

  private begin(gesture: 'tap' | 'drag' | 'pan' | 'pinch'): void {
    // Makes the current zoom the base of the new gesture, for example when a second finger lands
    // during a pan.
    this.zoom.settle();
    this.dragged.set(0);
    this.following.set(0);
    this.start = [...this.fingers.values()];
    this.gesture = gesture;
  }

  /** Decides what one moving finger does: pan a zoomed picture, or drag an unzoomed one up or down. */
  private recognise({ x, y }: Point): void {
    // On success `begin` saves the positions again, so the picture starts from its place instead
    // of jumping by the 10 pixels already moved. A sideways move of an unzoomed picture ends the
    // gesture.
    if (Math.hypot(x, y) < DRAG_STARTS) return;
    if (this.zoom.isZoomed) this.begin('pan');
    else if (Math.abs(y) >= Math.abs(x)) this.begin('drag');
    else this.gesture = 'none';
  }

  private tap(time: number): void {
    const isSecond = time - this.lastTap < DOUBLE_TAP_MS;
    // Forgetting the time after a double tap makes a third quick tap the first of a new pair.
    this.lastTap = isSecond ? -Infinity : time;
    if (isSecond) this.zoom.toggle();
  }

  private size(): { width: number; height: number } {
    // Offset sizes ignore CSS transforms, and `Zoom.pan` needs the unscaled size because it
    // applies the scale itself.
    const { offsetWidth: width, offsetHeight: height } = this.picture().nativeElement;
    return { width, height };
  }
}

/**
 * Needs at least one point; an empty list would give NaN.
 */
function middle(points: Point[]): Point {
  const mean = (axis: 'x' | 'y') => points.reduce((sum, point) => sum + point[axis], 0) / points.length;
  return { x: mean('x'), y: mean('y') };
}

/**
 * Uses the first two points only. Fingers on the same spot count as 1 pixel apart, so the pinch
 * ratio never divides by 0.
 */
const distance = ([a, b]: Point[]) => Math.hypot(a.x - b.x, a.y - b.y) || 1;
