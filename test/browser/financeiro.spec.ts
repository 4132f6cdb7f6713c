/*
 * Enters an expense and a revenue through their editors and then pays them from their lists,
 * comparing what the screen shows with what is stored. The first test switches the finance module
 * on through the settings screen, while the second writes that setting, together with the card
 * fees, straight into the documents. Both lists are narrowed to a period in 2030 before anything
 * is looked up in them.
 */
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test('a rent that repeats on the 31st is entered once, and paid month by month', async ({ page, platform }) => {
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Configurações');
  await page.getByText('Gestão completa do financeiro do seu negócio.').click();
  await page.getByText('Ativar?', { exact: true }).click();
  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.locator('page-financeiro-config')).toHaveCount(0);
  await page.getByRole('button', { name: 'Voltar' }).last().click();
  await openFromMenu(page, 'Financeiro', 'Despesas');
  await page.getByRole('button', { name: 'Cadastrar despesa' }).click();

  const editor = page.locator('page-edit-despesa');
  await editor.getByLabel('Descrição').fill('Aluguel');
  // The usual ones are there for the first expense.
  await choose(editor, 'categoria', 'Aluguel');
  await editor.getByRole('button', { name: 'Cadastrar categoria' }).click();
  const categoria = page.locator('page-edit-categoria-despesa');
  await categoria.getByLabel('Descrição').fill('Imóvel');
  await choose(categoria, 'grupoDRE', 'Financeiro');
  await categoria.getByRole('button', { name: 'Salvar' }).click();
  await expect(categoria).toHaveCount(0);
  // Both values are well formed but out of range: the year is 202, and 1000 repetitions exceed the
  // limit of 48. Both errors must show together, and nothing may be stored.
  await editor.getByLabel('Data de Vencimento').fill('0202-01-31');
  await editor.getByText('Recorrente?').click();
  await editor.getByLabel('Número de repetições').fill('1000');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  for (const erro of ['Data inválida', 'Informe de 1 a 48 repetições']) {
    await expect(editor.getByText(erro)).toBeVisible();
  }
  await expectAccessible(page);
  expect(platform.documents.find('locais/centro/despesas')).toHaveLength(0);

  await editor.getByLabel('Data de Vencimento').fill('2030-01-31');
  // Two repetitions make three expenses, the first one included, hence the (2/3) and (3/3) in the
  // list.
  await editor.getByLabel('Número de repetições').fill('2');
  await editor.getByLabel('Valor').first().fill('1500,00');
  // Chosen last, and yet it holds for all.
  await choose(editor, 'formaPagamento', 'Pix');
  // The last value field belongs to the third expense, so only that one becomes 1.600,00 and the
  // other two keep 1.500,00.
  await editor.getByLabel('Valor').last().fill('1600,00');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);

  await fillPeriod(page, '2030-01-01', '2030-03-31');
  const linhas = page.locator('page-despesas tbody tr');
  // The texts are compared in order and in number, latest due date first. February 2030 has 28
  // days, so the 31st becomes 28/02, and the third expense is due on the 28th as well.
  await expect(linhas).toHaveText([
    /^Aluguel \(3\/3\).*1\.600,00.*28\/03\/2030/,
    /^Aluguel \(2\/3\).*1\.500,00.*28\/02\/2030/,
    /^Aluguel.*1\.500,00.*31\/01\/2030/,
  ]);
  await expectAccessible(page);
  // Without the exact name this would also match the buttons of (2/3) and (3/3), and the click
  // would fail on three candidates.
  await page.getByRole('button', { name: 'Pagar Aluguel', exact: true }).click();
  await page.locator('page-pagar-despesa').getByLabel('Valor').fill('1450,00');
  // A double click must pay one expense only: two buttons to pay are left afterwards. The amount
  // paid, 1.450,00, takes the place of the 1.500,00 in the last row, which is January.
  await page.getByRole('button', { name: 'Pagar', exact: true }).dblclick();
  await expect(linhas.last()).toContainText('1.450,00');
  await expect(page.getByRole('button', { name: 'Pagar Aluguel', exact: true })).toHaveCount(0);
  await expect(page.getByRole('button', { name: /^Pagar Aluguel/ })).toHaveCount(2);
  const despesas = platform.documents.find('locais/centro/despesas');
  expect(despesas.map(({ formaPagamento }) => formaPagamento)).toEqual(['pix', 'pix', 'pix']);
});

test('a revenue by card gets the fee of its brand, and the day on which the money arrives', async ({
  page,
  platform,
}) => {
  // The fee and the days until the money arrives hang on the brand within the card type, so the
  // editor has to be given both "Cartão de Crédito" and "Visa".
  const tipoCartoes = [{ tipo: 'Crédito', bandeiras: [{ nome: 'Visa', diasReceber: 30, taxa: 3.5 }] }];
  const financeiroConfig = { ativado: true, ativadoCaixa: false, ativadoRelatorio: false };
  platform.documents.update('locais/centro', { tipoCartoes, 'config.financeiroConfig': financeiroConfig });
  await enterAsManager(page);
  await openFromMenu(page, 'Financeiro', 'Receitas');
  await page.getByRole('button', { name: 'Cadastrar receita' }).click();
  const editor = page.locator('page-edit-receita');
  await editor.getByLabel('Descrição').fill('Festa');
  await choose(editor, 'formaPagamento', 'Cartão de Crédito');
  await choose(editor, 'bandeiraCartao', 'Visa');
  await editor.getByLabel('Valor').pressSequentially('250000');
  await editor.getByLabel('Data de Vencimento').fill('2030-03-10');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);

  await fillPeriod(page, '2030-03-01', '2030-03-31');
  await page.getByRole('button', { name: 'Pagar Festa' }).click();
  await page.locator('page-pagar-receita').getByLabel('Data de Pagamento').fill('2030-03-10');
  await page.getByRole('button', { name: 'Pagar', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Editar Festa' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pagar Festa' })).toHaveCount(0);
  const [receita] = platform.documents.find('locais/centro/receitas');
  // Paid on 10 March plus 30 days: 21 days reach 31 March, and the other 9 lead to 9 April, stored
  // as midnight at UTC-3. The fee of 3.5 is the one set for Visa above.
  expect(receita).toMatchObject({ status: 'PAGO', taxa: 3.5, dataCredito: new Date('2030-04-09T00:00-03:00') });
});

/**
 * Days are passed as yyyy-mm-dd, although the list prints them as dd/mm/yyyy.
 */
async function fillPeriod(page: Page, inicio: string, termino: string): Promise<void> {
  await page.getByLabel('Início').fill(inicio);
  await page.getByLabel('Término').fill(termino);
}
