/** A formatted text as a spreadsheet shows it: without its tags, and with a space for the first one that was kept. */
export function semMarcas(html: string | null | undefined): string | undefined {
  return html?.replace(/<[^>]*(>|$)/g, '').replace('&nbsp;', ' ');
}
