/* Stands in for PayPal's card form: puts it into a frame, and speaks with it by messages. */
window.PAYPAL = {
  apps: {
    PPP({ placeholder, approvalUrl, payerEmail, rememberedCards, iframeHeight, onLoad, onContinue }) {
      const frame = document.createElement('iframe');
      const values = new URLSearchParams({ correo: payerEmail, guardada: rememberedCards });
      frame.src = `${approvalUrl}&${values}`;
      frame.title = 'PayPal';
      frame.style.cssText = `width:100%;height:${iframeHeight / 2}px;border:0;border-radius:16px`;
      frame.onload = onLoad;
      document.getElementById(placeholder).replaceChildren(frame);
      window.addEventListener('message', function hear({ source, data }) {
        if (!frame.isConnected) return window.removeEventListener('message', hear);
        if (source !== frame.contentWindow) return;
        const { action, cards, payer } = JSON.parse(data);
        if (action === 'taken') onContinue(cards, payer);
      });
      return { doContinue: () => frame.contentWindow.postMessage('continue', '*') };
    },
  },
};
