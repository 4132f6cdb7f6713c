/*
 * Edits products in the manager's pages and checks the outcome on the screen, in the stored
 * documents and in a customer's browser. Most tests start with `edit`, which signs in, finds a
 * product by its name and opens its editor; the one that creates a product goes only as far as the
 * list. Between them they cover a pizza with flavours, two editors open on one product, replacing
 * and removing a picture, and the separate price for eating in.
 */
import type { Produto } from '../../app/catalog/produto';
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test('a pizza by flavours is built on a phone, and customers order it as soon as it is saved', async ({
  page,
  browser,
}) => {
  // The customer is already searching before the product exists and never reloads, so finding it
  // later shows that saved products reach open menus.
  const customer = await browser.newPage();
  await customer.goto('/centro');
  await customer.getByPlaceholder('Pesquisar no cardápio').fill('Pizza da Ana');
  await openProducts(page);

  await page.getByRole('button', { name: 'Cadastrar produto' }).click();
  const editor = page.locator('page-edit-produto');
  await choose(editor, 'categoria', 'Pizzas');
  await editor.getByLabel('Nome', { exact: true }).fill('Pizza da Ana');
  await editor.getByLabel('Preço', { exact: true }).pressSequentially('500');
  await expectAccessible(page);

  await editor.getByText('Configuração').click();
  await editor.getByText('Possui sabores?').click();
  await editor.getByRole('button', { name: 'Salvar' }).click();
  // One message each for the smallest and the largest number of flavours, both still empty.
  await expect(editor.getByText('Campo obrigatório')).toHaveCount(2);
  await editor.getByLabel('Quantidade mínima de sabores').fill('1');
  await editor.getByLabel('Quantidade máxima de sabores').fill('2');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  // With both numbers filled in, saving is still refused, this time because no options have been
  // chosen.
  await page.locator('ion-alert', { hasText: 'Adicione alguma opção' }).getByRole('button').click();

  await editor.getByRole('button', { name: 'Escolher Opções' }).click();
  const picker = page.locator('page-escolha-opcoes');
  await expect(picker.getByRole('button', { name: 'Borda' })).toBeVisible();
  await expectAccessible(page);
  await picker.getByRole('button', { name: 'Sabores da pizza grande' }).click();
  await picker.getByText('Marcar Todos').click();
  await picker.getByRole('button', { name: 'Salvar' }).click();
  // The picker has to be gone before the check that follows, which is meant for the editor beneath
  // it.
  await expect(picker).toHaveCount(0);
  await expectAccessible(page);
  await editor.getByRole('button', { name: 'Salvar' }).click();

  await customer.getByRole('button', { name: 'Pizza da Ana' }).click();
  // Two is the largest number allowed above, and as many flavours are then picked.
  await customer.getByRole('button', { name: '2 sabores' }).click();
  await customer.getByText('Calabresa').click();
  await customer.getByText('Quatro queijos').click();
  await expect(customer.getByRole('button', { name: /^Adicionar/ })).toContainText('74,00');
});

test('two people in one product keep what each has changed', async ({ page, browser, platform }) => {
  const other = await browser.newPage();
  // Both devices have the product open before either changes it, so each one starts from the same
  // stored state.
  for (const device of [page, other]) await edit(device, 'X-Salada');
  const [editor, otherEditor] = [page, other].map((device) => device.locator('page-edit-produto'));
  await editor!.getByLabel('Nome', { exact: true }).fill('X-Salada da casa');
  await otherEditor!.getByLabel('Preço', { exact: true }).fill('1.027,90');
  await otherEditor!.getByText('Configuração').click();
  await otherEditor!.getByRole('button', { name: 'Mais Queijo' }).click();
  await otherEditor!.getByRole('button', { name: 'Salvar' }).click();

  // This editor has saved nothing yet. The other one's price arrives in it, without the thousands
  // separator that was typed, while its own unsaved name must stay.
  await expect(editor!.getByLabel('Preço', { exact: true })).toHaveValue('1027,90');
  await expect(editor!.getByText('mudou X-Salada R$ 26,00 para X-Salada R$ 1.027,90')).toBeVisible();
  await editor!.getByText('Configuração').click();
  await editor!.getByRole('button', { name: 'Mais Alface' }).click();
  // A double click stands for an impatient hand: the second click must not spoil what the first
  // one saves.
  await editor!.getByRole('button', { name: 'Salvar' }).dblclick();
  await expect(page.getByText('X-Salada da casa salvo com sucesso!')).toBeVisible();
  const { nome, preco, ingredientes } = platform.documents.get<Produto>('locais/centro/produtos/x-salada')!;
  expect([nome, preco]).toEqual(['X-Salada da casa', '1027,90']);
  // Each device raised a different ingredient by one. Both increases must be in the stored list,
  // though the second device to save had opened the product before the first one saved.
  expect(ingredientes!.map(({ qnt }) => qnt)).toEqual([1, 2, 2, 1]);
});

test('a new photo can be let go of, and the stored picture goes only after a question', async ({ page, platform }) => {
  await edit(page, 'X-Salada');
  const remove = page.getByRole('button', { name: 'Remover imagem' });
  const picture = page.getByRole('img', { name: 'Imagem escolhida' });
  const choice = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Trocar imagem' }).click();
  await (await choice).setFiles('platform/demo/pictures/frango.webp');
  await expect(picture).toHaveAttribute('src', /^data:/);
  await remove.click();
  // Removing a photo that was chosen but not saved asks nothing and brings the stored picture
  // back.
  await expect(picture).toHaveAttribute('src', /hamburguer/);

  // Now the stored picture is the one on show, so the same button leads to a question first.
  await remove.click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Imagem excluída com sucesso.')).toBeVisible();
  await expect(picture).toHaveCount(0);
  // The removal is stored without pressing "Salvar", and the rest of the product stays as it was.
  expect(platform.documents.get('locais/centro/produtos/x-salada')).toMatchObject({ nome: 'X-Salada', imagem: null });
});

test('a price that customers pay at the table is always there to be changed', async ({ page, platform }) => {
  const ownPrice = { precoDiferenteConsumo: true, precoConsumo: '52,00' };
  platform.documents.update('locais/centro/produtos/x-salada', ownPrice);
  await edit(page, 'X-Salada');
  const atTheTable = page.getByLabel('Preço (consumo)');
  await page.getByText('Permitir alterar preço para consumo?').click();
  await expect(atTheTable).toHaveCount(0);
  // The field was hidden by the click on its own switch. Changing the delivery setting brings it
  // back, with the price it had before and not an empty one.
  await page.getByText('Vender para delivery?').click();
  await expect(atTheTable).toHaveValue('52,00');
  await page.getByText('Configuração').click();
  // The second way of selling in the shop alone is set on another tab, so the test returns to the
  // first one to look at the price.
  await page.getByText('Vender somente no local?').click();
  await page.getByText('Dados', { exact: true }).click();
  await expect(atTheTable).toHaveValue('52,00');
});

test('so is one that was typed just now', async ({ page }) => {
  await edit(page, 'X-Salada');
  const ownPrice = page.getByText('Permitir alterar preço para consumo?');
  const atTheTable = page.getByLabel('Preço (consumo)');
  await ownPrice.click();
  // Typed key by key, as the field forms the amount from the digits: 5200 becomes 52,00.
  await atTheTable.pressSequentially('5200');
  // Hides the field again before anything has been saved, so the price can only come back from
  // what the editor itself has kept.
  await ownPrice.click();
  await page.getByText('Vender para delivery?').click();
  await expect(atTheTable).toHaveValue('52,00');
});

async function openProducts(page: Page): Promise<void> {
  await enterAsManager(page);
  await openFromMenu(page, 'Cardápio', 'Produtos');
}

async function edit(page: Page, nome: string): Promise<void> {
  await openProducts(page);
  await page.locator('page-produtos').getByRole('searchbox').fill(nome);
  // The name goes into the pattern as it is, so it must not contain characters with a meaning in
  // regular expressions. The hyphen of "X-Salada" has none here.
  await page.getByRole('button', { name: new RegExp(`^${nome}`) }).click();
  await page.getByRole('button', { name: 'Editar' }).click();
  // The editor counts as open once it shows the product's name. Typing before that could be
  // overwritten when the product arrives.
  await expect(page.getByLabel('Nome', { exact: true })).toHaveValue(nome);
}
