const ELEMENTOS = new Set(
  `a abbr b blockquote br center code dd div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img li mark ol p pre
  s section small span strike strong style sub sup table tbody td tfoot th thead tr u ul`.split(/\s+/),
);
const ATRIBUTOS = new Set(
  'align alt bgcolor border class color colspan face height href rowspan size src style title valign width'.split(' '),
);
/** Of these nothing is kept, not even the text inside. */
const SEM_TEXTO = 'script, iframe, object, embed, template, noscript, textarea, title, svg, math';
const PROTOCOLOS = ['http:', 'https:', 'mailto:', 'tel:'];

/**
 * What a business wrote in HTML, with its styles and without anything that could run or embed something. The nodes are
 * to be used as they are: written out and read again, they could turn into others.
 */
export function htmlComEstilos(html: string): DocumentFragment {
  // A document of its own loads no picture and runs nothing while it is being cleaned.
  const { body, head } = new DOMParser().parseFromString(html, 'text/html');
  body.prepend(...head.childNodes);
  body.querySelectorAll(SEM_TEXTO).forEach((elemento) => elemento.remove());
  body.querySelectorAll('*').forEach(limpar);
  const limpo = document.createDocumentFragment();
  limpo.append(...[...body.childNodes].map((no) => document.importNode(no, true)));
  return limpo;
}

function limpar(elemento: Element): void {
  if (!ELEMENTOS.has(elemento.localName)) {
    elemento.replaceWith(...elemento.childNodes);
    return;
  }
  for (const nome of elemento.getAttributeNames()) {
    const leva = nome === 'href' || nome === 'src';
    if (!ATRIBUTOS.has(nome) || (leva && !seguro(elemento.getAttribute(nome)!))) elemento.removeAttribute(nome);
  }
  if (elemento.localName === 'a') {
    elemento.setAttribute('target', '_blank');
    elemento.setAttribute('rel', 'noopener');
  }
}

function seguro(endereco: string): boolean {
  const protocolo = URL.parse(endereco, location.href)?.protocol ?? '';
  return PROTOCOLOS.includes(protocolo) || /^data:image\/(png|jpeg|gif|webp)[;,]/i.test(endereco);
}
