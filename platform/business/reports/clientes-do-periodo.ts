import type { Pedido } from '../../../app/orders/record/pedido';
import { DAS_COMPRAS, incluirCompra, novasCompras, type Compras } from '../../../app/reports/compras-do-cliente';
import type { Business } from '../business';
import { readBody } from '../frame/api';
import type { Stored } from '../frame/plain-values';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { DO_PERIODO, naJanela, vendasDoPeriodo } from './vendas-do-periodo';

const MAXIMO = 50;
type Compra = Stored<Pick<Pedido, (typeof DAS_COMPRAS)[number]>>;

/** Who ordered most often in a period, or most rarely, also in a part of each day alone. */
export function clientesDoPeriodo({ api, documents, equipe }: Business): void {
  api.post('/financeiro/relatorios/clientes', async (c) => {
    const corpo = await readBody(c, { ...DO_PERIODO, menosCompram: 'flag', de: 'text?', ate: 'text?' });
    const { localId, menosCompram, de, ate } = corpo;
    equipe.exigir(c, localId, 'Relatórios');
    const fuso = fusoDoLocal(documents, localId);
    const conta = naJanela({ de, ate }, fuso);
    const clientes = new Map<string, Compras>();
    for await (const vendas of vendasDoPeriodo(documents, corpo, DAS_COMPRAS)) {
      for (const venda of vendas) if (conta(venda)) incluir(clientes, venda);
    }
    const sinal = menosCompram ? 1 : -1;
    // Of those with as many orders, whoever came last.
    const emOrdem = [...clientes.values()].sort((a, b) => sinal * (a.qnt - b.qnt) || ultimo(b) - ultimo(a));
    return c.json(emOrdem.slice(0, MAXIMO));
  });
}

/** Orders of nobody known do not count. */
function incluir(clientes: Map<string, Compras>, venda: Compra): void {
  const id = venda.cliente?.id || venda.cliente?.uid;
  if (!id) return;
  const compras = clientes.get(id) ?? novasCompras(id);
  incluirCompra(compras, venda);
  clientes.set(id, compras);
}

function ultimo({ ultimoPedido }: Compras): number {
  return Number(ultimoPedido ?? 0);
}
