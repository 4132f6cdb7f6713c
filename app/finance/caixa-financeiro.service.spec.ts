/*
 * Runs `buscarAberto` against a test shop and follows what it emits as the business setting and
 * the drawers change.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { eventually } from '../../platform/test/eventually';
import { Shop } from '../../test/shop';
import type { CaixaFinanceiro } from './caixa-financeiro';
import { CaixaFinanceiroService } from './caixa-financeiro.service';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('follows the open drawer of a business that keeps one', async () => {
  const { documents } = shop.platform;
  const abrir = (id: string, hora: number) =>
    documents.set(`locais/cantina/caixas_financeiro/${id}`, { id, status: 'aberto', dataHora: new Date(hora) });
  const { localService } = await shop.enter({ tipo: 'Gerência', empresa: true });
  const visto: (CaixaFinanceiro | undefined)[] = [];
  new CaixaFinanceiroService(localService).buscarAberto().subscribe((caixa) => visto.push(caixa));
  // Compares the whole history of emissions, so a repeated or extra value fails too, not just a
  // wrong last one.
  const ver = (...ids: (string | undefined)[]) =>
    eventually(() =>
      assert.deepEqual(
        visto.map((caixa) => caixa?.id),
        ids,
      ),
    );

  abrir('ontem', 1);
  // A drawer is already open, but the business does not keep one yet, so undefined comes first.
  await ver(undefined);
  documents.update('locais/cantina', { config: { financeiroConfig: { ativado: true, ativadoCaixa: true } } });
  await ver(undefined, 'ontem');
  documents.update('locais/cantina/caixas_financeiro/ontem', { status: 'fechado' });
  await ver(undefined, 'ontem', undefined);
  // Opened at 2, after the 1 of 'ontem', so it becomes the last drawer and counts.
  abrir('hoje', 2);
  await ver(undefined, 'ontem', undefined, 'hoje');
});
