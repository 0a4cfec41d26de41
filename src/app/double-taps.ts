/** The longest time and distance between the two taps of a double tap. */
const SOON_MS = 300;
const NEAR_PX = 24;

/**
 * Ignores the second tap of a double tap if the first one has removed or covered the tapped button. Otherwise the
 * second tap would hit whatever is there now, and might select another size, for example.
 */
export function keepDoubleTapsTogether(): void {
  let first: { control: Element; x: number; y: number; at: number } | undefined;
  const tapped = (event: MouseEvent) => {
    if (!event.detail) return; // caused by a key or by code, not by a tap
    const { clientX: x, clientY: y, timeStamp: at } = event;
    // For a mouse, the browser itself counts the clicks of a double click.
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
