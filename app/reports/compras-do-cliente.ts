import type { Timestamp } from 'firebase/firestore';
import { centavos } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';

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

export function novasCompras(id: string): Compras {
  return { id, nome: 'Sem nome', qnt: 0, total: 0, fidelidade: 0, cupom: 0 };
}

/** Adds an order. The newest one tells his name. */
export function incluirCompra(compras: Compras, { cliente, data_insercao, valor_total, desc, cupom }: Compra): void {
  compras.qnt++;
  compras.total = (centavos(compras.total) + centavos(valor_total)) / 100;
  compras.fidelidade = (centavos(compras.fidelidade) + centavos(desc)) / 100;
  compras.cupom = (centavos(compras.cupom) + centavos(cupom)) / 100;
  if (compras.ultimoPedido && !(data_insercao && data_insercao > compras.ultimoPedido)) return;
  compras.nome = cliente?.nome || compras.nome;
  compras.ultimoPedido = data_insercao;
}

/** Nobody scrolls further. */
const MAXIMO = 50;

/** What each customer has ordered. Orders of nobody known do not count. */
export class ComprasPorCliente {
  private readonly clientes = new Map<string, Compras>();

  incluir(venda: Compra): void {
    const id = venda.cliente?.id || venda.cliente?.uid;
    if (!id) return;
    const compras = this.clientes.get(id) ?? novasCompras(id);
    incluirCompra(compras, venda);
    this.clientes.set(id, compras);
  }

  /** Who ordered most often first, or most rarely; of those with as many orders, whoever came last. */
  emOrdem(menosCompram: boolean): Compras[] {
    const sinal = menosCompram ? 1 : -1;
    const compras = [...this.clientes.values()].sort((a, b) => sinal * (a.qnt - b.qnt) || ultimo(b) - ultimo(a));
    return compras.slice(0, MAXIMO);
  }
}

function ultimo({ ultimoPedido }: Compras): number {
  return Number(ultimoPedido ?? 0);
}
