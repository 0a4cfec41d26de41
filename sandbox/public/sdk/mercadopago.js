/* Stands in for the card tokeniser. A card that ends in 0 gets no token. */
window.Mercadopago = {
  setPublishableKey() {},
  clearSession() {},
  getPaymentMethod({ bin }, answer) {
    const id = bin.startsWith('4') ? 'visa' : bin.startsWith('5') ? 'master' : bin.startsWith('3') ? 'amex' : null;
    setTimeout(() => (id ? answer(200, [{ id, name: id }]) : answer(400, { error: 'bad_request' })), 200);
  },
  getInstallments({ bin }, answer) {
    setTimeout(() => answer(200, [{ issuer: { id: bin.slice(0, 3) }, payer_costs: [] }]), 200);
  },
  createToken({ cardNumber }, answer) {
    const refused = String(cardNumber).endsWith('0');
    setTimeout(
      () => (refused ? answer(400, { error: 'bad_request' }) : answer(200, { id: crypto.randomUUID() })),
      400,
    );
  },
};
