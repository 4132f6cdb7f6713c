/** Phones fill a number in with its country, and so it is copied from WhatsApp: "+55 41 98888-0100". */
export function semPais(numero: string): string {
  return numero.replace(/^\D*55(?=(\D*\d){10,11}\D*$)/, '');
}
