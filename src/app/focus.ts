import { isShown, OVERLAYS, pageInView } from '@platform/back-button';

/** What can cover the pages. */
const LAYERS = `ion-menu.show-menu, ${OVERLAYS}`;
const ofOverlays = (event: string) => ['Alert', 'Loading', 'Modal', 'Popover'].map((kind) => `ion${kind}${event}`);
/** After these events, something else is on top. */
const COVERINGS = ['ionDidOpen', ...ofOverlays('DidPresent'), ...ofOverlays('WillDismiss')];
/** After these events, the element with the focus may be gone, or hidden together with its page. */
const CHANGES = [
  'ionNavDidChange',
  'ionViewDidEnter', // also when another tab is selected
  'ionDidClose', // the side menu
  'scannerDidClose',
  ...ofOverlays('DidDismiss'),
];
const CONTROLS = ':is(a, button, input, select, textarea, [tabindex="0"]):not([tabindex="-1"])';
/** How long, in milliseconds, a new page is asked again for its heading, which may come with its data. */
const PATIENCE = 30_000;
const PAUSE = 250;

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
  const findFocus = (until: number) => {
    const focused = document.activeElement;
    const page = pageInView(topLayer() ?? document);
    if (!page || (focused && focused !== document.body && isShown(focused))) return;
    const press = lastPressOn.get(page);
    if (press && takesFocus(press)) return;
    const heading = headingOf(page);
    if (heading) {
      heading.tabIndex = -1;
      takesFocus(heading);
    } else if (Date.now() < until) setTimeout(findFocus, PAUSE, until);
  };

  /** Names a modal or popover after its heading. A screen reader says the name when the focus moves into it. */
  const nameOverlay = ({ target }: Event) => {
    const overlay = (target as Element).closest('ion-modal, ion-popover');
    if (!overlay) return;
    const dialog = overlay.shadowRoot?.querySelector('[role=dialog]') ?? overlay;
    dialog.ariaLabel = (headingOf(overlay)?.textContent || lastPress?.ariaLabel || lastPress?.textContent || '').trim();
  };

  /** Shows where the focus is, for people who use a keyboard. Everybody types, so most keys don't count. */
  const showFocus = (byKeyboard: boolean) => document.body.classList.toggle('by-keyboard', byKeyboard);

  document.addEventListener('click', notePress, { capture: true });
  document.addEventListener('keydown', ({ key }) => /^(Tab|Arrow)/.test(key) && showFocus(true), { capture: true });
  document.addEventListener('pointerdown', () => showFocus(false), { capture: true });
  document.addEventListener('focusin', keepInside);
  for (const event of ['ionModalDidPresent', 'ionPopoverDidPresent', 'ionNavDidChange']) {
    document.addEventListener(event, nameOverlay, { capture: true });
  }
  for (const event of COVERINGS) document.addEventListener(event, hideCovered, { capture: true });
  // Wait a moment, because Ionic removes a closed overlay after its event, and may return the focus itself.
  const afterChange = () => {
    hideCovered();
    findFocus(Date.now() + PATIENCE);
  };
  for (const event of CHANGES) document.addEventListener(event, () => setTimeout(afterChange), { capture: true });
}

/**
 * Moves a focus that has left the open modal or menu to its first control or, if it came from there, to the last one.
 * Ionic tries the same, but fails when that control is on a covered page of the modal, or in a submenu.
 */
function keepInside({ relatedTarget }: FocusEvent): void {
  const layer = topLayer();
  // While a modal closes, Ionic keeps the focus inside it. If we moved it out, the two would go on for ever.
  if (!layer?.matches('ion-modal, ion-menu') || isClosing(layer) || layer.contains(document.activeElement)) return;
  const controls = [...layer.querySelectorAll<HTMLElement>(CONTROLS)];
  const first = controls.find((control) => takesFocus(control));
  if (first && first === relatedTarget) controls.findLast((control) => takesFocus(control));
}

/**
 * Lets a screen reader read only what is on top. Ionic hides only the pages, and shows them again when a modal over the
 * open menu closes.
 */
function hideCovered(): void {
  const top = layers().findLast((layer) => !isClosing(layer));
  for (const element of document.querySelectorAll(`${LAYERS}, chat-button, #ion-view-container-root`)) {
    element.ariaHidden = top && element !== top ? 'true' : null;
  }
}

const layers = () => [...document.querySelectorAll<HTMLElement>(LAYERS)];
const topLayer = () => layers().at(-1);
const isClosing = ({ style }: HTMLElement) => style.pointerEvents === 'none';

/** Tries to focus the element, and returns false if it is hidden or disabled. */
function takesFocus(element: HTMLElement): boolean {
  element.focus({ preventScroll: true });
  return document.activeElement === element;
}

const headingOf = (page: Element) =>
  [...page.querySelectorAll<HTMLElement>('h1, h2')].find((heading) => heading.offsetParent);
