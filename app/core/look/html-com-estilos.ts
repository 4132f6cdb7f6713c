import criarLimpeza from 'dompurify';

const ELEMENTOS = `a abbr b blockquote br center code dd div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img li
  mark ol p pre s section small span strike strong style sub sup table tbody td tfoot th thead tr u ul`;
const ATRIBUTOS =
  'align alt bgcolor border class color colspan face height href rowspan size src style title valign width';

const limpeza = criarLimpeza(window);
limpeza.addHook('afterSanitizeAttributes', (elemento) => {
  if (elemento.localName !== 'a') return;
  elemento.setAttribute('target', '_blank');
  elemento.setAttribute('rel', 'noopener');
});

/**
 * What a business wrote in HTML, with its styles and without anything that could run or embed something. The nodes are
 * to be used as they are: written out and read again, they could turn into others. Null when it cannot be read.
 */
export function htmlComEstilos(html: string): DocumentFragment | null {
  return limpeza.sanitize(html, {
    ALLOWED_TAGS: ELEMENTOS.split(/\s+/),
    ALLOWED_ATTR: ATRIBUTOS.split(' '),
    // Of these not even the text inside is kept.
    ADD_FORBID_CONTENTS: ['object', 'textarea'],
    // Styles may come first.
    FORCE_BODY: true,
    RETURN_DOM_FRAGMENT: true,
  });
}
