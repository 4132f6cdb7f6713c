/** Why a text cannot be the link of a menu; undefined when it can. */
export function problemaDoLink(link: string): string | undefined {
  if (!link) return 'Informe a URL do iFood !';
  if (!link.includes('http')) return 'Informe a URL corretamente !';
  return link.includes(' ') ? 'Não pode conter espaços na URL !' : undefined;
}
