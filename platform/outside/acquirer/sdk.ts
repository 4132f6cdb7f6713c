/** Stands for the script that an acquirer has the page load: it makes tokens of card data without sending them anywhere. */
export const SDK = `
window.MercadoPago = class {
  constructor(chavePublica) {
    this.chavePublica = chavePublica;
    const campo = document.getElementById('deviceId');
    if (campo) campo.value = 'aparelho-' + Math.random().toString(36).slice(2);
  }

  async getPaymentMethods({ bin }) {
    const nomes = { 3: 'amex', 4: 'visa', 5: 'master' };
    return { results: nomes[bin[0]] ? [{ id: nomes[bin[0]] }] : [] };
  }

  async createCardToken({ cardId, cardNumber, securityCode }) {
    if (!/^\\d{3,4}$/.test(securityCode ?? '')) throw { code: 'E302', message: 'Invalid security code' };
    if (!cardId && !/^\\d{14,16}$/.test(cardNumber ?? '')) throw { code: 'E301', message: 'Invalid card number' };
    return { id: crypto.randomUUID?.() ?? String(Math.random()).slice(2) };
  }

  cardForm({ callbacks }) {
    setTimeout(() => callbacks.onFormMounted());
    return { unmount() {}, getCardFormData: () => ({ issuerId: '25' }) };
  }
};
`;
