import type { Business } from '../business/business';
import { Refusal, type Api, type ApiContext } from '../business/frame/api';

/** How many units can still be sold of a product or option item: from its own stock, or as far as its parts last. */
export interface Disponivel {
  quantidade: number;
  vinculo: 'Proprio' | 'Usa';
}

/** Where the quantities of a business are kept, by the id of the product or item. */
export function chaveDisponivel(local: string, de: 'produtos' | 'itens'): string {
  return `estoque/${local}/disponivel/${de}`;
}

/** Customers' apps ask before they sell, so this needs no account. What has no stock is not listed. */
export function quantidadeDisponivel(api: Api, { memory }: Business): void {
  const listar = (c: ApiContext, de: 'produtos' | 'itens', id: string, ids: string) => {
    const quantidades = memory.get<Record<string, Disponivel>>(chaveDisponivel(c.req.query('localId') ?? '', de)) ?? {};
    const pedidos = lerIds(c.req.query(id), c.req.query(ids));
    return Object.entries(quantidades)
      .filter(([chave]) => !pedidos || pedidos.includes(chave))
      .map(([chave, disponivel]) => ({ [id]: chave, ...disponivel }));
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
