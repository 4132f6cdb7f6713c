/*
 * Works out how much of each stock item the lines of an order use up. `lerConsumo` asks once for
 * the links of all ordered products and once for those of their option items, then pairs each link
 * with the units or weight sold. `somarConsumo` multiplies the two and adds them up per stock
 * item. Cancelled lines take nothing.
 */
import { linhasGuardadas } from '../../app/orders/record/linhas-guardadas';
import { StatusProduto, type ProdutoPedido } from '../../app/orders/record/produto-pedido';
import { itensDasLinhas, itensPorUnidade } from '../../app/stock/limites-de-estoque';
import { emMilesimos } from './milesimos';
import type { VinculoEmEstoque, VinculosGuardados } from './vinculos-guardados';

/** What something that was ordered takes of one stock item. */
export interface Consumo {
  /** That of the order. */
  linha: ProdutoPedido;
  /** Of the product or option item. */
  nome: string;
  /** Or kilos. */
  unidades: number;
  porPeso: boolean;
  vinculo: VinculoEmEstoque;
}

/** What the lines of an order take from the stock. */
export function lerConsumo(vinculos: VinculosGuardados, local: string, produtos: ProdutoPedido[] = []): Consumo[] {
  const linhas = linhasGuardadas(produtos).filter(({ statusProduto }) => statusProduto !== StatusProduto.cancelado);
  const dosProdutos = porId(vinculos.listar(local, 'produtos', { ids: linhas.map(({ produto }) => produto.id) }));
  const dosItens = porId(vinculos.listar(local, 'itens', { ids: itensDasLinhas(linhas).map(({ id }) => id) }));
  return linhas.flatMap((linha) => {
    const { produto, qnt, peso } = linha;
    const doProduto = (dosProdutos.get(produto.id) ?? []).map((vinculo) => {
      // A weight goes before a count: a line with `peso` 0.35 takes 0.35 times the linked
      // quantity, whatever its `qnt`. A line with neither counts as one.
      return { linha, nome: produto.nome, unidades: peso ?? qnt ?? 1, porPeso: Boolean(peso), vinculo };
    });
    const dasOpcoes = itensPorUnidade(linha).flatMap(({ item, opcao, qnt: porUnidade }) =>
      vinculosNaLinha(dosItens.get(item.id) ?? [], produto.id, opcao.id).map((vinculo) => {
        // Options are counted per unit of the product, so 2 of an item on a line of 3 products
        // make 6.
        return { linha, nome: item.nome, unidades: porUnidade * (qnt ?? 1), porPeso: false, vinculo };
      }),
    );
    return [...doProduto, ...dasOpcoes];
  });
}

/** By stock item, in thousandths. */
export function somarConsumo(consumo: Consumo[]): Map<string, number> {
  const soma = new Map<string, number>();
  for (const { unidades, vinculo } of consumo) {
    const { insumoId, quantidade } = vinculo;
    soma.set(insumoId, (soma.get(insumoId) ?? 0) + unidades * emMilesimos(quantidade));
  }
  // Rounded only once the sum is complete: three times 0.35 of 15 thousandths is 15.75 and becomes
  // 16, while rounding each part first would give 15.
  return new Map([...soma].map(([insumoId, milesimos]) => [insumoId, Math.round(milesimos)]));
}

/** What was said for this product and group holds before what was said for all. */
function vinculosNaLinha(vinculos: VinculoEmEstoque[], produto: string, opcao: string): VinculoEmEstoque[] {
  const aqui = vinculos
    .filter(({ produtoId, opcaoId }) => (produtoId ?? produto) === produto && (opcaoId ?? opcao) === opcao)
    .toSorted((a, b) => precisao(a) - precisao(b));
  // A `Map` keeps the last entry of a key, so the ascending sort leaves the most precise link of
  // each stock item.
  return [...new Map(aqui.map((vinculo) => [vinculo.insumoId, vinculo])).values()];
}

/**
 * Both named gives 3, the product alone 2, the group alone 1 and neither 0.
 */
function precisao({ produtoId, opcaoId }: VinculoEmEstoque): number {
  return (produtoId ? 2 : 0) + (opcaoId ? 1 : 0);
}

function porId(vinculos: VinculoEmEstoque[]): Map<string, VinculoEmEstoque[]> {
  return Map.groupBy(vinculos, ({ id }) => id);
}
