/** What a link from the business's WhatsApp tells of its customer. Sign-up forms begin with it. */
export interface ContatoWhatsApp {
  nome: string;
  celular: string;
}

/**
 * A number as WhatsApp reports it, "41999998888", in the form of the phone fields. One of ten digits is from before all
 * mobile numbers began with 9.
 */
export function celularDoWhatsApp(wpp: string): string {
  const completo = wpp.length === 10 ? `${wpp.slice(0, 2)}9${wpp.slice(2)}` : wpp;
  return completo.replace(/^(..)(.{5})(.{4})$/, '($1) $2-$3');
}
