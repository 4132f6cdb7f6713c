const NAO_LETRAS = /[^a-zA-ZÀ-ÖØ-öø-ÿ]/g;

/** Whether a text is a full name: a first name and at least one more, each of two letters or more. */
export function nomeCompleto(nome: string | null | undefined): boolean {
  const [primeiro = 0, ...outros] = (nome ?? '')
    .trim()
    .split(/\s+/)
    .map((palavra) => palavra.replace(NAO_LETRAS, '').length);
  return primeiro >= 2 && outros.some((letras) => letras >= 2);
}
