import DOMPurify from 'dompurify';

/** The only function call that markup may contain. It flips a club coupon to its other side. */
const COUPON_CALL = /^\s*toogleClubkzCoupon\(\s*(['"])([\w-]+)\1\s*\)\s*;?\s*$/;
const COUPON = 'data-turn-coupon';

const purifier = /* @__PURE__ */ createPurifier();

/** Removes scripts, style sheets, forms and unsafe links from the servers' markup. */
export function cleanMarkup(markup: string): string {
  return purifier.sanitize(withoutHandlers(markup), {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'dialog'],
    ADD_ATTR: ['target'],
    ALLOWED_URI_REGEXP: /^(?:https?:|tel:|mailto:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  });
}

/**
 * Renames the event handlers. The app's security policy forbids them, and the browser would report each one as soon as
 * it reads the markup.
 */
function withoutHandlers(markup: string): string {
  return markup.replace(/<[^>]+>/g, (tag) => tag.replace(/\son(?=\w+\s*=)/gi, ' handler-'));
}

function createPurifier() {
  const purifier = DOMPurify(window);
  purifier.addHook('beforeSanitizeAttributes', (element) => {
    const coupon = COUPON_CALL.exec(element.getAttribute?.('handler-click') ?? '')?.[2];
    if (coupon) element.setAttribute(COUPON, coupon);
    // Links with a target open outside the app. Those of a web page need none, so most have none.
    const address = /^\s*(https?:)?(\/\/.+)/i.exec(element.getAttribute?.('href') ?? '');
    if (address) {
      element.setAttribute('href', (address[1] ?? 'https:') + address[2]);
      element.setAttribute('target', '_blank');
    }
    if (element.getAttribute?.('target')) element.setAttribute('rel', 'noopener');
  });
  document.addEventListener('click', turnCoupon);
  return purifier;
}

function turnCoupon({ target }: Event): void {
  const id = (target as Element).closest?.(`[${COUPON}]`)?.getAttribute(COUPON);
  const coupon = id && document.getElementById(id);
  if (!coupon) return;
  for (const side of ['.front-side', '.back-side']) coupon.querySelector(side)?.classList.toggle('inactive');
}
