/*
 * Replaces Mercado Pago's script, which exchanges card data for a token. It refuses a card that ends in 0, and a
 * request without the card's brand and issuer.
 */
const brandOf = (number) => ({ 3: 'amex', 4: 'visa', 5: 'master' })[number[0]];
window.Mercadopago = {
  setPublishableKey() {},
  clearSession() {},
  getPaymentMethod({ bin }, answer) {
    const id = brandOf(bin);
    setTimeout(() => (id ? answer(200, [{ id, name: id }]) : answer(400, { error: 'bad_request' })), 200);
  },
  getInstallments({ bin }, answer) {
    setTimeout(() => answer(200, [{ issuer: { id: bin.slice(0, 3) }, payer_costs: [] }]), 200);
  },
  createToken({ cardNumber, paymentMethodId, issuerId }, answer) {
    const refused = cardNumber.endsWith('0') || paymentMethodId !== brandOf(cardNumber) || !issuerId;
    setTimeout(
      () => (refused ? answer(400, { error: 'bad_request' }) : answer(200, { id: crypto.randomUUID() })),
      400,
    );
  },
};
