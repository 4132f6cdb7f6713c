import { numeroLegivel } from '../core/numero-legivel';
import { itensEscolhidos } from '../catalog/choices/escolher-item';
import type { ItemEscolhido, OpcaoPedido, ProdutoPedido } from '../orders/record/produto-pedido';
import type { ConfiguracaoEstoque } from './configuracao-estoque';
import type { TipoVinculo } from './insumo';

/** What can still be sold of a product or an option item: its own stock, or what can be made of the things it uses. */
export interface QuantidadeDisponivel {
  produtoId?: string;
  itemId?: string;
  /** Units, or kilos of a product sold by weight. */
  quantidade: number;
  vinculo: TipoVinculo;
}

/** How much may be sold, by id. What is missing has no limit. */
export interface LimitesDeEstoque {
  produtos: ReadonlyMap<string, number>;
  itens: ReadonlyMap<string, number>;
}

export const semLimites: LimitesDeEstoque = { produtos: new Map(), itens: new Map() };

export function limitaVendas(configuracao: ConfiguracaoEstoque | undefined): configuracao is ConfiguracaoEstoque {
  if (!configuracao?.ativado) return false;
  const { permitirVendaAcimaQuantidadeEstoque, permitirVendaAcimaQuantidadeFabricacao } = configuracao;
  return !permitirVendaAcimaQuantidadeEstoque || !permitirVendaAcimaQuantidadeFabricacao;
}

/** Whether no more may be sold than there is, and than can be made. */
export function vinculosLimitados({
  permitirVendaAcimaQuantidadeEstoque,
  permitirVendaAcimaQuantidadeFabricacao,
}: ConfiguracaoEstoque): Record<TipoVinculo, boolean> {
  return { Proprio: !permitirVendaAcimaQuantidadeEstoque, Usa: !permitirVendaAcimaQuantidadeFabricacao };
}

export function lerLimites(
  configuracao: ConfiguracaoEstoque,
  quantidades: QuantidadeDisponivel[] = [],
): Map<string, number> {
  const limita = vinculosLimitados(configuracao);
  return new Map(
    quantidades
      .filter(({ vinculo }) => limita[vinculo])
      .map(({ produtoId, itemId, quantidade }) => [produtoId ?? itemId ?? '', quantidade]),
  );
}

type ComEscolhas = Pick<ProdutoPedido, 'produto' | 'opcoes'>;

/** An item of which less is left than wanted. */
export interface ItemEmFalta {
  nome: string;
  limite: number;
}

/**
 * The first chosen item of which there is not enough for so many units of the product. `emOutras` is what other lines
 * take of it.
 */
export function itemEmFalta(
  linha: ComEscolhas,
  unidades: number,
  { itens }: LimitesDeEstoque,
  emOutras: (item: ItemEscolhido) => number = () => 0,
): ItemEmFalta | undefined {
  for (const { item, qnt } of itensPorUnidade(linha)) {
    const limite = itens.get(item.id);
    if (limite !== undefined && unidades * qnt + emOutras(item) > limite) return { nome: item.nome, limite };
  }
  return undefined;
}

/** What the lines take of an item. Their own units do not count here. */
export function demandaDoItem(linhas: ComEscolhas[], id: string): number {
  return linhas
    .flatMap(itensPorUnidade)
    .filter(({ item }) => item.id === id)
    .reduce((soma, { qnt }) => soma + qnt, 0);
}

/** Every option item that was chosen, each once. */
export function itensDasLinhas(linhas: Pick<ProdutoPedido, 'opcoes'>[]): ItemEscolhido[] {
  const itens = linhas.flatMap(({ opcoes }) => (opcoes ?? []).flatMap(itensEscolhidos));
  return [...new Map(itens.map((item) => [item.id, item])).values()];
}

export function avisoDoItem({ nome, limite }: ItemEmFalta): string {
  return `A quantidade máxima disponível para o item ${nome} é ${numeroLegivel(limite)}`;
}

/** What one unit of a line takes. The single choice of a group counts as often as the group allows items. */
export function itensPorUnidade(linha: ComEscolhas): { item: ItemEscolhido; opcao: OpcaoPedido; qnt: number }[] {
  return (linha.opcoes ?? []).flatMap((opcao) => {
    const parte = opcao.sabor ? parteDoSabor(linha) : 1;
    return itensEscolhidos(opcao).map((item) => {
      return { item, opcao, qnt: ((opcao.itens ? item.qnt : opcao.qnt) || 1) * parte };
    });
  });
}

/** Two flavours that share a pizza are half of it each. Scoops that are paid for one by one are whole ones. */
function parteDoSabor({ produto, opcoes }: ComEscolhas): number {
  const sabores = opcoes.filter(({ sabor }) => sabor).length;
  return produto.qntSabores && !produto.somarPrecoSabores ? 1 / sabores : 1;
}
