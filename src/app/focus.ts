import { isShown, OVERLAYS, pageInView } from '@platform/back-button';

/** After these events, the element with the focus may be gone, or hidden together with its page. */
const CHANGES = [
  'ionNavDidChange',
  'ionViewDidEnter', // also when another tab is selected
  'ionDidClose', // the side menu
  ...['Alert', 'Loading', 'Modal', 'Popover'].map((kind) => `ion${kind}DidDismiss`),
];
const CONTROLS = 'a, button, input, select, textarea, [tabindex="0"]';

/**
 * Leads users of a keyboard or a screen reader from page to page, and into modals and out of them.
 *
 * Ionic could do a part of this with its `focusManagerPriority`. But when it returns the focus to a button, Tab skips
 * that button from then on.
 */
export function guideFocus(): void {
  let lastPress: HTMLElement | null;
  const lastPressOn = new WeakMap<Element, HTMLElement>();

  const notePress = ({ target }: Event) => {
    lastPress = (target as Element).closest<HTMLElement>('a, button');
    const page = lastPress?.closest('.ion-page');
    if (page && lastPress) lastPressOn.set(page, lastPress);
  };

  /** Moves a lost focus to the button that was pressed last on the page in view, or else to the page's heading. */
  const findFocus = () => {
    const focused = document.activeElement;
    const page = pageInView(topOverlay() ?? document);
    if (!page || (focused && focused !== document.body && isShown(focused))) return;
    const press = lastPressOn.get(page);
    if (press && takesFocus(press)) return;
    const heading = headingOf(page);
    if (!heading) return;
    heading.tabIndex = -1;
    takesFocus(heading);
  };

  /** Names a modal or popover after its heading. A screen reader says the name when the focus moves into it. */
  const nameOverlay = ({ target }: Event) => {
    const overlay = (target as Element).closest('ion-modal, ion-popover');
    if (!overlay) return;
    const dialog = overlay.shadowRoot?.querySelector('[role=dialog]') ?? overlay;
    dialog.ariaLabel = (headingOf(overlay)?.textContent || lastPress?.ariaLabel || lastPress?.textContent || '').trim();
  };

  /** Only users of a keyboard see where the focus is. To type is something else, so most keys don't count. */
  const showFocus = (byKeyboard: boolean) => document.body.classList.toggle('by-keyboard', byKeyboard);

  document.addEventListener('click', notePress, { capture: true });
  document.addEventListener('keydown', ({ key }) => /^(Tab|Arrow)/.test(key) && showFocus(true), { capture: true });
  document.addEventListener('pointerdown', () => showFocus(false), { capture: true });
  document.addEventListener('focusin', keepInModal);
  for (const event of ['ionModalDidPresent', 'ionPopoverDidPresent', 'ionNavDidChange']) {
    document.addEventListener(event, nameOverlay, { capture: true });
  }
  // Wait a moment, because Ionic removes a closed overlay after its event, and may return the focus itself.
  for (const event of CHANGES) document.addEventListener(event, () => setTimeout(findFocus), { capture: true });
}

/**
 * Moves a focus that has left the open modal to the modal's first control or, if it came from there, to the last one.
 * Ionic tries the same, but fails when that control is on a covered page of the modal.
 */
function keepInModal({ relatedTarget }: FocusEvent): void {
  const modal = topOverlay();
  if (!modal?.matches('ion-modal') || modal.contains(document.activeElement)) return;
  if (modal.style.pointerEvents === 'none') return; // It is closing.
  const controls = [...modal.querySelectorAll<HTMLElement>(CONTROLS)];
  const first = controls.find((control) => takesFocus(control));
  if (first && first === relatedTarget) controls.findLast((control) => takesFocus(control));
}

const topOverlay = () => [...document.querySelectorAll<HTMLElement>(OVERLAYS)].at(-1);

/** Tries to focus the element, and returns false if it is hidden or disabled. */
function takesFocus(element: HTMLElement): boolean {
  element.focus({ preventScroll: true });
  return document.activeElement === element;
}

const headingOf = (page: Element) =>
  [...page.querySelectorAll<HTMLElement>('h1, h2')].find((heading) => heading.offsetParent);
