/* Replaces the script of the electronic voucher, which opens a payment dialog. */
window.KzvaleCheckout = class {
  constructor({ monto, orden }) {
    // The dialog opens on construction, not on confirm(). The promise yields the dialog's two
    // handles as soon as it is shown, without waiting for a choice.
    this.asked = import('./answer.js').then(({ askForAnswer }) =>
      askForAnswer('kzvale electrónico', `Paga $${Number(monto).toFixed(2)} del pedido ${orden} con tu vale.`, [
        ['Pagar', 'El vale paga y el pedido se hace.', { Status: 1 }],
        ['El vale falla', 'No se paga nada.', { Status: 2 }],
        ['Cancelar', 'Como quien cierra la ventana.', undefined],
      ]),
    );
  }
  async confirm() {
    // Cancelling gives undefined, not a Status.
    return (await this.asked).answer;
  }
  async _destroy() {
    (await this.asked).close();
  }
};
