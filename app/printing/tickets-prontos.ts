const CHAVE = 'tickets-prontos';
const GUARDADOS = 50;

type Guardado = [pedido: string, impressoras: string[]];

/**
 * Remembers, also over a reload, on which printers an order is on paper that still waits for the others; a printer
 * stands there once for each copy.
 */
export function guardarProntos(pedido: string, impressoras: string[]): void {
  const outros = ler().filter(([outro]) => outro !== pedido);
  const todos: Guardado[] = impressoras.length ? [[pedido, impressoras], ...outros] : outros;
  localStorage.setItem(CHAVE, JSON.stringify(todos.slice(0, GUARDADOS)));
}

export function lerProntos(pedido: string): string[] {
  return ler().find(([guardado]) => guardado === pedido)?.[1] ?? [];
}

function ler(): Guardado[] {
  return JSON.parse(localStorage.getItem(CHAVE) ?? '[]') as Guardado[];
}
