/*
 * Follows option groups and their items from the manager's screens into the products that use
 * them. A group is stored under `opcoes_produto`, an item under `itens_opcao`, and each product
 * tested here carries its own copy of the group with its items, so a change has to reach several
 * documents. The tests seed these copies, change something through the screens, and then read
 * either a customer's open page or the documents themselves. Documents are polled where the change
 * may arrive after the screen has closed.
 */
import type { ItemOpcao, OpcaoProduto, Produto } from '../../app/catalog/produto';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Browser, type Locator, type Page } from './walk';

test('an option group is made, put into a product, edited and deleted, and an open menu follows', async ({
  page,
  browser,
}) => {
  // The customer's page is opened before anything changes and is not reloaded afterwards. Whatever
  // it shows later must therefore have been pushed to an open menu.
  const cliente = await abrirProduto(browser, 'Calzone de presunto e queijo');
  await enterAsManager(page);
  await openFromMenu(page, 'Cardápio', 'Opções no Produto');

  await page.getByRole('button', { name: 'Cadastrar opção' }).click();
  const editor = page.locator('page-edit-opcoes-produto');
  await editor.getByLabel('Nome').fill('Molho à parte');
  await editor.getByLabel('Limite de escolha').fill('4');
  const minimo = editor.getByLabel('Mínimo para o cliente escolher');
  // A minimum of 3 fits the limit of 4, but not the limit of 2 that follows. The field is expected
  // to fall back to 1, not to be cut down to 2.
  await minimo.fill('3');
  await editor.getByLabel('Limite de escolha').fill('2');
  await cadastrarItem(editor, 'Pesto', '400');
  await cadastrarItem(editor, 'Tomate', '200');
  await expect(minimo).toHaveValue('1');
  await editor.getByRole('button', { name: 'Salvar' }).click();

  await page.getByRole('button', { name: 'Sim' }).click();
  const produtos = page.locator('page-adicionar-opcao-produtos');
  await produtos.getByPlaceholder('Pesquisar por nome').fill('calzone');
  await produtos.getByText('Calzone de presunto e queijo').click();
  await produtos.getByRole('button', { name: 'Avançar' }).click();
  await produtos.getByRole('button', { name: 'Salvar' }).click();
  await expect(cliente.getByText('Pesto')).toBeVisible();
  await expect(cliente.getByText('R$ 2,00')).toBeVisible();

  // The name is matched from its start, as the button may hold more text than the name. The
  // locator is used again for the deletion, when the row is looked up afresh.
  const grupo = page.locator('page-opcoes-produto').getByRole('button', { name: /^Molho à parte/ });
  await grupo.click();
  await page.getByRole('button', { name: 'Editar' }).click();
  const tomate = editor.getByRole('region', { name: 'Tomate' });
  // The region named after the item keeps the price apart from Pesto's, whose field has the same
  // label. `fill` sets the finished text with its comma, unlike the digits typed for a new item.
  await tomate.getByLabel(/^Preço no Delivery/).fill('3,50');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(cliente.getByText('R$ 3,50')).toBeVisible();

  // Typed in with the group, it stands among the items for all groups, too.
  await page.getByRole('button', { name: 'Itens', exact: true }).click();
  await page
    .locator('page-itens-opcao')
    .getByRole('button', { name: /^Pesto/ })
    .click();
  await page.getByRole('button', { name: 'Desativar' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  // Switching the item off takes it from the open menu, while its neighbour in the group must
  // stay.
  await expect(cliente.getByText('Pesto')).toHaveCount(0);
  await expect(cliente.getByText('Tomate', { exact: true })).toBeVisible();
  await page.locator('page-itens-opcao').getByRole('button', { name: 'Voltar' }).click();

  await grupo.click();
  await page.getByRole('button', { name: 'Excluir' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  // The group is still in a product, so the first confirmation is followed by a second question.
  // After that one the group has to vanish from the customer's page too.
  await expect(page.getByText('Um produto possui esta opção')).toBeVisible();
  await page.getByRole('button', { name: 'Excluir opção' }).click();
  await expect(cliente.getByText('Molho à parte')).toHaveCount(0);
});

test('an item gets its price for each size at once, and one for all other groups', async ({ page, platform }) => {
  const { documents } = platform;
  const porcao = documents.get<OpcaoProduto>('locais/centro/opcoes_produto/porcao')!;
  const calabresa = documents.get<ItemOpcao>('locais/centro/itens_opcao/calabresa')!;
  // The same item is put into a group that is not a size, at a price of its own. The extended list
  // goes into both the group and the product below, so that the two copies agree before the
  // manager begins.
  const itens = [...porcao.itens!, { ...calabresa, preco: '5,00' }];
  documents.set('locais/centro/opcoes_produto/porcao', { ...porcao, itens });
  documents.set('locais/centro/produtos/nhoque-ao-sugo', {
    ...documents.get('locais/centro/produtos/nhoque-ao-sugo'),
    opcoes: [{ ...porcao, itens }],
  });
  // This reads the documents anew on each call, which `expect.poll` needs in order to see a later
  // write. The answer keeps the order of the ids: the three pizza sizes, then the gnocchi.
  const precos = () =>
    ['pizza-broto', 'pizza-grande', 'pizza-familia', 'nhoque-ao-sugo'].map((id) => {
      const [opcao] = documents.get<Produto>(`locais/centro/produtos/${id}`)!.opcoes!;
      return opcao!.itens!.find((item) => item.id === 'calabresa')!.preco;
    });

  await enterAsManager(page);
  await openFromMenu(page, 'Cardápio', 'Itens');
  const mudar = async (novos: Record<string, string>) => {
    await page.getByRole('button', { name: /^Calabresa/ }).click();
    await page.getByRole('button', { name: 'Alterar Preço' }).click();
    const tela = page.locator('page-alterar-preco-item');
    // Only the groups named in `novos` are filled in. The others keep what the screen offered,
    // which is how the test shows that an untouched price survives.
    for (const [grupo, preco] of Object.entries(novos)) {
      await tela.getByRole('region', { name: grupo }).getByLabel('Preço', { exact: true }).fill(preco);
    }
    await tela.getByRole('button', { name: 'Atualizar' }).click();
    await expect(tela).toHaveCount(0);
  };
  await mudar({ broto: '32,00', grande: '64,00' });
  // Two sizes change in one save; 81,20 for the third size and 5,00 for the gnocchi stay. The next
  // call changes the last price alone, to 6,00.
  await expect.poll(precos).toEqual(['32,00', '64,00', '81,20', '5,00']);
  await mudar({ Porção: '6,00' });
  await expect.poll(precos).toEqual(['32,00', '64,00', '81,20', '6,00']);
});

test('whoever takes away an item that has to be chosen is told which products leave the menu', async ({
  page,
  platform: { documents },
}) => {
  const itens = ['Pesto', 'Alho', 'Sálvia'].map((nome) => ({ id: nome, nome, preco: 0, on: true }));
  const molhos = { id: 'molhos', nome: 'Dois molhos', obrigatorio: true, qnt: 2, qntMin: 2, on: true, itens };
  const nhoque = 'locais/centro/produtos/nhoque-ao-sugo';
  documents.set('locais/centro/opcoes_produto/molhos', molhos);
  // The group has three items, the product just Pesto and Alho. Once Pesto is gone the group still
  // has two to choose from, but the product has one where two are required. The warning must
  // therefore look at the product's own copy.
  documents.update(nhoque, { aceitaOpcoes: true, opcoes: [{ ...molhos, itens: itens.slice(0, 2) }] });

  await enterAsManager(page);
  await openFromMenu(page, 'Cardápio', 'Opções no Produto');
  await page.getByRole('button', { name: /^Dois molhos/ }).click();
  await page.getByRole('button', { name: 'Editar' }).click();
  const editor = page.locator('page-edit-opcoes-produto');
  await editor.getByRole('region', { name: 'Pesto' }).getByRole('button', { name: 'Excluir item' }).click();
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.locator('ion-alert')).toContainText('• Nhoque ao sugo');
  await page.getByRole('button', { name: 'Salvar mesmo assim' }).click();
  await expect(editor).toHaveCount(0);
  await page.getByRole('button', { name: 'Voltar' }).last().click();
  await openFromMenu(page, 'Produtos');
  await page.locator('page-produtos').getByPlaceholder('Pesquisar').fill('nhoque ao sugo');
  await expect(page.getByText('Fora do cardápio (faltam itens nas opções)')).toBeVisible();
});

test('an item is taken out of one product, then out of its whole group', async ({ page, platform: { documents } }) => {
  // Two items with a minimum of two: losing either leaves a product that cannot be ordered, so
  // both ways of removing Pesto lead to the warning.
  const itens = ['Pesto', 'Alho'].map((nome) => ({ id: nome, nome, preco: 0, on: true }));
  const molhos = { id: 'molhos', nome: 'Dois molhos', obrigatorio: true, qnt: 2, qntMin: 2, on: true, itens };
  documents.set('locais/centro/itens_opcao/Pesto', itens[0]!);
  documents.set('locais/centro/opcoes_produto/molhos', molhos);
  const nhoque = documents.get<Produto>('locais/centro/produtos/nhoque-ao-sugo')!;
  for (const nome of ['Nhoque', 'Ravióli']) {
    documents.set(`locais/centro/produtos/${nome}`, {
      ...nhoque,
      id: nome,
      nome,
      aceitaOpcoes: true,
      opcoes: [molhos],
    });
  }
  const comPesto = () =>
    ['produtos/Nhoque', 'produtos/Ravióli', 'opcoes_produto/molhos'].map((onde) => {
      const lido = documents.get<Produto & OpcaoProduto>(`locais/centro/${onde}`)!;
      // A product keeps the group as its first option, whereas the group's own document has the
      // items directly. The fallback lets one function read both kinds, in the order Nhoque,
      // Ravióli, group.
      return (lido.opcoes?.[0] ?? lido).itens!.some(({ id }) => id === 'Pesto');
    });

  await enterAsManager(page);
  await openFromMenu(page, 'Cardápio', 'Itens');
  const tela = page.locator('page-adicionar-item-opcoes');
  const abrir = async () => {
    await page.getByRole('button', { name: /^Pesto/ }).click();
    await page.getByRole('button', { name: 'Associar/Remover opções' }).click();
  };
  const salvarMesmoAssim = async (produto: string) => {
    await tela.getByRole('button', { name: 'Salvar' }).click();
    await expect(page.locator('ion-alert')).toContainText(`• ${produto}`);
    await page.getByRole('button', { name: 'Salvar mesmo assim' }).click();
    await expect(tela).toHaveCount(0);
  };
  await abrir();
  // The step after the groups lists the products. Unticking one there removes the item from that
  // product and leaves the group, and the other product, as they were.
  await tela.getByRole('button', { name: 'Avançar' }).click();
  await tela.getByRole('checkbox', { name: 'Nhoque' }).click();
  await salvarMesmoAssim('Nhoque');
  await expect.poll(comPesto).toEqual([false, true, true]);
  await abrir();
  // Unticking the group removes Pesto from the group and from Ravióli, which still had it. Nhoque
  // lost it in the first round, so the warning is now expected to name Ravióli.
  await tela.getByRole('checkbox', { name: 'Dois molhos' }).click();
  await salvarMesmoAssim('Ravióli');
  await expect.poll(comPesto).toEqual([false, false, false]);
});

async function abrirProduto(browser: Browser, nome: string): Promise<Page> {
  // `browser.newPage` brings a browser context of its own, so this visitor shares no session or
  // storage with the manager's page.
  const cliente = await browser.newPage();
  await cliente.goto('/centro');
  await cliente.getByPlaceholder('Pesquisar no cardápio').fill(nome);
  await cliente.getByRole('button', { name: nome }).first().click();
  return cliente;
}

async function cadastrarItem(editor: Locator, nome: string, preco: string): Promise<void> {
  const itens = editor.locator('section');
  // The count is taken before the click and points one past the last section: with none there it
  // is `nth(0)`, with one it is `nth(1)`. A locator is resolved only on use, so it finds the
  // section that the click adds.
  const item = itens.nth(await itens.count());
  await editor.getByRole('button', { name: 'Cadastrar um novo item' }).click();
  await item.getByLabel('Nome').fill(nome);
  // Typed key by key, the digits count as cents: 200 becomes the R$ 2,00 that the customer sees.
  await item.getByLabel(/^Preço no Delivery/).pressSequentially(preco);
}
