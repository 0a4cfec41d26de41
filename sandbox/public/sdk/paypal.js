/*
 * Replaces PayPal's script, which shows a button that opens a payment window. Like the real one, it reports an error when
 * its button is taken out of the page, draws none where there is no page, and leaves an earlier button in its place.
 */
window.paypal = {
  FUNDING: { PAYPAL: 'paypal' },
  Buttons: ({ onInit, onClick, createOrder, onApprove, onCancel, onError }) => ({
    isEligible: () => true,
    async render(container) {
      const { askForAnswer } = await import('./answer.js');
      if (!container.isConnected) throw new Error('There is no place for the button');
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
      container.append(button);
      onInit?.();
      const watch = new MutationObserver(() => {
        if (button.isConnected) return;
        watch.disconnect();
        onError?.(new Error('The button is gone'));
      });
      watch.observe(document.body, { childList: true, subtree: true });
    },
  }),
};
