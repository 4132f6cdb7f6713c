import { centavos } from '../../../app/core/dinheiro';
import type { Entregador } from '../../../app/orders/deliverers/entregador';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { DA_ENTREGA, type Entregas } from '../../../app/reports/entregas';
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
    const linhas = new Map<string | undefined, Entregas>();
    for (const entregador of documents.find<Entregador>(`locais/${periodo.localId}/entregadores`, {
      orderBy: 'nome',
    })) {
      linhas.set(entregador.id, { entregador, quantidade: 0, gratis: 0, total: 0 });
    }
    const semEntregador: Entregas = { entregador: null, quantidade: 0, gratis: 0, total: 0 };
    linhas.set(undefined, semEntregador);
    for await (const vendas of vendasDoPeriodo(documents, periodo, ['tipo', 'entregador', 'valor_entrega'])) {
      for (const venda of vendas.filter(foiEntregue)) somar(linhas.get(venda.entregador?.id), venda);
    }
    linhas.delete(undefined);
    return c.json([...(semEntregador.quantidade ? [semEntregador] : []), ...linhas.values()]);
  });

  /** Those of one deliverer, or of nobody; the newest first. */
  api.post('/financeiro/relatorios/entregas/pedidos', async (c) => {
    const { entregador, ...periodo } = await readBody(c, { ...DO_PERIODO, entregador: 'text?' });
    equipe.exigir(c, periodo.localId, 'Relatórios');
    const pedidos: Found<Pick<Pedido, (typeof DA_ENTREGA)[number]>>[] = [];
    for await (const vendas of vendasDoPeriodo(documents, periodo, ['tipo', 'entregador', ...DA_ENTREGA])) {
      const dele = vendas.filter((venda) => foiEntregue(venda) && venda.entregador?.id === entregador);
      pedidos.push(
        ...dele.map(({ tipo, entregador, cliente, ...pedido }) => ({ ...pedido, cliente: { nome: cliente?.nome } })),
      );
    }
    const inseridoEm = ({ data_insercao }: (typeof pedidos)[number]) => data_insercao?.getTime() ?? 0;
    return c.json(pedidos.sort((a, b) => inseridoEm(b) - inseridoEm(a)).slice(0, MAXIMO));
  });
}

/** Older orders do not say what they are: a fee tells it. */
function foiEntregue({ tipo, valor_entrega }: Pick<Pedido, 'tipo' | 'valor_entrega'>): boolean {
  return tipo ? tipo === TipoPedido.entregar : Boolean(valor_entrega);
}

/** Those of a deliverer who has been removed count nowhere. */
function somar(linha: Entregas | undefined, { valor_entrega }: Pick<Pedido, 'valor_entrega'>): void {
  if (!linha) return;
  linha.quantidade++;
  if (!valor_entrega) linha.gratis++;
  linha.total = (centavos(linha.total) + centavos(valor_entrega)) / 100;
}
