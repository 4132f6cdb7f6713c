import { centavos } from '../core/dinheiro';
import type { Entregador } from '../orders/deliverers/entregador';
import { TipoPedido, type Pedido } from '../orders/record/pedido';

/** What one deliverer took out; null for the orders that nobody is named for. */
export interface Entregas {
  entregador: Entregador | null;
  quantidade: number;
  /** Without a fee. */
  gratis: number;
  /** Of the fees, in reais. */
  total: number;
}

/** The members of an order that a list of deliveries shows. */
export const DA_ENTREGA = ['cliente', 'data_insercao', 'valor_total', 'valor_entrega', 'desc', 'cupom'] as const;
export type PedidoEntregue = { id: string } & Pick<Pedido, (typeof DA_ENTREGA)[number]>;

/** Older orders do not say what they are: a fee tells it. */
export function foiEntregue({ tipo, valor_entrega }: Pick<Pedido, 'tipo' | 'valor_entrega'>): boolean {
  return tipo ? tipo === TipoPedido.entregar : Boolean(valor_entrega);
}

/** What each of the deliverers took out. Those of a deliverer who has been removed count nowhere. */
export class EntregasPorEntregador {
  private readonly semEntregador: Entregas = { entregador: null, quantidade: 0, gratis: 0, total: 0 };
  private readonly porId: Map<string, Entregas>;

  constructor(entregadores: Entregador[]) {
    this.porId = new Map(
      entregadores.map((entregador) => [entregador.id, { entregador, quantidade: 0, gratis: 0, total: 0 }]),
    );
  }

  incluir(venda: Pick<Pedido, 'tipo' | 'valor_entrega'> & { entregador?: { id: string } | null }): void {
    const { entregador, valor_entrega } = venda;
    const linha = entregador?.id ? this.porId.get(entregador.id) : this.semEntregador;
    if (!linha || !foiEntregue(venda)) return;
    linha.quantidade++;
    if (!valor_entrega) linha.gratis++;
    linha.total = (centavos(linha.total) + centavos(valor_entrega)) / 100;
  }

  linhas(): Entregas[] {
    return [...(this.semEntregador.quantidade ? [this.semEntregador] : []), ...this.porId.values()];
  }
}
