/*
 * Sells through the platform and reads the results in the manager's reports on revenue,
 * deliveries, products, customers and the state of the business. Each test that counts money first
 * clears the demonstration's orders with `semPedidos`, then has `vender` place finished orders at
 * chosen days and times, so that the sums on the screen can be worked out from the test.
 * `escolher` picks periods and other options in the reports. Some tests also delay or break off
 * requests, to see that a report never shows figures of a period other than the one chosen.
 */
import { somarDias } from '../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../app/core/time/fuso';
import type { Platform } from '../../platform/platform';
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Locator } from './walk';

/**
 * Day strings such as 2024-03-09, worked out once when the tests are loaded, so that sales and
 * expectations speak of the same day.
 */
const HOJE = diaEm(new Date());
const ONTEM = somarDias(HOJE, -1);

test('sales of a period, of a part of the day and of one customer, and as a spreadsheet', async ({
  page,
  platform,
}) => {
  semPedidos(platform);
  vender(platform, { nome: 'Maria', dia: ONTEM, hora: '20:00', valor: 30.1, forma: 'Dinheiro' });
  vender(platform, { nome: 'José', dia: ONTEM, hora: '23:30', valor: 50, forma: 'Pix' });
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Relatórios');
  await expectAccessible(page);
  // A double click here must still end in a single report, as the locators below expect exactly
  // one.
  await page.getByRole('button', { name: 'Acessar Faturamento' }).dblclick();
  const relatorio = page.locator('page-detail-relatorio');
  const total = relatorio.getByRole('region', { name: 'Faturamento' });
  await expect(relatorio.getByText('Nenhuma venda registrada')).toBeVisible();

  // In a hurry: the answer for the year comes last, and no longer counts.
  await page.route('**/relatorios/faturamento', async (route) => {
    const { inicio } = route.request().postDataJSON() as { inicio: string };
    // `inicio` begins with its date, so characters 5 to 9 are month and day: 2023-01-01 gives
    // "01-01". The request for the whole year is held for 1.5 seconds, while the one for yesterday
    // passes at once.
    if (inicio.slice(5, 10) === '01-01') await new Promise((passou) => setTimeout(passou, 1500));
    await route.continue();
  });
  await escolher(relatorio, 'Ano anterior');
  await escolher(relatorio, 'Ontem');
  // 30,10 and 50,00, the two sales of yesterday.
  await expect(total).toContainText('R$ 80,10');
  // Outlasts the 1.5 seconds, so that the late answer is in when the total is looked at again.
  // Without the wait, the check could pass before that answer had a chance to replace the figures.
  await page.waitForTimeout(1600);
  await expect(total).toContainText('2 pedidos finalizados');
  await expectAccessible(page);

  // While the connection is lost, what was sold yesterday does not stand under another day.
  await page.route('**/relatorios/faturamento', (route) => route.abort(), { times: 1 });
  // The route registered last is asked first, and `times: 1` uses it up on this request. The retry
  // further down therefore reaches the older route and goes through.
  await escolher(relatorio, 'Hoje');
  const alerta = page.locator('ion-alert');
  await expect(alerta).toContainText('Não foi possível carregar o relatório.');
  await expect(relatorio.getByText('R$ 80,10')).toHaveCount(0);
  await alerta.getByRole('button', { name: 'Tentar novamente' }).click();
  await expect(relatorio.getByText('Nenhuma venda registrada')).toBeVisible();
  await escolher(relatorio, 'Ontem');
  await expect(total).toContainText('R$ 80,10');

  // The download is awaited before the click that causes it, or it could be missed.
  const download = page.waitForEvent('download');
  await relatorio.getByRole('button', { name: 'Exportar para Excel' }).click();
  // Turns the day around for the file name: 2024-03-09 becomes 09-03-2024, and stands there twice
  // because the period is a single day.
  const [ano, mes, dia] = ONTEM.split('-');
  expect((await download).suggestedFilename()).toBe(`Pedidos Varu ${dia}-${mes}-${ano} à ${dia}-${mes}-${ano}.xlsx`);

  // Typed without the accent, and must still find José with his 50,00.
  await relatorio.getByPlaceholder('Pesquisar cliente').fill('jose');
  await expect(total).toContainText('R$ 50,00');
  await relatorio.getByPlaceholder('Pesquisar cliente').fill('');
  await relatorio.getByLabel('Horário inicial').fill('18:00');
  // From 18:00 to 21:00 the sale at 20:00 stays and the one at 23:30 drops out, which leaves
  // 30,10.
  await relatorio.getByLabel('Horário final').fill('21:00');
  await expect(total).toContainText('R$ 30,10');
  await expect(relatorio.getByRole('button', { name: /José/ })).toHaveCount(0);
  await relatorio.getByLabel('Horário final').fill('25:99');
  await expect(relatorio.getByText('Horário inválido')).toBeVisible();
  await relatorio.getByRole('button', { name: 'Limpar Filtro' }).click();
  await expect(total).toContainText('R$ 80,10');
  // One more was sold, and the same day is chosen once more.
  vender(platform, { nome: 'Maria', dia: ONTEM, hora: '21:00', valor: 20, forma: 'Dinheiro' });
  // The choice does not change, yet the report has to ask the server again: 80,10 and the new
  // 20,00 make 100,10.
  await escolher(relatorio, 'Ontem');
  await expect(total).toContainText('R$ 100,10');
  // Maria has two sales by now, so the pattern may fit more than one row and the first is taken.
  await relatorio
    .getByRole('button', { name: /Maria.* Recebimento não confirmado/ })
    .first()
    .click();
  await expect(page.locator('page-detail-pedido')).toContainText('Maria');
});

test('whoever opens the reports again from one of them is back at the orders with one step', async ({ page }) => {
  // The menu is used below without being opened first, which takes a wide window.
  await page.setViewportSize({ width: 1280, height: 800 });
  await enterAsManager(page);
  const menu = page.locator('ion-menu');
  await menu.getByText('Gestão', { exact: true }).click();
  await menu.getByText('Relatórios', { exact: true }).click();
  await page.getByRole('button', { name: 'Acessar Faturamento' }).click();
  await expect(page.locator('page-detail-relatorio')).toBeVisible();
  // Chosen from within a report, this must lead to the list of reports without leaving the open
  // report behind it.
  await menu.getByText('Relatórios', { exact: true }).click();
  await expect(page.locator('page-detail-relatorio')).toHaveCount(0);
  // Pages that were left can remain in the document, so the one on top is the last. After this
  // single step back no list of reports may be left.
  await page.locator('page-relatorios').last().getByRole('button', { name: 'Voltar' }).click();
  await expect(page.locator('page-relatorios')).toHaveCount(0);
  await expect(page.locator('page-pedidos')).toBeVisible();
});

test('deliveries of each deliverer, with the orders behind them', async ({ page, platform }) => {
  semPedidos(platform);
  const entregador = { id: 'lia', nome: 'Lia Prado' };
  platform.documents.set('locais/centro/entregadores/lia', entregador);
  // Shared by both sales, while only Maria's also gets the deliverer. José's must then show up
  // under "Sem entregador" with its own 7,50.
  const entrega = { tipo: 'Entregar', valor_entrega: 7.5 };
  vender(platform, { nome: 'Maria', dia: ONTEM, hora: '20:00', valor: 30, forma: 'Pix' }, { ...entrega, entregador });
  vender(platform, { nome: 'José', dia: ONTEM, hora: '21:00', valor: 30, forma: 'Pix' }, entrega);
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Relatórios');
  await page.getByRole('button', { name: 'Acessar Entregas' }).click();
  const relatorio = page.locator('page-detail-entregas');
  await escolher(relatorio, 'Ontem');
  await expect(relatorio.getByRole('button', { name: /Sem entregador.*R\$ 7,50/s })).toBeVisible();
  await expectAccessible(page);
  // The `s` flag lets `.*` run over line breaks between the name and the amount.
  await relatorio.getByRole('button', { name: /Lia Prado.*R\$ 7,50/s }).click();
  await expect(relatorio.getByRole('button', { name: /Maria/ })).toBeVisible();
  await expect(relatorio.getByRole('button', { name: /José/ })).toHaveCount(0);
  await expectAccessible(page);
  // The orders of one deliverer open inside the same report, so there can be several such buttons;
  // the last one leads back to the list of deliverers.
  await relatorio.getByRole('button', { name: 'Voltar' }).last().click();
  await expect(relatorio.getByRole('button', { name: /Lia Prado/ })).toBeVisible();
});

test('what sells, and who buys', async ({ page, platform }) => {
  semPedidos(platform);
  const pratos = ['Pão de alho', 'Tiramisù'];
  // The first order has both dishes and the second, two hours later, only the bread. That makes
  // two breads for 60,00 and one tiramisù for 30,00.
  vender(platform, { nome: 'Maria Souza', dia: HOJE, hora: '20:00', valor: 60, forma: 'Pix' }, {}, pratos);
  vender(platform, { nome: 'Maria Souza', dia: HOJE, hora: '22:00', valor: 30, forma: 'Pix' }, {}, pratos.slice(0, 1));
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Relatórios');
  await page.getByRole('button', { name: 'Acessar Produtos' }).click();
  const produtos = page.locator('page-filtro-produto');
  const linhas = produtos.getByRole('listitem');
  // `\s` also fits the non-breaking space that can stand between the currency sign and the amount.
  // Giving a list checks the number of rows and their order as well.
  await expect(linhas).toHaveText([/Pão de alho.*2.*R\$\s60,00/s, /Tiramisù.*1.*R\$\s30,00/s]);
  await expectAccessible(page);
  await produtos.getByLabel('Horário inicial').fill('21:00');
  await produtos.getByLabel('Horário final').fill('23:00');
  // Only the order of 22:00 lies between 21:00 and 23:00, and it has no tiramisù.
  await expect(linhas).toHaveText([/Pão de alho.*1.*R\$\s30,00/s]);
  // The last argument picks the second select of the page, counted from 0.
  await escolher(produtos, 'Por Produto', 1);
  await page.locator('ion-alert').getByRole('radio', { name: 'Tiramisù' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Ok' }).click();
  await expect(linhas).toHaveText([/Tiramisù/]);
  await produtos.getByRole('button', { name: 'Voltar' }).click();

  await page.getByRole('button', { name: 'Acessar Clientes' }).click();
  const clientes = page.locator('page-filtro-cliente');
  await escolher(clientes, 'Por Cliente');
  await page.locator('page-clientes').getByRole('button', { name: /Maria/ }).first().click();
  await escolher(clientes, 'Hoje', 1);
  // Both orders of today belong to Maria Souza. The ranking of the best customers for the current
  // month must come to the same number.
  await expect(clientes.getByText('O cliente fez 2 pedidos')).toBeVisible();
  await expectAccessible(page);
  await escolher(clientes, 'Os que mais compraram (até 50 clientes)');
  await escolher(clientes, 'Mês atual', 1);
  await expect(clientes.getByText('O cliente fez 2 pedidos')).toBeVisible();
  await escolher(clientes, 'Os que nunca compraram (sem pedidos)');
  await expect(clientes.getByText('cliente(s)')).toBeVisible();
  await expectAccessible(page);
});

test('how the business was doing', async ({ page, platform }) => {
  semPedidos(platform);
  const financeiroConfig = { ativado: true, ativadoRelatorio: true };
  // Switches the financial part on for this shop before signing in, as the test goes through its
  // menu.
  platform.documents.update('locais/centro', { 'config.financeiroConfig': financeiroConfig });
  vender(platform, { nome: 'Maria', dia: ONTEM, hora: '20:00', valor: 30.1, forma: 'Dinheiro' });
  vender(platform, { nome: 'José', dia: ONTEM, hora: '23:30', valor: 50, forma: 'Pix' });
  // Makes two expenses of yesterday from the two states: the paid one gets 20, and the pending
  // one, at index 1, gets 21.
  const [luz, aPagar] = ['PAGO', 'PENDENTE'].map((status, i) => {
    const quando = momentoDe(ONTEM, '12:00');
    return { status, valor: 20 + i, dataVencimento: quando, dataPagamento: quando, categoria: { descricao: 'Luz' } };
  });
  platform.documents.set('locais/centro/despesas/luz', luz!);
  platform.documents.set('locais/centro/despesas/gas', aPagar!);
  await enterAsManager(page);
  await openFromMenu(page, 'Financeiro', 'Meu Negócio');
  const negocio = page.locator('page-dados-negocio');
  // The period shown at first does not take in yesterday, so nothing appears although sales and
  // expenses exist.
  await expect(negocio.getByText('Não há dados para exibir no período selecionado.')).toBeVisible();

  // In a hurry: the answer for the year comes last, and no longer counts.
  await page.route('**/relatorios/dadosnegocio', async (route) => {
    const { inicio } = route.request().postDataJSON() as { inicio: string };
    if (inicio.slice(5, 10) === '01-01') await new Promise((passou) => setTimeout(passou, 1500));
    await route.continue();
  });
  // Starts the period on January 1 of yesterday's year, which makes this the request that the
  // route above holds back.
  await negocio.getByLabel('Data inicial').fill(`${ONTEM.slice(0, 4)}-01-01`);
  await page.waitForRequest('**/relatorios/dadosnegocio');
  await escolher(negocio, 'Ontem');
  await expect(negocio.getByText('R$ 80,10')).toBeVisible();
  await page.waitForTimeout(1600);
  // The date must not jump back to January when the late answer comes in.
  await expect(negocio.getByLabel('Data inicial')).toHaveValue(ONTEM);
  // The average of the two sales: 80,10 divided by 2.
  await expect(negocio.getByText('R$ 40,05')).toBeVisible();
  await expectAccessible(page);

  await negocio.locator('ion-segment-button', { hasText: 'Recebimentos' }).click();
  const formas = negocio.locator('section', { hasText: 'Recebimentos por Forma de Pagamento' });
  await formas.getByRole('button', { name: 'Ver números' }).click();
  await expect(formas.getByRole('row', { name: 'Pix' })).toContainText('R$ 50,00');
  await expectAccessible(page);
  await negocio.locator('ion-segment-button', { hasText: 'Receitas e Despesas' }).click();
  // What was sold less what was paid: 80,10 - 20,00. The pending 21,00 is left out here and stands
  // on its own as expected expense.
  await expect(negocio.getByText('R$ 60,10')).toBeVisible();
  await expect(negocio.getByText('- R$ 21,00 Despesa Prevista')).toBeVisible();
  await expectAccessible(page);
});

/**
 * Chooses an option in one of the page's selects, where `campo` counts them from 0. The options
 * open in a sheet outside the report, so they are looked for in the whole page. Waiting until the
 * sheet has gone keeps it from covering the next click.
 */
async function escolher(relatorio: Locator, opcao: string, campo = 0): Promise<void> {
  await relatorio.locator('ion-select').nth(campo).click();
  const opcoes = relatorio.page().locator('ion-action-sheet');
  await opcoes.getByText(opcao, { exact: true }).click();
  await expect(opcoes).toHaveCount(0);
}

/** The demonstration has orders of today. */
function semPedidos({ documents }: Platform): void {
  // Without this, those orders would add to the sums that the tests expect.
  for (const { id } of documents.find('locais/centro/pedidos')) documents.remove(`locais/centro/pedidos/${id}`);
}

/**
 * `dia` is a day like those of `HOJE` and `ONTEM`, `hora` a time such as 20:00, and `valor` the
 * total of the order in reais.
 */
interface Venda {
  nome: string;
  dia: string;
  hora: string;
  valor: number;
  forma: string;
}

/**
 * Places an order in the ordinary way and then rewrites it as finished and paid. `outros` comes
 * last in the update, so it can add fields or replace the ones set here.
 */
function vender(
  platform: Platform,
  { nome, dia, hora, valor, forma }: Venda,
  outros = {},
  pratos: string[] = [],
): void {
  const pedido = placeOrder(platform, nome, pratos);
  // Only `data_insercao` follows the given time, while `data_hora` is 18:00 for every sale. The
  // time filters go by the former: a sale with `hora` 23:30 is left out between 18:00 and 21:00,
  // though its `data_hora` lies within.
  platform.documents.update(pedido, {
    status: 'Finalizado',
    pago: true,
    forma_pagamento: forma,
    valor_total: valor,
    data_hora: momentoDe(dia, '18:00'),
    data_insercao: momentoDe(dia, hora),
    ...outros,
  });
}
