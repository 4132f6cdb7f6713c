const NAO_NOME = /[^a-zA-ZÀ-ÖØ-öø-ÿ\s]/g;

/** A name without digits and symbols, which people have in their WhatsApp names, and with single blanks. */
export function limparNome(nome: string): string {
  return nome.replace(NAO_NOME, '').replace(/\s+/g, ' ');
}
