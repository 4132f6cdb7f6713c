import type { Business } from '../business/business';
import { Refusal, type Api, type ApiContext } from '../business/frame/api';
import { lerConsumo, lerDisponiveis, type Estocado } from './estoque-guardado';

/** Customers' apps ask before they sell, so this needs no account. What has no stock is not listed. */
export function quantidadeDisponivel(api: Api, { memory }: Business): void {
  const listar = (c: ApiContext, de: Estocado, id: string, ids: string) => {
    const { localId = '', pedidoId = '' } = c.req.query();
    const quantidades = lerDisponiveis(memory, localId, de);
    const pedidos = lerIds(c.req.query(id), c.req.query(ids));
    // Whoever changes an order may keep in it what it holds already.
    const noPedido = lerConsumo(memory, localId, pedidoId)[de];
    return Object.entries(quantidades)
      .filter(([chave]) => !pedidos || pedidos.includes(chave))
      .map(([chave, disponivel]) => {
        const quantidade = disponivel.quantidade + (noPedido[chave] ?? 0);
        return { [id]: chave, ...disponivel, quantidade };
      });
  };

  api.get('/produtos/quantidade-disponivel', (c) => c.json(listar(c, 'produtos', 'produtoId', 'produtosId')));
  api.get('/itens-opcao/quantidade-disponivel', (c) => c.json(listar(c, 'itens', 'itemId', 'itensId')));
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
