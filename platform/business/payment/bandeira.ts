/** The first digits tell the brand. The more exact ones come first. */
const BANDEIRAS: [nome: string, comeco: RegExp][] = [
  ['elo', /^(401178|401179|431274|438935|451416|457393|457631|457632|504175|506[67]|509|627780|636297|636368|65[015])/],
  ['hipercard', /^(606282|3841)/],
  ['visa', /^4/],
  ['master', /^(5[1-5]|222[1-9]|22[3-9]|2[3-6]|27[01]|2720)/],
  ['amex', /^3[47]/],
  ['diners', /^3(0[0-5]|[68])/],
  ['discover', /^(6011|64[4-9]|65)/],
  ['jcb', /^35/],
  ['aura', /^50/],
];

export const ACEITAS = ['visa', 'master', 'elo', 'hipercard', 'amex'];

/** Brand of a card number, by the name that the list of accepted brands has for it. */
export function bandeiraDo(numero: string): string | undefined {
  return BANDEIRAS.find(([, comeco]) => comeco.test(numero))?.[0];
}
