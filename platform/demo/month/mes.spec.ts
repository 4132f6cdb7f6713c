/*
 * Starts a server with twenty demonstration days and checks that its books agree with each other:
 * paid sales against the daily balances, and the receipts of closed cash registers against the
 * orders behind them. Finally it checks that the clock is back in the present.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { centavos } from '../../../app/core/dinheiro';
import type { BalancoDiario } from '../../../app/finance/balanco-diario';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import type { Pedido } from '../../../app/orders/record/pedido';
import { TestPlatform } from '../../test/test-platform';

test('a demonstration shop with a past has books that agree, and goes on from today', async () => {
  const server = await TestPlatform.start({ demo: true, demoDays: 20 });
  const { clock, documents } = server.platform;
  const ler = <Type>(colecao: string, where = {}) => documents.find<Type>(`locais/centro/${colecao}`, { where });
  // Adds in whole cents, so that the sums can be compared exactly.
  const somar = (valores: (number | undefined)[]) => valores.reduce<number>((soma, valor) => soma + centavos(valor), 0);

  const vendas = ler<Pedido>('pedidos', { status: 'Finalizado' });
  assert.ok(vendas.length > 50);
  const vendido = somar(vendas.filter(({ pago }) => pago).map(({ valor_total }) => valor_total));
  const dias = ler<BalancoDiario>('balancos_diario');
  assert.equal(somar(dias.map(({ totalPedidosPagos }) => totalPedidosPagos)), vendido);
  const fechados = ler<CaixaFinanceiro>('caixas_financeiro', { status: 'fechado' });
  // The register opened for today is still open and stays out of the comparison.
  const doCaixa = new Set(fechados.map(({ id }) => id));
  const recebido = fechados.flatMap((caixa) => [
    caixa.recebimentosDinheiro,
    caixa.recebimentosPix,
    caixa.recebimentosMaquininha,
    caixa.recebimentosPrazo,
  ]);
  const noCaixa = vendas.filter(({ caixaFinanceiroId }) => doCaixa.has(caixaFinanceiroId!));
  // Bought on credit, and paid since.
  const quitadas = vendas.filter(({ fpDaDivida }) => fpDaDivida);
  // Without a settled debt the next comparison would pass without testing that case.
  assert.ok(quitadas.length);
  // A credit sale that is in both lists counts twice: once with the register of the sale, and once
  // when the debt is paid.
  assert.equal(somar(recebido), somar([...noCaixa, ...quitadas].map(({ valor_total }) => valor_total)));
  // Exactly one finished sale belongs to none of the closed registers.
  assert.equal(noCaixa.length, vendas.length - 1);

  assert.ok(Math.abs(clock.now().getTime() - Date.now()) < 1000);
  await server.stop();
});
