import type { Timestamp } from 'firebase/firestore';
import { agrupar } from '../../core/agrupar';
import { centavos } from '../../core/dinheiro';
import type { Pedido } from '../../orders/pedido';

/** What one customer has ordered, in reais. */
export interface Compras {
  id: string;
  nome: string;
  qnt: number;
  total: number;
  fidelidade: number;
  cupom: number;
  ultimoPedido?: Timestamp | null;
}

/** Whoever ordered most often comes first. The orders are given the newest first; those of nobody known do not count. */
export function comprasDosClientes(pedidos: readonly Pedido[]): Compras[] {
  const porCliente = agrupar(pedidos, ({ cliente }) => cliente?.id || cliente?.uid);
  return Array.from(porCliente, ([id, doCliente]) =>
    id ? [somarCompras(id, doCliente[0]!.cliente?.nome, doCliente)] : [],
  )
    .flat()
    .sort((a, b) => b.qnt - a.qnt);
}

export function somarCompras(id: string, nome: string | null | undefined, pedidos: readonly Pedido[]): Compras {
  const somar = (campo: 'valor_total' | 'desc' | 'cupom') =>
    pedidos.reduce((soma, pedido) => soma + centavos(pedido[campo]), 0) / 100;
  return {
    id,
    nome: nome || 'Sem nome',
    qnt: pedidos.length,
    total: somar('valor_total'),
    fidelidade: somar('desc'),
    cupom: somar('cupom'),
    ultimoPedido: pedidos[0]?.data_insercao,
  };
}
