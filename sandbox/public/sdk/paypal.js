/* Stands in for PayPal's button: a tap asks whether to pay. */
window.paypal = {
  FUNDING: { PAYPAL: 'paypal' },
  Buttons: ({ onInit, onClick, createOrder, onApprove, onCancel, onError }) => ({
    isEligible: () => true,
    async render(container) {
      const button = document.createElement('button');
      button.type = 'button';
      button.textContent = 'Pagar con PayPal';
      button.style.cssText = 'width:100%;min-height:54px;border:0;border-radius:99px;background:#ffc439;font:700 16px system-ui';
      button.onclick = async () => {
        onClick?.();
        try {
          const orderID = await createOrder();
          if (confirm('PayPal: ¿autorizas este pago?')) await onApprove({ orderID });
          else onCancel?.({ orderID });
        } catch (error) {
          onError?.(error);
        }
      };
      (typeof container === 'string' ? document.querySelector(container) : container).replaceChildren(button);
      onInit?.();
    },
  }),
};
