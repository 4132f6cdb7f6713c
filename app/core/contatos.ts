/** Web addresses under which people and businesses have their pages. */
const WHATSAPP = 'https://api.whatsapp.com/send';
const INSTAGRAM = 'https://www.instagram.com';
const FACEBOOK = 'https://www.facebook.com';

/** A phone number as people type it, for the phone. With other signs in it, it could command the phone that dials it. */
export function enderecoDoTelefone(numero: string): string {
  return `tel:${digitos(numero)}`;
}

/** A chat with a Brazilian number. */
export function enderecoDoWhatsApp(numero: string): string {
  return `${WHATSAPP}?phone=55${digitos(numero)}`;
}

export function enderecoDoInstagram(perfil: string): string {
  return `${INSTAGRAM}/${encodeURI(perfil)}`;
}

export function enderecoDoFacebook(perfil: string): string {
  return `${FACEBOOK}/${encodeURI(perfil)}`;
}

function digitos(numero: string): string {
  // Older apps have stored some as numbers.
  return String(numero).replace(/\D/g, '');
}
