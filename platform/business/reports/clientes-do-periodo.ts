/*
 * Serves the ranking of customers by their purchases in a period. Orders arrive in batches and are
 * folded into one running sum per customer, so the orders themselves need not be kept.
 */
import { ComprasPorCliente, DAS_COMPRAS } from '../../../app/reports/compras-do-cliente';
import type { Business } from '../business';
import { readBody } from '../frame/api';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { DO_PERIODO, naJanela, vendasDoPeriodo } from './vendas-do-periodo';

/** Who ordered most often in a period, or most rarely, also in a part of each day alone. */
export function clientesDoPeriodo({ api, documents, equipe }: Business): void {
  api.post('/financeiro/relatorios/clientes', async (c) => {
    const corpo = await readBody(c, { ...DO_PERIODO, menosCompram: 'flag', de: 'text?', ate: 'text?' });
    const { localId, menosCompram, de, ate } = corpo;
    equipe.exigir(c, localId, 'Relatórios');
    const conta = naJanela({ de, ate }, fusoDoLocal(documents, localId));
    const compras = new ComprasPorCliente();
    // Only the fields in `DAS_COMPRAS` are asked for. A sum that needs another field must add it
    // there.
    for await (const vendas of vendasDoPeriodo(documents, corpo, DAS_COMPRAS)) {
      for (const venda of vendas) if (conta(venda)) compras.incluir(venda);
    }
    return c.json(compras.emOrdem(menosCompram));
  });
}
