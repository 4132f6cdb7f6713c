/*
 * Takes one sale on credit of R$ 1.234,50 and one paid expense of R$ 200,00 through the finance
 * screens. Both are written straight into the platform's documents, with the clock set back a week
 * and then forward again; after that the manager does the rest in the browser. She collects the
 * sale first, and then the cash flow, its single day and the income statement must all arrive at
 * the same result.
 */
import { diaEm, momentoDe } from '../../app/core/time/fuso';
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsManager, openFromMenu } from './people';
import { expect, test } from './walk';

const SEMANA_MS = 7 * 24 * 60 * 60_000;

test('an order on credit is collected a week later, and stands in the cash flow and the income statement', async ({
  page,
  platform,
}) => {
  const { clock, documents } = platform;
  // An order may stay unpaid for 5 days. The order below is 7 days old when the clock is back at
  // today, which is why the customer is listed as "Inadimplente".
  const prazo = { vendaPrazo: true, configPrazo: 'cobrarPorPedido', qntDiasCobrarPedido: 5 };
  const config = Object.entries({ ...prazo, financeiroConfig: { ativado: true, ativadoCaixa: true } });
  // Each entry becomes a dotted key, such as `config.vendaPrazo`, so the settings are named one by
  // one and the rest of `config` is not passed along.
  documents.update('locais/centro', Object.fromEntries(config.map(([nome, valor]) => [`config.${nome}`, valor])));
  // The shifts of the demonstration are of today.
  for (const { id } of documents.find('locais/centro/pedidos')) documents.remove(`locais/centro/pedidos/${id}`);
  const hoje = clock.now();
  // The clock has to go back before the order is placed, and forward again before the timetable
  // runs. Otherwise the order would be new and nothing would be due.
  clock.set(new Date(hoje.getTime() - SEMANA_MS));
  const pedido = placeOrder(platform, 'Maria Souza');
  // Noon of today dates both the sale and the expense, so they share one day and one month of the
  // cash flow.
  const data_hora = momentoDe(diaEm(hoje), '12:00');
  documents.update(pedido, { forma_pagamento: 'A prazo', status: 'Finalizado', valor_total: 1234.5, data_hora });
  clock.set(hoje);
  platform.timetable.runAll();
  const conta = { descricao: 'Gás', valor: 200, status: 'PAGO', dataVencimento: data_hora, dataPagamento: data_hora };
  documents.set('locais/centro/despesas/gas', { ...conta, categoria: { grupoDRE: 'operacional' } });

  await enterAsManager(page);
  await openFromMenu(page, 'Financeiro', 'Vendas a Prazo');
  const maria = page.getByRole('button', { name: /Maria.*R\$ 1\.234,50.*Inadimplente/s });
  await maria.click();
  // The wait begins before the click, since a download that started earlier than the wait would be
  // missed.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Gerar PDF' }).click();
  expect((await download).suggestedFilename()).toMatch(/^Vendas a Prazo - Maria.*\.pdf$/);
  await expectAccessible(page);
  await maria.click();
  await page.getByRole('button', { name: 'Pedidos Pendentes / Receber' }).click();
  const vendas = page.locator('page-pedidos-pendentes');
  await expect(vendas.getByRole('checkbox')).toBeChecked();
  await expectAccessible(page);
  // Two quick clicks must lead to a single question: the check below fails if its text is found
  // twice.
  await vendas.getByRole('button', { name: 'Pagar' }).dblclick();
  await expect(page.getByText('Confirma o pagamento do valor de R$ 1234,50?')).toBeVisible();
  // Cash, unless somebody says otherwise.
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Deseja abrir o caixa agora?')).toBeVisible();
  // Declining to open the till leaves the order unpaid, so "Pagar" is still there to be pressed
  // again, this time with Pix.
  await page.getByRole('button', { name: 'Não' }).last().click();
  await vendas.getByRole('button', { name: 'Pagar' }).click();
  await page.getByRole('radio', { name: 'Pix' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('O pedido será faturado em segundo plano!')).toBeVisible();
  await expect(page.getByText('Nenhum cliente para exibir')).toBeVisible();

  await page.getByRole('button', { name: 'Voltar' }).last().click();
  await openFromMenu(page, 'Fluxo de Caixa');
  const fluxo = page.locator('page-fluxo-caixa');
  // 1.234,50 from the sale less 200,00 for the gas gives 1.034,50.
  await expect(fluxo.getByRole('row', { name: /^Resultado/ })).toContainText('R$ 1.034,50');
  await expectAccessible(page);
  await fluxo.getByRole('button', { name: 'Mudar de visão' }).first().click();
  await expect(fluxo.getByRole('row', { name: /^Total/ })).toContainText('R$ 1.034,50');
  await fluxo.getByRole('button', { name: 'Ver o dia' }).click();
  const dia = page.locator('page-dia-fluxo-caixa');
  await expect(dia.getByRole('row', { name: /Gás/ })).toBeVisible();
  await expect(dia.getByText('Resultado: R$ 1.034,50')).toBeVisible();
  await expectAccessible(page);
  await dia.getByRole('button', { name: 'Fechar' }).click();

  const proximo = fluxo.getByRole('button', { name: 'Próximo mês' });
  await proximo.click();
  await expect(fluxo.getByText('Nenhum lançamento!')).toBeVisible();
  // Back and forth: the answer for this month comes when the empty one is shown again.
  const atrasada = new Promise<void>((chegou) => {
    void page.route(
      '**/financeiro/fluxo-diario',
      async (route) => {
        // The real answer is fetched at once but held until the empty month is on the screen, so
        // it is certain to arrive too late. Only the first request is caught; the following ones
        // pass untouched.
        const response = await route.fetch();
        await expect(fluxo.getByText('Nenhum lançamento!')).toBeVisible();
        await route.fulfill({ response });
        chegou();
      },
      { times: 1 },
    );
  });
  await fluxo.getByRole('button', { name: 'Mês anterior' }).click();
  await proximo.click();
  await atrasada;
  // The empty month is already showing, so without this pause the next check would pass before the
  // late answer had a chance to replace it.
  await page.waitForTimeout(300);
  await expect(fluxo.getByText('Nenhum lançamento!')).toBeVisible();

  await page.getByRole('button', { name: 'Voltar' }).last().click();
  await openFromMenu(page, 'DRE');
  await expect(page.getByRole('row', { name: /^LUCRO\/PREJUÍZO LÍQUIDO/ })).toContainText('R$ 1.034,50');
  await expectAccessible(page);
});
