import { isDeepStrictEqual } from 'node:util';
import { SEM_VENDA, StatusPedido, type Pedido } from '../../app/orders/pedido';
import type { ConfiguracaoEstoque } from '../../app/stock/estoque.service';
import type { Business } from '../business/business';
import { readBody, Refusal, type Api } from '../business/frame/api';
import { peloCliente } from '../business/orders/pelo-cliente';
import { vale } from '../business/orders/vale';
import { consumir } from './consumo';
import {
  chaveDaConfiguracao,
  chaveDisponivel,
  chaveDoConsumo,
  lerConsumo,
  lerDisponiveis,
  semConsumo,
  type Consumo,
} from './estoque-guardado';
import { exigirEstoque } from './limite-de-venda';

/** Orders take their products and options from the stock, and give them back when they come to nothing. */
export function consumoDosPedidos(api: Api, { documents, duties, equipe, memory }: Business): void {
  // Sent after every save of an order. What it takes was taken when it was placed, if the business kept a stock then.
  api.post('/pedidos', async (c) => {
    const { localId, pedidoId } = await readBody(c, { localId: 'id', pedidoId: 'id' });
    const pedido = documents.get<Pedido>(`locais/${localId}/pedidos/${pedidoId}`);
    if (!c.get('uid')) throw new Refusal(401, 'Entre com uma conta.');
    if (!pedido) throw new Refusal(404, 'Pedido não encontrado.');
    // The message may come after the order was called off, and what nobody has ordered yet is still to be had.
    if (vale(pedido)) {
      documents.together(() => baixar(localId, pedidoId, consumir(pedido.produtos)));
    }
    return c.json({ msg: 'Estoque atualizado.' });
  });

  // Taken in the same moment, so that nobody else is promised it. What was paid for has been looked at before.
  duties.follow<Pedido>('pedidos', (change) => {
    const { after, local, id } = change;
    if (!after || !vale(after) || !memory.get<ConfiguracaoEstoque>(chaveDaConfiguracao(local))?.ativado) return;
    if (peloCliente(equipe, change)) exigirEstoque(memory, local, { ...after, id });
    const consumo = consumir(after.produtos);
    if (!isDeepStrictEqual(consumo, lerConsumo(memory, local, id))) baixar(local, id, consumo);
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
