/** Older editors left an empty line, or the word for "nothing", where there was no text. */
export function descricaoLimpa(html: string | null | undefined): string | null {
  const limpa = html?.replaceAll('undefined', '');
  return limpa && limpa.trim() !== '<br>' ? limpa : null;
}
