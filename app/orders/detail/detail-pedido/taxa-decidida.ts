import { trocarTaxa } from '../../../delivery/trocar-taxa';
import { StatusEntrega, type Pedido } from '../../record/pedido';
import { trocoDoCliente } from '../../record/troco';

/** What a delivery fee that the staff has decided on changes in the order; null is a free delivery. */
export function taxaDecidida(pedido: Pedido, taxa: number | null): Partial<Pedido> {
  const comTaxa = trocarTaxa(pedido, taxa ?? 0, taxa === null ? StatusEntrega.gratis : StatusEntrega.novoOk);
  const troco_do_cliente = trocoDoCliente({ ...pedido, ...comTaxa });
  return { ...comTaxa, ...(troco_do_cliente !== null && { troco_do_cliente }) };
}
