import type { Business } from '../business/business';
import { readBody, Refusal, type Api, type ApiContext } from '../business/frame/api';

/** How many units can still be sold of a product or option item: from its own stock, or as far as its parts last. */
export interface Disponivel {
  quantidade: number;
  vinculo: 'Proprio' | 'Usa';
}

/** Where the quantities of a business are kept, by the id of the product or item. */
export function chaveDisponivel(local: string, de: 'produtos' | 'itens'): string {
  return `estoque/${local}/disponivel/${de}`;
}

/** What a stored order has taken from the stock, by the id of the product. */
function chaveDoPedido(local: string, pedido: string): string {
  return `estoque/${local}/pedido/${pedido}`;
}

/** Customers' apps ask before they sell, so this needs no account. What has no stock is not listed. */
export function quantidadeDisponivel(api: Api, { documents, memory }: Business): void {
  const listar = (c: ApiContext, de: 'produtos' | 'itens', id: string, ids: string) => {
    const { localId = '', pedidoId = '' } = c.req.query();
    const quantidades = memory.get<Record<string, Disponivel>>(chaveDisponivel(localId, de)) ?? {};
    const pedidos = lerIds(c.req.query(id), c.req.query(ids));
    // Whoever changes an order may keep in it what it holds already.
    const noPedido = memory.get<Record<string, number>>(chaveDoPedido(localId, pedidoId)) ?? {};
    return Object.entries(quantidades)
      .filter(([chave]) => !pedidos || pedidos.includes(chave))
      .map(([chave, disponivel]) => {
        const quantidade = disponivel.quantidade + (noPedido[chave] ?? 0);
        return { [id]: chave, ...disponivel, quantidade };
      });
  };

  api.get('/produtos/quantidade-disponivel', (c) => c.json(listar(c, 'produtos', 'produtoId', 'produtosId')));
  api.get('/itens-opcao/quantidade-disponivel', (c) => c.json(listar(c, 'itens', 'itemId', 'itensId')));

  // Sent after every save of an order. Only what has changed since the last time is taken from the stock.
  api.post('/pedidos', async (c) => {
    const { localId, pedidoId } = await readBody(c, { localId: 'text', pedidoId: 'text' });
    const pedido = documents.get<Pedido>(`locais/${localId}/pedidos/${pedidoId}`);
    if (!c.get('uid')) throw new Refusal(401, 'Entre com uma conta.');
    if (!pedido) throw new Refusal(404, 'Pedido não encontrado.');
    const jaBaixado = chaveDoPedido(localId, pedidoId);
    const antes = memory.get<Record<string, number>>(jaBaixado) ?? {};
    const agora: Record<string, number> = {};
    for (const { produto, qnt, peso } of pedido.produtos)
      agora[produto.id] = (agora[produto.id] ?? 0) + (peso ?? qnt ?? 1);
    const quantidades = memory.get<Record<string, Disponivel>>(chaveDisponivel(localId, 'produtos')) ?? {};
    for (const [id, disponivel] of Object.entries(quantidades)) {
      disponivel.quantidade -= (agora[id] ?? 0) - (antes[id] ?? 0);
    }
    memory.set(chaveDisponivel(localId, 'produtos'), quantidades);
    memory.set(jaBaixado, agora);
    return c.json({ msg: 'Estoque atualizado.' });
  });
}

interface Pedido {
  produtos: { produto: { id: string }; qnt?: number | null; peso?: number | null }[];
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
