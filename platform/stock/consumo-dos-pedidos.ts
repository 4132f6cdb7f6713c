import { isDeepStrictEqual } from 'node:util';
import { StatusPedido, type Pedido } from '../../app/orders/record/pedido';
import { OperacaoMovimentacao, TipoMovimentacao } from '../../app/stock/movimentacao';
import type { Business } from '../business/business';
import { readBody, type Api } from '../business/frame/api';
import type { Stored } from '../business/frame/plain-values';
import { attempt } from '../business/frame/timetable';
import { exigirPedido } from '../business/orders/exigir-pedido';
import { peloCliente } from '../business/orders/pelo-cliente';
import { vale } from '../business/orders/vale';
import { lerConfiguracao } from './configuracao-guardada';
import { lerConsumo, somarConsumo } from './consumo';
import { exigirEstoque } from './limite-de-venda';

/** Orders take what they are made of from the stock, and give it back when they come to nothing. */
export function consumoDosPedidos(api: Api, business: Business): void {
  const { clock, documents, duties, equipe, insumos, memory, movimentos, vinculos } = business;

  /** The app says so after every save of an order. As a rule the save itself has booked everything. */
  api.post('/pedidos', async (c) => {
    const { localId, pedidoId } = await readBody(c, { localId: 'id', pedidoId: 'id' });
    const pedido = exigirPedido(business, c, localId, pedidoId);
    if (pedido.status !== StatusPedido.finalizado) {
      documents.together(() => acompanhar(localId, pedidoId, pedido));
    }
    return c.json({ msg: 'Estoque atualizado.' });
  });

  // Taken in the same moment, so that nobody else is promised it. What was paid for has been looked at before.
  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, local, id } = change;
    if (after && vale(after) && peloCliente(equipe, change)) exigirEstoque(business, local, { ...after, id }, before);
    // Whoever deletes an order that was finished only tidies up, and one that is paid for months later takes nothing more.
    const encerrado = before?.status === StatusPedido.finalizado;
    const ficaComoEsta = encerrado && (!after || (vale(after) && isDeepStrictEqual(before.produtos, after.produtos)));
    // No order is lost for the sake of the stock. What could not be booked is so with its next save.
    if (!ficaComoEsta) attempt(() => acompanhar(local, id, after));
  });

  /**
   * Books what the order takes now and did not take before, or takes no longer. A draft takes nothing before it is being paid:
   * its customer may never come back, and the staff does not see it.
   */
  function acompanhar(local: string, pedidoId: string, pedido: Stored<Pedido> | undefined): void {
    const colocado = pedido && vale(pedido);
    if (colocado && !lerConfiguracao(memory, local)?.ativado) return;
    const antes = movimentos.doPedido(local, pedidoId);
    const agora = colocado ? somarConsumo(lerConsumo(vinculos, local, pedido.produtos)) : new Map<string, number>();
    const momento = clock.now();
    for (const insumoId of new Set([...antes.keys(), ...agora.keys()])) {
      const diferenca = (agora.get(insumoId) ?? 0) - (antes.get(insumoId) ?? 0);
      const insumo = diferenca && insumos.buscar(local, insumoId);
      if (!insumo) continue;
      const movimento = {
        operacao: diferenca > 0 ? OperacaoMovimentacao.SAIDA : OperacaoMovimentacao.ENTRADA,
        tipo: TipoMovimentacao.PEDIDO,
        quantidade: Math.abs(diferenca) / 1000,
        data: momento,
        pedidoId,
      };
      movimentos.registrar(local, insumo, movimento, momento);
    }
  }
}
