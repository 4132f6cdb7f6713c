import type { Timestamp } from 'firebase/firestore';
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

/** The members of an order that count. */
export const DAS_COMPRAS = ['cliente', 'data_insercao', 'valor_total', 'desc', 'cupom'] as const;
type Compra = Pick<Pedido, (typeof DAS_COMPRAS)[number]>;

/** The orders are given the newest first. */
export function somarCompras(id: string, nome: string | null | undefined, pedidos: readonly Compra[]): Compras {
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
