import { isShown, OVERLAYS, pageInView } from '@platform/back-button';

/** After these events, the element with the focus may be gone, or hidden together with its page. */
const CHANGES = [
  'ionNavDidChange',
  'ionViewDidEnter', // also when another tab is selected
  'ionDidClose', // the side menu
  ...['Alert', 'Loading', 'Modal', 'Popover'].map((kind) => `ion${kind}DidDismiss`),
];
const CONTROLS = 'a, button, input, select, textarea, [tabindex="0"]';

interface Press {
  button: HTMLElement;
  /** It had a focus ring then, as only users of a keyboard see it. */
  withRing: boolean;
}

/**
 * Leads users of a keyboard or a screen reader from page to page, and into modals and out of them.
 *
 * Ionic could do a part of this with its `focusManagerPriority`. But when it returns the focus to a button, Tab skips
 * that button from then on.
 */
export function guideFocus(): void {
  let lastPress: Press | undefined;
  const lastPressOn = new WeakMap<Element, Press>();

  const notePress = ({ target }: Event) => {
    const button = (target as Element).closest<HTMLElement>('a, button');
    lastPress = button ? { button, withRing: button.matches(':focus-visible') } : undefined;
    const page = button?.closest('.ion-page');
    if (page && lastPress) lastPressOn.set(page, lastPress);
  };

  /** Moves a lost focus to the button that was pressed last on the page in view, or else to the page's heading. */
  const findFocus = () => {
    const focused = document.activeElement;
    const page = pageInView(topOverlay() ?? document);
    if (!page || (focused && focused !== document.body && isShown(focused))) return;
    const press = lastPressOn.get(page);
    if (press && takesFocus(press.button, press.withRing)) return;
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
    const opener = lastPress?.button;
    dialog.ariaLabel = (headingOf(overlay)?.textContent || opener?.ariaLabel || opener?.textContent || '').trim();
  };

  document.addEventListener('click', notePress, { capture: true });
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
function takesFocus(element: HTMLElement, focusVisible?: boolean): boolean {
  element.focus({ preventScroll: true, focusVisible } as FocusOptions);
  return document.activeElement === element;
}

const headingOf = (page: Element) =>
  [...page.querySelectorAll<HTMLElement>('h1, h2')].find((heading) => heading.offsetParent);
