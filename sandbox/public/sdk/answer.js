/**
 * Shows a modal dialog that stands in for a payment provider's window and lets the tester pick the
 * outcome. It lives in a shadow root, so the bare element selectors of this style don't touch the
 * page, nor do the page's own rules restyle the dialog.
 */
const style = `<style>
  dialog{box-sizing:border-box;width:min(358px,92vw);padding:22px;border:0;border-radius:24px;background:#fff;color:#12152b;font:16px/1.45 Figtree,system-ui,sans-serif}
  dialog::backdrop{background:#0a0c1c80}
  mark{padding:4px 10px;border-radius:99px;background:#e6e9ff;color:#00109d;font-size:14px;font-weight:700}
  h1{margin:16px 0 4px;font-size:24px;line-height:1.2}p{margin:0 0 18px}
  small{display:block;margin:4px 0 14px;color:#5b5f7a;font-size:14px;text-align:center}
  button{width:100%;min-height:48px;border:0;border-radius:99px;background:#e6e9ff;color:#00109d;font:inherit;font-weight:700}
  p+button{background:#00109d;color:#fff}
</style>`;

/**
 * Opens a dialog to choose how a payment ends. Each of `answers` is `[label, explanation, value]` and becomes a button.
 * Returns `answer`, a promise of the chosen value, and `close`, which removes the dialog.
 */
export function askForAnswer(title, text, answers) {
  const host = document.body.appendChild(document.createElement('div'));
  const root = host.attachShadow({ mode: 'open' });
  root.innerHTML = `${style}<dialog aria-labelledby="title"><mark>sandbox</mark><h1 id="title"></h1><p></p></dialog>`;
  const dialog = root.querySelector('dialog');
  // Titles and texts are set as text, not through innerHTML, so markup characters in an order
  // number or amount are shown as they are.
  root.querySelector('h1').textContent = title;
  root.querySelector('p').textContent = text;
  const answer = new Promise((resolve) => {
    for (const [label, does, value] of answers) {
      const button = document.createElement('button');
      const explanation = document.createElement('small');
      button.textContent = label;
      explanation.textContent = does;
      button.onclick = () => {
        host.remove();
        resolve(value);
      };
      dialog.append(button, explanation);
    }
  });
  // Escape would close the dialog without an answer and leave the caller waiting forever, so one
  // of the buttons has to be used. After close() the promise likewise stays pending.
  dialog.oncancel = (event) => event.preventDefault();
  dialog.showModal();
  return { answer, close: () => host.remove() };
}
