/* Replaces PayPal's script for its card form, which is in an iframe and communicates by messages. */
window.PAYPAL = {
  apps: {
    PPP({ placeholder, approvalUrl, rememberedCards, iframeHeight, onLoad, onContinue, ...more }) {
      // The caller passes element ids, and both buttons must already be in the page.
      const [toDisable, toEnable] = [more.disableContinue, more.enableContinue].map((id) => document.getElementById(id));
      if (!toDisable || !toEnable) throw new Error('The page has no button to continue');
      const frame = document.createElement('iframe');
      const { payerFirstName, payerLastName, payerEmail, payerPhone } = more;
      const paga = [`${payerFirstName} ${payerLastName}`, payerEmail, payerPhone].join(', ');
      const values = new URLSearchParams({ paga, guardada: rememberedCards });
      // Joined with "&", so approvalUrl must already have a query string.
      frame.src = `${approvalUrl}&${values}`;
      frame.title = 'PayPal';
      frame.style.cssText = `width:100%;height:${iframeHeight / 2}px;border:0;border-radius:16px`;
      frame.onload = onLoad;
      document.getElementById(placeholder).replaceChildren(frame);
      // Registered on the window, so it outlives the frame: the first message after the frame has
      // left the page removes it. Messages from other windows are ignored before their data is
      // parsed, since they may not be JSON.
      window.addEventListener('message', function hear({ source, data }) {
        if (!frame.isConnected) return window.removeEventListener('message', hear);
        if (source !== frame.contentWindow) return;
        const { action, cards, payer } = JSON.parse(data);
        if (action === 'disableContinueButton') toDisable.disabled = true;
        if (action === 'enableContinueButton') toEnable.disabled = false;
        if (action === 'taken') onContinue(cards, payer);
      });
      // Only asks the frame to go on. The result comes back later as a "taken" message, which
      // calls onContinue with the cards and the payer.
      return { doContinue: () => frame.contentWindow.postMessage('continue', '*') };
    },
  },
};
