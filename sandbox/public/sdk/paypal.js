/* Replaces PayPal's script, which shows a button that opens a payment window. */
window.paypal = {
  FUNDING: { PAYPAL: 'paypal' },
  Buttons: ({ onInit, onClick, createOrder, onApprove, onCancel, onError }) => ({
    isEligible: () => true,
    async render(container) {
      const { askForAnswer } = await import('./answer.js');
      const button = document.createElement('button');
      button.type = 'button';
      button.textContent = 'Pagar con PayPal';
      button.style.cssText =
        'width:100%;min-height:54px;border:0;border-radius:99px;background:#ffc439;color:#12152b;font:700 16px system-ui';
      let isOpen = false;
      button.onclick = async () => {
        if (isOpen) return;
        isOpen = true;
        onClick?.();
        try {
          const orderID = await createOrder();
          const { answer } = askForAnswer('PayPal', '¿Autorizas este pago?', [
            ['Pagar', 'El pago sigue y el pedido se hace.', 'paid'],
            ['Cancelar', 'Como quien cierra la ventana.', 'cancelled'],
            ['PayPal falla', 'No se paga nada.', 'failed'],
          ]);
          const result = await answer;
          if (result === 'failed') throw new Error('PayPal failed');
          if (result === 'paid') await onApprove({ orderID });
          else onCancel?.({ orderID });
        } catch (error) {
          onError?.(error);
        } finally {
          isOpen = false;
        }
      };
      (typeof container === 'string' ? document.querySelector(container) : container).replaceChildren(button);
      onInit?.();
    },
  }),
};
