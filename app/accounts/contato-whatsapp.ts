/** What a link from the business's WhatsApp tells of its customer. Sign-up forms begin with it. */
export interface ContatoWhatsApp {
  nome: string;
  celular: string;
}

/**
 * A number as WhatsApp reports it, "41999998888", in the form of the phone fields. A mobile one of ten digits is from before
 * all of them began with 9; landlines have ten still.
 */
export function celularDoWhatsApp(wpp: string): string {
  const completo = wpp.replace(/^(..)(?=[6-9].{7}$)/, '$&9');
  return completo.replace(/^(..)(.{4,5})(.{4})$/, '($1) $2-$3');
}
