import { SEM_VENDA, StatusPedido, type Pedido } from '../../app/orders/pedido';
import { itensPorUnidade } from '../../app/stock/limites-de-estoque';
import type { Business } from '../business/business';
import { readBody, Refusal, type Api } from '../business/frame/api';
import { vale } from '../business/orders/vale';
import {
  chaveDisponivel,
  chaveDoConsumo,
  lerConsumo,
  lerDisponiveis,
  semConsumo,
  type Consumo,
  type Estocado,
} from './estoque-guardado';

/** Orders take their products and options from the stock, and give them back when they come to nothing. */
export function consumoDosPedidos(api: Api, { documents, duties, memory }: Business): void {
  // Sent after every save of an order. Only what has changed since the last time is taken from the stock.
  api.post('/pedidos', async (c) => {
    const { localId, pedidoId } = await readBody(c, { localId: 'id', pedidoId: 'id' });
    const pedido = documents.get<Pedido>(`locais/${localId}/pedidos/${pedidoId}`);
    if (!c.get('uid')) throw new Refusal(401, 'Entre com uma conta.');
    if (!pedido) throw new Refusal(404, 'Pedido não encontrado.');
    // The message may come after the order was called off, and what nobody has ordered yet is still to be had.
    if (vale(pedido)) {
      documents.together(() => baixar(localId, pedidoId, consumir(pedido)));
    }
    return c.json({ msg: 'Estoque atualizado.' });
  });

  duties.follow<Pedido>('pedidos', ({ before, after, local, id }) => {
    // Whoever deletes an order that was finished only tidies up.
    if (!after && before?.status === StatusPedido.finalizado) return;
    if (after && !SEM_VENDA.includes(after.status)) return;
    if (lerConsumo(memory, local, id) !== semConsumo) baixar(local, id, semConsumo);
  });

  function baixar(local: string, pedido: string, agora: Consumo): void {
    const antes = lerConsumo(memory, local, pedido);
    for (const de of ['produtos', 'itens'] as const) {
      const quantidades = lerDisponiveis(memory, local, de);
      for (const [id, disponivel] of Object.entries(quantidades)) {
        disponivel.quantidade -= (agora[de][id] ?? 0) - (antes[de][id] ?? 0);
      }
      memory.set(chaveDisponivel(local, de), quantidades);
    }
    memory.set(chaveDoConsumo(local, pedido), agora);
  }
}

function consumir({ produtos }: Pedido): Consumo {
  const consumo: Consumo = { produtos: {}, itens: {} };
  const somar = (de: Estocado, id: string, quantidade: number) => {
    consumo[de][id] = (consumo[de][id] ?? 0) + quantidade;
  };
  for (const { produto, qnt, peso, opcoes } of produtos ?? []) {
    somar('produtos', produto.id, peso ?? qnt ?? 1);
    for (const { item, qnt: porUnidade } of (opcoes ?? []).flatMap(itensPorUnidade)) {
      somar('itens', item.id, porUnidade * (qnt ?? 1));
    }
  }
  return consumo;
}
