/*
 * Serves two reports on deliveries: the sums per deliverer, and the single orders behind one of
 * those rows. Both check the right to read reports before they touch any order, then walk through
 * the period batch by batch with only the fields they need.
 */
import type { Entregador } from '../../../app/orders/deliverers/entregador';
import type { Pedido } from '../../../app/orders/record/pedido';
import { DA_ENTREGA, EntregasPorEntregador, foiEntregue } from '../../../app/reports/entregas';
import type { Business } from '../business';
import { readBody } from '../frame/api';
import type { Found } from '../frame/documents';
import { DO_PERIODO, vendasDoPeriodo } from './vendas-do-periodo';

/** Nobody scrolls further. */
const MAXIMO = 1000;

/** What each deliverer took out in a period, and the orders behind it. */
export function entregas({ api, documents, equipe }: Business): void {
  api.post('/financeiro/relatorios/entregas', async (c) => {
    const periodo = await readBody(c, DO_PERIODO);
    equipe.exigir(c, periodo.localId, 'Relatórios');
    const entregadores = `locais/${periodo.localId}/entregadores`;
    const entregas = new EntregasPorEntregador(documents.find<Entregador>(entregadores, { orderBy: 'nome' }));
    for await (const vendas of vendasDoPeriodo(documents, periodo, ['tipo', 'entregador', 'valor_entrega'])) {
      for (const venda of vendas) entregas.incluir(venda);
    }
    return c.json(entregas.linhas());
  });

  /** Those of one deliverer, or of nobody; the newest first. */
  api.post('/financeiro/relatorios/entregas/pedidos', async (c) => {
    // Without `entregador` the comparison below is undefined with undefined, which picks the
    // deliveries that were assigned to nobody.
    const { entregador, ...periodo } = await readBody(c, { ...DO_PERIODO, entregador: 'text?' });
    equipe.exigir(c, periodo.localId, 'Relatórios');
    const pedidos: Found<Pick<Pedido, (typeof DA_ENTREGA)[number]>>[] = [];
    // `tipo` and `entregador` are read for the filter alone and taken out of the answer, and of
    // the customer only the name is passed on.
    for await (const vendas of vendasDoPeriodo(documents, periodo, ['tipo', 'entregador', ...DA_ENTREGA])) {
      const dele = vendas.filter((venda) => foiEntregue(venda) && venda.entregador?.id === entregador);
      pedidos.push(
        ...dele.map(({ tipo, entregador, cliente, ...pedido }) => ({ ...pedido, cliente: { nome: cliente?.nome } })),
      );
    }
    const inseridoEm = ({ data_insercao }: (typeof pedidos)[number]) => data_insercao?.getTime() ?? 0;
    // Sorting comes before the cut, so the newest remain. Orders without a date count as time 0
    // and come last.
    return c.json(pedidos.sort((a, b) => inseridoEm(b) - inseridoEm(a)).slice(0, MAXIMO));
  });
}
