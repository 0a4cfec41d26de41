/** A button on a payment page. Each button stands for one outcome of the payment. */
export interface GatewayButton {
  label: string;
  /** What the button does. Shown below it. */
  does: string;
  /** URL that it opens. Without one, the button closes the page. */
  href?: string;
}

const escape = (text = '') => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * The app opens the payment page in a second browser window. A browser can't open links to the app (`appkz:`), so this
 * script passes them to the app in the first window and closes the page.
 */
const returnScript = `<script>
for (const link of document.querySelectorAll('a')) {
  link.onclick = () => {
    const opensApp = link.href.startsWith('appkz:');
    if (!window.opener?.device || (link.hasAttribute('href') && !opensApp)) return true;
    if (opensApp) window.opener.device.openLink(link.href);
    window.close();
    return false;
  };
}
document.querySelector('a[data-now]')?.click();
</script>`;

const style = `body{margin:0;background:#f3f4f9;color:#12152b;font:16px/1.45 Figtree,system-ui,sans-serif}
main{box-sizing:border-box;max-width:430px;min-height:100vh;margin:auto;padding:22px;background:#fff}
mark{padding:4px 10px;border-radius:99px;background:#e6e9ff;color:#00109d;font-size:14px;font-weight:700}
h1{margin:22px 0 4px;font-size:30px;line-height:1.2;letter-spacing:-.02em}
p{margin:0 0 22px}small{display:block;margin:6px 0 20px;color:#5b5f7a;font-size:14px;text-align:center}
a{display:block;padding:16px 22px;border-radius:99px;background:#e6e9ff;color:#00109d;font-weight:700;text-align:center;text-decoration:none;cursor:pointer}
p+a{background:#00109d;color:#fff}`;

/** The HTML of a payment page. */
export function gatewayPage(title: string, text: string, buttons: GatewayButton[]): string {
  const links = buttons.map(
    ({ label, does, href }) =>
      `<a ${href ? `href="${escape(href)}"` : 'role="button" tabindex="0"'}>${label}</a><small>${does}</small>`,
  );
  return page(title, `<mark>sandbox</mark><h1>${title}</h1><p>${text}</p>${links.join('')}`);
}

/** The HTML of a page that returns to the app by itself. */
export const backToApp = (link: string): string =>
  page('Listo', `<h1>Listo</h1><p>Vuelves a la app.</p><a data-now href="${escape(link)}">Volver a la app</a>`);

const page = (title: string, body: string) =>
  `<!doctype html><html lang="es"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>${style}</style><main>${body}</main>${returnScript}`;
