/*
 * Stands in for PayPal's card form, which reports to the page by messages. A card that ends in 0 is refused; one of
 * less than 15 digits can't be continued with.
 */
window.PAYPAL = {
  apps: {
    PPP({ placeholder, approvalUrl, rememberedCards, payerEmail, onLoad, onContinue }) {
      const tell = (action, cause) => window.postMessage(JSON.stringify({ action, cause }), '*');
      const form = document.createElement('label');
      form.style.cssText = 'display:block;padding:16px;border:1px solid #d5d8e4;border-radius:16px;font:16px system-ui';
      form.textContent = `PayPal · ${payerEmail}`;
      const card = document.createElement('input');
      card.inputMode = 'numeric';
      card.placeholder = 'Número de tarjeta';
      card.value = rememberedCards || '';
      card.style.cssText = 'display:block;width:100%;min-height:44px;margin-top:10px;border:0;font:inherit';
      const digits = () => card.value.replace(/\D/g, '');
      const report = () => tell(digits().length < 15 ? 'disableContinueButton' : 'enableContinueButton');
      card.oninput = report;
      form.append(card);
      document.getElementById(placeholder).replaceChildren(form);
      setTimeout(() => {
        onLoad?.();
        report();
      }, 300);
      return {
        doContinue() {
          if (digits().length < 15 || digits().endsWith('0')) return tell('onError', '"CARD_ATTEMPT_INVALID"');
          const token = new URL(approvalUrl, location.href).searchParams.get('pedido');
          onContinue?.(digits(), 'PAYER-1', token);
        },
      };
    },
  },
};
