/*
 * Follows a loyalty programme from both sides at once: a customer keeps her page open while orders
 * are finished and a manager edits the rules in a second browser page. Orders are written straight
 * to the documents, and each expected text depends on the count reached so far, so the steps can't
 * be reordered. Her page is never reloaded, so whatever changes on it has to reach it by itself.
 */
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsCustomer, enterAsManager, openFromMenu } from './people';
import { expect, test } from './walk';

test('every tenth pizza: a customer follows his way to it, also when the manager changes it', async ({
  page,
  browser,
  platform,
}) => {
  const { accounts, documents } = platform;
  const { uid } = accounts.find('email', 'maria@cantina.com')!;
  // The count starts from zero, so that only the orders placed below make up the numbers expected
  // on the screen.
  documents.update(`locais/centro/usuarios/${uid}`, { score: 0, scoreProdutos: 0, pontos: [] });
  // Each order holds one pizza and is confirmed before it gets its last status, so even the
  // cancelled one was accepted at first.
  const pedir = (fim: string) => {
    const pedido = placeOrder(platform, 'Maria', ['Pizza grande']);
    for (const status of ['Confirmado', fim]) documents.update(pedido, { status });
  };

  await enterAsCustomer(page, 'maria@cantina.com');
  await openFromMenu(page, 'Fidelidade');
  const tela = page.locator('page-fidelidade');
  await expect(tela).toContainText('Compre 10 produtos e ganhe 1 produto para escolher');
  for (let i = 0; i < 9; i++) pedir('Finalizado');
  // Nine finished orders count and the cancelled tenth does not: 10 - 9 leaves 1 product to buy.
  pedir('Cancelado');
  await expect(tela).toContainText('Está próximo de ganhar 1 produto! Falta comprar 1 produto');
  await expectAccessible(page);
  for (let i = 0; i < 2; i++) pedir('Finalizado');
  await expect(tela).toContainText('Você acumulou 11 produtos');
  await expect(tela).toContainText('Você conseguiu! Faça seu pedido e ganhe 1 produto!');

  const gerente = await browser.newPage();
  await enterAsManager(gerente);
  await openFromMenu(gerente, 'Gestão', 'Fidelidade');
  const editor = gerente.locator('page-edit-fidelidade');
  // With 11 products collected, raising the goal from 10 to 12 takes the reward away again: 12 -
  // 11 leaves 1 pizza to buy, as her page must say after the save.
  await editor.getByLabel('Quantos produtos o cliente precisa comprar?').fill('12');
  await editor.getByText('Personalizar palavras').click();
  // The plural of the reward is left out on purpose, so the first save must be refused until
  // "doces" is filled in.
  const palavras = { textoAcumularSingular: 'pizza', textoAcumularPlural: 'pizzas', textoGanharSingular: 'doce' };
  for (const [campo, palavra] of Object.entries(palavras)) {
    await editor.locator(`[formcontrolname=${campo}] input`).fill(palavra);
  }
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor.getByText('Informe o que vai ser usado')).toBeVisible();
  await expectAccessible(gerente);
  await editor.locator('[formcontrolname=textoGanharPlural] input').fill('doces');
  await expect(editor).toContainText('Quando o cliente comprar 12 pizzas, ele ganha 1 doce na próxima compra.');
  await editor.getByRole('button', { name: 'Salvar' }).dblclick();
  await expect(gerente.getByText('Deu tudo certo.')).toBeVisible();
  await expect(tela).toContainText('Está próximo de ganhar 1 doce! Falta comprar 1 pizza');
  await gerente.getByRole('button', { name: 'Continuar' }).click();

  // What is ticked stays while orders and colleagues change the menu, and while it is searched.
  await editor.getByRole('button', { name: 'Definir produtos' }).click();
  const escolha = gerente.locator('page-escolher-produtos-fidelidade');
  await escolha.getByPlaceholder('Pesquisar por nome').fill('Café');
  await escolha.getByRole('group', { name: 'Café expresso' }).getByText('Trocar').click();
  const [agua] = documents.find('locais/centro/produtos', { where: { nome: 'Água mineral 500 ml' } });
  // The price changes while the search hides this product. Clearing the search must show the new
  // price and still keep the tick on the coffee, which the customer finds in her list at the end.
  documents.update(`locais/centro/produtos/${agua!.id}`, { preco: '7,00' });
  await escolha.getByPlaceholder('Pesquisar por nome').fill('');
  await expect(escolha.getByText('R$ 7,00')).toBeVisible();
  await expectAccessible(gerente);
  await escolha.getByRole('button', { name: 'Escolher' }).click();
  await expect(escolha).toHaveCount(0);
  await page.getByRole('button', { name: 'Ver produtos' }).click();
  await page.locator('page-produtos-fidelidade').getByText('Trocar', { exact: true }).click();
  await expect(page.locator('page-produtos-fidelidade').getByText('Café expresso')).toBeVisible();
  await expectAccessible(page);
});
