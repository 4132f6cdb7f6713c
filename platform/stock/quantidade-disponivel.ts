import { Medida } from '../../app/catalog/produto';
import { TipoVinculo } from '../../app/stock/insumo';
import type { QuantidadeDisponivel } from '../../app/stock/limites-de-estoque';
import type { Business } from '../business/business';
import { Refusal, type Api, type ApiContext } from '../business/frame/api';
import { emMilesimos } from './milesimos';
import type { Estocado, VinculoEmEstoque } from './vinculos-guardados';

/** Customers' apps ask before they sell, so this needs no account. What has no stock is not listed. */
export function quantidadeDisponivel(api: Api, { documents, movimentos, vinculos }: Business): void {
  const listar = (c: ApiContext, de: Estocado, ids: string[] | undefined) => {
    const { localId = '', pedidoId } = c.req.query();
    // Whoever changes an order may keep in it what it holds already.
    const doPedido = pedidoId ? movimentos.doPedido(localId, pedidoId) : new Map<string, number>();
    const porPeso = de === 'produtos' ? vendidosPorPeso(localId) : new Set<string>();
    return [...Map.groupBy(vinculos.listar(localId, de, { ids }), ({ id }) => id)].map(([id, doRegistro]) => {
      const { quantidade, vinculo } = quantoRestar(doRegistro, doPedido, porPeso.has(id) ? 1000 : 1);
      return { [de === 'produtos' ? 'produtoId' : 'itemId']: id, quantidade, vinculo };
    });
  };

  api.get('/produtos/quantidade-disponivel', (c) => {
    const { produtoId, produtosId } = c.req.query();
    return c.json(listar(c, 'produtos', lerIds(produtoId, produtosId)));
  });
  api.get('/itens-opcao/quantidade-disponivel', (c) => {
    const { itemId, itensId } = c.req.query();
    return c.json(listar(c, 'itens', lerIds(itemId, itensId)));
  });

  function vendidosPorPeso(local: string): Set<string> {
    const where = { medida: Medida.kilograma };
    return new Set(documents.find(`locais/${local}/produtos`, { where, only: ['medida'] }).map(({ id }) => id));
  }
}

/**
 * What is a stock item itself lasts as long as that one, everything else as long as the scarcest that it takes. A unit
 * has that many `partes` in which it can be sold.
 */
function quantoRestar(
  vinculos: VinculoEmEstoque[],
  doPedido: ReadonlyMap<string, number>,
  partes: number,
): Pick<QuantidadeDisponivel, 'quantidade' | 'vinculo'> {
  const proprios = vinculos.filter(({ vinculo }) => vinculo === TipoVinculo.PROPRIO);
  const contados = proprios.length ? proprios : vinculos;
  const doInsumo = [...Map.groupBy(contados, ({ insumoId }) => insumoId)].map(([insumoId, iguais]) => {
    // An item may take less in one product than in another. It is there as long as one of them can be made.
    const porUnidade = Math.min(...iguais.map(({ quantidade }) => emMilesimos(quantidade)));
    const disponivel = emMilesimos(iguais[0]!.emEstoque) + (doPedido.get(insumoId) ?? 0);
    return Math.floor((Math.max(disponivel, 0) * partes) / porUnidade) / partes;
  });
  return { quantidade: Math.min(...doInsumo), vinculo: contados[0]!.vinculo };
}

/** One id, or a list of them as JSON text; undefined asks for all. */
function lerIds(id: string | undefined, ids: string | undefined): string[] | undefined {
  if (id) return [id];
  if (!ids) return undefined;
  try {
    return [JSON.parse(ids) as string | string[]].flat();
  } catch {
    throw new Refusal(400, 'Dados incorretos.');
  }
}
