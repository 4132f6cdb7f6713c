import type { Entregador } from './entregador';

/** Who can be chosen for an order. A deliverer who was deleted still has those that he took. */
export function entregadoresDoPedido(
  todos: Entregador[] | undefined,
  atual: Entregador | null | undefined,
): Entregador[] {
  const saiu = atual?.id && todos && !todos.some(({ id }) => id === atual.id);
  return saiu ? [...todos, atual] : (todos ?? []);
}
