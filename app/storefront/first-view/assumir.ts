/** The menu as the server has drawn it into the page, with what somebody has tapped on meanwhile. */
type Desenho = HTMLElement & { tocado?: Element };

/** By then all that the drawing shows has arrived, or is no longer so. */
const PACIENCIA_MS = 2000;
const PASSO_MS = 30;
const REPOUSO_MS = 150;

/**
 * Puts the app's menu in the place of its drawing: all at once, where the visitor is reading, and not while he moves it.
 * Then it does what he has asked for by a tap.
 */
export async function assumir(cardapio: HTMLElement): Promise<void> {
  const desenho = document.getElementById('desenho') as Desenho | null;
  if (!desenho) return;
  let movido = -Infinity;
  desenho.addEventListener('scroll', () => (movido = performance.now()), { passive: true });
  const rolagem = await cardapio.closest('ion-content')!.getScrollElement();

  const prazo = performance.now() + PACIENCIA_MS;
  const emRepouso = () => performance.now() - movido > REPOUSO_MS;
  while (!emRepouso() || (!mostraTudo(cardapio, desenho) && performance.now() < prazo)) {
    await new Promise((resolver) => setTimeout(resolver, PASSO_MS));
  }

  rolarComo(desenho, cardapio, rolagem);
  const { tocado } = desenho;
  const alvo = tocado && gemeoDe(tocado, cardapio);
  desenho.remove();
  if (alvo instanceof HTMLInputElement) continuarABusca(alvo, (tocado as HTMLInputElement).value);
  else alvo?.click();
}

/** Whoever has begun to type goes on typing. */
function continuarABusca(campo: HTMLInputElement, digitado: string): void {
  campo.focus();
  campo.value = digitado;
  campo.dispatchEvent(new Event('input'));
}

/** Whether all kinds of parts are there, what is said of the opening hours, and what the visitor sees and has tapped on. */
function mostraTudo(cardapio: HTMLElement, desenho: Desenho): boolean {
  const tipos = new Set(Array.from(desenho.querySelectorAll('conteudo-home *'), ({ localName }) => localName));
  const textoDe = (onde: HTMLElement) => onde.querySelector('funcionamento-agora')?.textContent;
  return (
    [...tipos].every((tipo) => !tipo.includes('-') || cardapio.querySelector(tipo)) &&
    textoDe(desenho) === textoDe(cardapio) &&
    [...aVista(desenho), desenho.tocado].every((parte) => !parte || gemeoDe(parte, cardapio))
  );
}

function rolarComo(desenho: HTMLElement, cardapio: HTMLElement, rolagem: HTMLElement): void {
  for (const fila of desenho.querySelectorAll('ul, .faixa')) {
    if (fila.scrollLeft) gemeoDe(fila, cardapio)?.scrollTo(fila.scrollLeft, 0);
  }
  rolagem.scrollTop = desenho.scrollTop;
  const [lido] = aVista(desenho);
  const gemeo = lido && gemeoDe(lido, cardapio);
  if (gemeo) rolagem.scrollTop += gemeo.getBoundingClientRect().top - lido.getBoundingClientRect().top;
}

/** The entries that somebody sees who has left the beginning of the menu. */
function aVista(desenho: HTMLElement): Element[] {
  if (!desenho.scrollTop) return [];
  const quadro = desenho.getBoundingClientRect();
  return Array.from(desenho.querySelectorAll('cartao-produto, cartoes-de-categorias li')).filter((entrada) => {
    const { top, bottom } = entrada.getBoundingClientRect();
    return bottom > quadro.top && top < quadro.bottom;
  });
}

/** The same part in the app's menu. */
function gemeoDe(parte: Element, cardapio: HTMLElement): HTMLElement | undefined {
  const rotulo = rotuloDe(parte);
  const doMesmoTipo = Array.from(cardapio.querySelectorAll<HTMLElement>(parte.localName));
  return doMesmoTipo.find((outra) => rotuloDe(outra) === rotulo);
}

function rotuloDe(parte: Element): string {
  const botao = parte.querySelector('button') ?? parte;
  return `${botao.textContent}${botao.getAttribute('aria-label')}`;
}
