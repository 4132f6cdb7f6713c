import { centavos } from '../../app/core/dinheiro';
import { repartir } from '../../app/core/repartir';
import type { ProdutoPedido } from '../../app/orders/record/produto-pedido';
import type { Business } from '../business/business';
import { lerConsumo, somarConsumo } from './consumo';

/** So much of a stock item, in thousandths, and what it is worth in cents. */
export interface ValorDoInsumo {
  quantidade: number;
  valor: number;
}

/** By the id of the stock item. */
export type VendasDosInsumos = Record<string, ValorDoInsumo>;

/**
 * What orders have brought in, by the stock items that they took. Those that are in one dish share its price as they
 * share its cost, or in equal parts while nobody has said what they cost.
 */
export function vendasDosInsumos(
  { movimentos, vinculos }: Pick<Business, 'movimentos' | 'vinculos'>,
  local: string,
  linhas: ProdutoPedido[],
): VendasDosInsumos {
  const vendas: VendasDosInsumos = {};
  const precos = new Map<string, number>();
  const preco = (insumoId: string) => {
    if (!precos.has(insumoId)) precos.set(insumoId, movimentos.somas.preco(local, insumoId));
    return precos.get(insumoId)!;
  };
  for (const [linha, consumo] of Map.groupBy(lerConsumo(vinculos, local, linhas), ({ linha }) => linha)) {
    const quantidades = [...somarConsumo(consumo)];
    const custos = quantidades.map(([insumoId, quantidade]) => quantidade * preco(insumoId));
    const partes = repartir(centavos(linha.valor), custos.some(Boolean) ? custos : custos.map(() => 1));
    const daLinha = quantidades.map(([insumoId, quantidade], i) => [insumoId, { quantidade, valor: partes[i]! }]);
    somarVendas(vendas, Object.fromEntries(daLinha));
  }
  return vendas;
}

/** Adds to the first what the others bring. */
export function somarVendas(soma: VendasDosInsumos, outras: VendasDosInsumos): void {
  for (const [insumoId, { quantidade, valor }] of Object.entries(outras)) {
    const venda = (soma[insumoId] ??= { quantidade: 0, valor: 0 });
    venda.quantidade += quantidade;
    venda.valor += valor;
  }
}
