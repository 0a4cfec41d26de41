/** What still counts as one double tap: how soon the second follows, and how far from the first a thumb lands. */
const SOON_MS = 300;
const NEAR_PX = 24;

/**
 * What is tapped may go at once, as a message does, or be covered by what it opens. The second tap of a double tap would
 * then fall on something else, and choose another size, say: it does nothing.
 */
export function keepDoubleTapsTogether(): void {
  let first: { control: Element; x: number; y: number; at: number } | undefined;
  const tapped = (event: MouseEvent) => {
    if (!event.detail) return; // made by a key or by the app, not by a finger
    const { clientX: x, clientY: y, timeStamp: at } = event;
    // A mouse counts its clicks itself
    const isSoon = (since: number) =>
      (event as PointerEvent).pointerType === 'mouse' ? event.detail > 1 : at - since < SOON_MS;
    const isSecond = first && isSoon(first.at) && Math.hypot(x - first.x, y - first.y) < NEAR_PX;
    if (first && isSecond && !first.control.contains(document.elementFromPoint(first.x, first.y))) {
      first.at = at;
      event.preventDefault();
      return event.stopImmediatePropagation();
    }
    const target = event.target as Element;
    first = { control: target.closest('button, a, label') ?? target, x, y, at };
  };
  document.addEventListener('click', tapped, { capture: true });
}
