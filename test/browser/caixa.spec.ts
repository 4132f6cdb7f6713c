/*
 * Plays a cash drawer's life in the browser: opening, entries, closing, its history, and orders
 * finished while it is closed or its state cannot be read. The tests write documents straight to
 * the platform and then act on the page, or act first and look at what was stored. They rely on
 * the hook that switches the drawer on for locais/centro before each of them. Locators are looked
 * up anew at each use, so the one from openDrawer stays good when the drawer's page is left and
 * opened again.
 */
import { GUARDADO } from '../../app/core/guardado';
import { hashPassword } from '../../platform/auth/passwords';
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsManager, enterAsStaff, openFromMenu } from './people';
import { expect, test, type Locator, type Page } from './walk';

test.beforeEach(({ platform: { documents } }) => {
  documents.update('locais/centro', { 'config.financeiroConfig': { ativado: true, ativadoCaixa: true } });
});

test('an evening at the drawer: opened, money in and out, and closed by two people at once', async ({
  page,
  browser,
  platform,
}) => {
  await enterAsManager(page);
  const caixa = await openDrawer(page);
  await expect(caixa.getByText('Caixa fechado !')).toBeVisible();
  await expectAccessible(page);
  // He points into the 0,00 that stands there.
  const saldo = caixa.getByLabel('Saldo inicial (Dinheiro)');
  await saldo.evaluate((campo: HTMLInputElement) => campo.setSelectionRange(0, 0));
  // Keys go in one at a time, so the field has to reformat around the caret: five digits typed in
  // front of the old 0,00 must end as 100,00, with the last two as cents and nothing left of the
  // old zeros.
  await saldo.pressSequentially('10000');
  await expect(saldo).toHaveValue('100,00');
  await caixa.getByRole('button', { name: 'Abrir Caixa' }).click();
  await expect(page.getByText('Caixa aberto com sucesso!')).toBeVisible();

  const pedido = placeOrder(platform, 'Maria Souza');
  // The order is finished directly in the documents rather than through the page; the list of
  // entries below shows its receipt as not confirmed, yet its 30,00 counts in the balance.
  platform.documents.update(pedido, { forma_pagamento: 'Dinheiro', status: 'Finalizado' });
  await openDrawer(page);
  await caixa.getByRole('button', { name: 'Adicionar Entrada / Saída' }).click();
  const lancamento = page.locator('page-lancamento-caixa');
  // Saving with nothing chosen must be turned down and leave the form open for the steps that
  // follow.
  await lancamento.getByRole('button', { name: 'Salvar' }).click();
  await expect(lancamento.getByText('Selecione o que deseja lançar')).toBeVisible();
  await lancamento.getByText('Saída (Despesa)').click();
  await lancamento.getByLabel('Observação').fill('Tomates');
  await expectAccessible(page);
  await lancamento.getByLabel('Valor').fill('12,35');
  // The double click must store one expense, not two. The array match below also compares lengths,
  // so a second document would fail it.
  await lancamento.getByRole('button', { name: 'Salvar' }).dblclick();
  await expect(lancamento).toHaveCount(0);
  const despesas = platform.documents.find('locais/centro/despesas');
  expect(despesas).toMatchObject([{ descricao: 'Tomates', valor: 12.35, formaPagamento: 'Dinheiro', status: 'PAGO' }]);

  await caixa.getByText('Lançamentos', { exact: true }).click();
  await expect(caixa.getByRole('row', { name: /Tomates \(lançado por .+\) -R\$ 12,35 Dinheiro/ })).toHaveCount(1);
  await expect(
    caixa.getByRole('row', { name: /Pedido nº \d+ - Maria, recebimento não confirmado R\$ 30,00 Dinheiro/ }),
  ).toBeVisible();
  // The wait starts before the click, because a download that began earlier would be missed.
  const download = page.waitForEvent('download');
  await caixa.getByRole('button', { name: 'Imprimir Lançamentos' }).click();
  expect((await download).suggestedFilename()).toBe('Movimentações do Caixa.pdf');

  // A page made by the browser gets a context of its own, so this second session signs in
  // separately and shares no cookies or storage with the first.
  const other = await browser.newPage();
  await enterAsManager(other);
  const closings = [caixa, await openDrawer(other)];
  // Both screens are brought to the last step before either one finishes, so each still believes
  // the drawer is open.
  for (const screen of closings) {
    await screen.getByRole('button', { name: 'Finalizar caixa' }).click();
    await screen.page().getByRole('button', { name: 'Sim' }).click();
    // 100,00 at the opening plus 30,00 from the order less 12,35 for the expense gives 117,65.
    await expect(screen.getByText('R$ 117,65')).toHaveCount(2);
    await expect(screen.page().locator('ion-alert')).toHaveCount(0);
  }
  await Promise.all(closings.map((screen) => screen.getByRole('button', { name: 'Finalizar', exact: true }).click()));
  const told = async (text: string) => (await page.getByText(text).count()) + (await other.getByText(text).count());
  // Either page may win, so the messages are counted over both: one success and one refusal. The
  // block is retried until both are on screen in the same attempt.
  await expect(async () => {
    expect(await told('Caixa fechado com sucesso!')).toBe(1);
    expect(await told('O caixa já foi fechado.')).toBe(1);
  }).toPass();
});

test('a drawer that was left open is told at the next start, and the history shows every one', async ({
  page,
  platform: { documents, memory },
}) => {
  const abertura = new Date(Date.now() - 30 * 3_600_000);
  const usuario = { uid: null, nome: 'Bia', email: null };
  // The -20 is carried over from the closing before and is only displayed: the final balance is
  // expected to be 50,00, not 30,00.
  const velho = { id: 'velho', status: 'aberto', saldoInicial: 50, diferenca: -20, usuario, dataHora: abertura };
  documents.set('locais/centro/caixas_financeiro/velho', velho);
  await enterAsManager(page);
  await expect(page.getByText('Seu caixa já está aberto a 30 horas!')).toBeVisible();
  await page.getByRole('button', { name: 'Ok' }).click();
  const caixa = page.locator('page-abrir-fechar-caixa');
  await caixa.getByRole('button', { name: 'Finalizar caixa' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await caixa.getByRole('button', { name: 'Finalizar e Imprimir' }).click();
  await expect(caixa).toHaveCount(0);
  // The ticket may arrive after the page has closed. Until then the lines are undefined, the
  // expectation throws, and the block is tried again.
  await expect(() => {
    const [ticket] = memory.get<{ linhas: { texto: string; valor?: string }[] }[]>('impressora-simulada/tickets') ?? [];
    const linhas = ticket?.linhas.map(({ texto, valor = '' }) => `${texto} ${valor}`.trim());
    expect(linhas).toContain('FECHAMENTO DO CAIXA');
    expect(linhas).toContain('Saldo final R$\u00a050,00');
  }).toPass();

  await openFromMenu(page, 'Histórico do Caixa');
  await expectAccessible(page);
  await expect(
    page.getByRole('row', { name: /Bia Saldo inicial R\$ 50,00 Saldo final R\$ 50,00 Status Fechado por Ana Ribeiro/ }),
  ).toBeVisible();
  // This receipt comes after the closing, so it must show up in a row of its own, on the history
  // page that is already open.
  documents.update('locais/centro/caixas_financeiro/velho', { recebimentosDinheiro: 30 });
  await expect(page.getByRole('row', { name: /Depois do fechamento R\$ 30,00/ })).toBeVisible();
  await page.setViewportSize({ width: 1280, height: 800 });
  // A ratio of 1 asks for the whole button to be inside the window at this width, without
  // scrolling.
  await expect(page.getByRole('button', { name: 'Visualizar' })).toBeInViewport({ ratio: 1 });
  await page.getByRole('button', { name: 'Visualizar' }).click();
  await expect(caixa.getByText('FECHADO')).toBeVisible();
  await expect(caixa.getByText('Diferença do fechamento anterior')).toBeVisible();
  await expect(caixa.getByText('-R$ 20,00')).toBeVisible();
  await expect(caixa.getByRole('button', { name: 'Finalizar caixa' })).toHaveCount(0);
});

test('whoever closes the drawer from its history is asked for the password there', async ({ page, platform }) => {
  const { documents, memory } = platform;
  // The password's hash goes into memory, while the business's document holds only GUARDADO;
  // opcoesExibeSenha names the action that has to ask for it.
  memory.set('senha-adm/centro', await hashPassword('abre-te'));
  documents.update('locais/centro', { senhaAdm: GUARDADO, opcoesExibeSenha: ['abrirFecharCaixa'] });
  const caminho = 'locais/centro/caixas_financeiro/hoje';
  documents.set(caminho, { id: 'hoje', status: 'aberto', saldoInicial: 50, dataHora: new Date() });
  await enterAsManager(page);
  await openFromMenu(page, 'Histórico do Caixa');
  await page.getByRole('button', { name: 'Visualizar' }).first().click();
  const caixa = page.locator('page-abrir-fechar-caixa');
  await caixa.getByRole('button', { name: 'Finalizar caixa' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  const senha = page.locator('page-senha-adm');
  await senha.getByLabel('Senha').fill('abre-te');
  await senha.getByRole('button', { name: 'Continuar' }).click();
  await caixa.getByRole('button', { name: 'Finalizar', exact: true }).click();
  // The click returns before the new status is sure to be stored, so the document is polled.
  await expect.poll(() => documents.get(caminho)!['status']).toBe('fechado');
});

test('whoever takes money while the server does not say whether the drawer is open waits, and goes on then', async ({
  page,
  platform,
}) => {
  const pedido = placeOrder(platform, 'Maria Souza');
  platform.documents.update(pedido, { status: 'Pronto para retirar' });
  await enterAsManager(page);
  await page.locator('cartao-pedido', { hasText: 'Maria Souza' }).click();
  const finalizar = page.locator('page-detail-pedido ion-footer').getByRole('button', { name: 'Finalizar' });
  await expect(finalizar).toBeVisible();
  // Requests are cut only once the order is on screen, since the page needs them to get that far.
  await page.route('**/google.firestore.v1.Firestore/**', (route) => route.abort());
  await finalizar.click();
  await expect(page.getByText('Aguarde...').last()).toBeVisible();
  // Nothing is clicked again after the requests are let through: the waiting step has to go on by
  // itself and reach the question.
  await page.unrouteAll();
  await expect(page.getByText('Deseja abrir o caixa agora?')).toBeVisible();
});

test('a waiter hears who opens the drawer', async ({ page, platform }) => {
  const pedido = placeOrder(platform, 'Maria Souza');
  platform.documents.update(pedido, { status: 'Pronto para retirar' });
  await page.goto('/?empresa=1');
  await enterAsStaff(page, 'carla@cantina.com');
  await page.locator('cartao-pedido', { hasText: 'Maria Souza' }).click();
  await page.locator('page-detail-pedido ion-footer').getByRole('button', { name: 'Finalizar' }).click();
  // At this same step the manager above is offered to open the drawer, while the waiter is told
  // whom to ask.
  await expect(page.getByText('O caixa está fechado. Peça para a gerência ou o atendimento abrir.')).toBeVisible();
});

/**
 * Goes through the menu and returns a locator without waiting for the drawer's page to appear; the
 * caller's first action or expectation does that. Ionic can keep earlier pages in the DOM, hence
 * the last menu button, and the pattern accepts any name ending in "Caixa", hence the first match.
 */
async function openDrawer(page: Page): Promise<Locator> {
  await page.getByRole('button', { name: 'Abrir menu' }).last().click();
  await page
    .locator('caixa-no-menu')
    .getByRole('button', { name: /Caixa$/ })
    .first()
    .click();
  return page.locator('page-abrir-fechar-caixa');
}
