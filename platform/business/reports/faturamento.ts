import { DO_FATURAMENTO, Faturamento } from '../../../app/reports/faturamento';
import { StatusPedido, type Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';

/** What was sold in a period: the finished and paid orders of the shifts that began in it. */
export function faturamento({ api, documents, equipe }: Business): void {
  api.post('/financeiro/relatorios/faturamento', async (c) => {
    const { inicio, termino, localId } = await readBody(c, { inicio: 'text', termino: 'text', localId: 'id' });
    equipe.exigir(c, localId, 'Relatórios');
    const soma = new Faturamento();
    const doPeriodo = {
      where: { status: StatusPedido.finalizado, pago: true },
      orderBy: 'data_hora',
      from: momento(inicio),
      // The last moment counts.
      until: new Date(momento(termino).getTime() + 1),
      only: [...DO_FATURAMENTO],
    };
    for await (const pedidos of documents.findInSlices<Pedido>(`locais/${localId}/pedidos`, doPeriodo)) {
      soma.somar(pedidos);
    }
    return c.json(soma.resposta());
  });
}

function momento(texto: string): Date {
  const data = new Date(texto);
  if (Number.isNaN(data.getTime())) throw new Refusal(400, 'Dados incorretos: período.');
  return data;
}
