import DOMPurify from 'dompurify';

/** The one call that markup may make: it turns a club coupon around. */
const COUPON_CALL = /^\s*toogleClubkzCoupon\(\s*(['"])([\w-]+)\1\s*\)\s*;?\s*$/;
const COUPON = 'data-turn-coupon';

const purifier = /* @__PURE__ */ createPurifier();

/** Takes out of a server's markup all that runs, submits or leads somewhere it shouldn't. */
export function cleanMarkup(markup: string): string {
  return purifier.sanitize(markup, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'dialog'],
    ADD_ATTR: ['target'],
    ALLOWED_URI_REGEXP: /^(?:https?:|tel:|mailto:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  });
}

function createPurifier() {
  const purifier = DOMPurify(window);
  purifier.addHook('beforeSanitizeAttributes', (element) => {
    const coupon = COUPON_CALL.exec(element.getAttribute?.('onclick') ?? '')?.[2];
    if (coupon) element.setAttribute(COUPON, coupon);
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
