import { Medida } from '../../app/catalog/produto';
import { encerrado } from '../../app/orders/movimentos';
import type { Pedido } from '../../app/orders/record/pedido';
import type { Business } from '../business/business';
import { Refusal, type Api, type ApiContext } from '../business/frame/api';
import { aoAlcance } from './ao-alcance';
import { quantoRestar } from './quanto-restar';
import type { Estocado } from './vinculos-guardados';

/** Customers' apps ask before they sell, so this needs no account. What has no stock is not listed. */
export function quantidadeDisponivel(api: Api, { documents, movimentos, vinculos }: Business): void {
  const listar = (c: ApiContext, de: Estocado, ids: string[] | undefined) => {
    const { localId = '', pedidoId } = c.req.query();
    const pedido = pedidoId ? documents.get<Pedido>(`locais/${localId}/pedidos/${pedidoId}`) : undefined;
    // Whoever changes an order may keep in it what it holds already. Once it has ended, its rating tells everybody its id, and
    // they would learn here what its customer has had.
    const aberto = pedido && !encerrado(pedido);
    const disponivel = aberto ? aoAlcance({ movimentos, vinculos }, localId, pedidoId!, pedido) : undefined;
    const porPeso = de === 'produtos' ? vendidosPorPeso(localId) : new Set<string>();
    return [...Map.groupBy(vinculos.listar(localId, de, { ids }), ({ id }) => id)].map(([id, doRegistro]) => {
      const { quantidade, vinculo } = quantoRestar(doRegistro, porPeso.has(id) ? 1000 : 1, disponivel);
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
