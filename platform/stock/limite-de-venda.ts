import { Recusa } from '../../app/core/recusa';
import { numeroLegivel } from '../../app/core/numero-legivel';
import type { Pedido } from '../../app/orders/pedido';
import type { ConfiguracaoEstoque } from '../../app/stock/estoque.service';
import { itensDasLinhas, lerLimites, limitaVendas } from '../../app/stock/limites-de-estoque';
import type { Memory } from '../business/frame/memory';
import { consumir } from './consumo';
import { chaveDaConfiguracao, lerConsumo, lerDisponiveis } from './estoque-guardado';

/** Refuses an order that takes more than is left. What it has taken already, it keeps. */
export function exigirEstoque(memory: Memory, local: string, { id, produtos }: Pedido & { id: string }): void {
  const configuracao = memory.get<ConfiguracaoEstoque>(chaveDaConfiguracao(local));
  if (!limitaVendas(configuracao)) return;
  const antes = lerConsumo(memory, local, id);
  const agora = consumir(produtos);
  const nomes = new Map(
    [...produtos.map(({ produto }) => produto), ...itensDasLinhas(produtos)].map((x) => [x.id, x.nome]),
  );
  for (const de of ['produtos', 'itens'] as const) {
    const disponiveis = Object.entries(lerDisponiveis(memory, local, de));
    const limites = lerLimites(
      configuracao,
      disponiveis.map(([produtoId, disponivel]) => ({ produtoId, ...disponivel })),
    );
    for (const [item, quantidade] of Object.entries(agora[de])) {
      const limite = Math.max(limites.get(item) ?? Infinity, 0);
      const doPedido = antes[de][item] ?? 0;
      if (quantidade - doPedido <= limite) continue;
      const maximo = numeroLegivel(limite + doPedido);
      throw new Recusa(`A quantidade máxima disponível de ${nomes.get(item)} é ${maximo}.`);
    }
  }
}
