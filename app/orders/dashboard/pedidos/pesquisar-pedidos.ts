import { normalizar } from '../../../core/lists/texto-de-busca';
import type { Pedido } from '../../pedido';
import { rotuloDoTipo } from './rotulo-do-tipo';

/** The orders whose customer, table, number or kind contains the text. Accents and capitals make no difference. */
export function pesquisarPedidos(pedidos: Pedido[], texto: string): Pedido[] {
  if (!texto) return pedidos;
  const procurado = normalizar(texto);
  return pedidos.filter((pedido) => {
    const { cliente, numero, numero_mesa, tipo } = pedido;
    return (
      normalizar(cliente?.nome ?? '').includes(procurado) ||
      [numero_mesa, numero].some((valor) => String(valor ?? '').includes(texto)) ||
      (Boolean(tipo) && normalizar(rotuloDoTipo(pedido)).includes(procurado))
    );
  });
}
