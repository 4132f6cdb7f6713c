import { paginas } from './menu-da-equipe';

/** Reached by the menu's buttons, not by its entries. */
const OUTRAS = ['Minha Conta', 'Configurar Impressão'];

/** Reports, orders of somebody who buys on credit, settings of another page: none is about the page that it names. */
const ALHEIOS = ['relatório - ', 'config.', 'pedidos pendentes', 'pedidos pagos'];

// A more particular title comes after those it contains: "Categorias de Insumo" after "Categorias".
const titulos = [
  ...paginas.filter(({ secao }) => !secao).map(({ titulo }) => titulo),
  ...OUTRAS,
  ...paginas.filter(({ secao }) => secao).map(({ titulo }) => titulo),
];

/** The page of the menu that a screen belongs to, by the screen's title; the one before when that says nothing. */
export function paginaDoTitulo(titulo = '', anterior?: string): string | undefined {
  const texto = titulo.trim().toLowerCase();
  if (ALHEIOS.some((alheio) => texto.includes(alheio))) return anterior;
  return titulos.findLast((pagina) => texto.includes(pagina.toLowerCase())) ?? anterior;
}
