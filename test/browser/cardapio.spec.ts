/*
 * Plays a manager who changes the menu while a customer looks at it. The first test works on the
 * unit centro: a product is switched off and on, a category is renamed and the categories are put
 * in another order, and the customer's page, which is not reloaded, has to follow the first two.
 * The second test empties the unit norte and fills it again by an import. Both also reach into the
 * platform's documents directly, to set the stage or to change something while an editor is open.
 */
import { expectAccessible } from './accessible';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test.use({ viewport: { width: 390, height: 844 } });

test('what runs out in the evening leaves the menu with two taps, and what is renamed, moved or deleted keeps its products', async ({
  page,
  browser,
  platform: { documents },
}) => {
  // browser.newPage() opens a browser context of its own, so the customer does not share the
  // manager's login.
  const customer = await browser.newPage();
  await customer.goto('/centro');
  const lemonade = customer.getByRole('button', { name: 'Limonada suíça' });
  await expect(lemonade).toBeVisible();

  await enterAsManager(page);
  await openFromMenu(page, 'Cardápio', 'Produtos');
  const products = page.locator('page-produtos');
  // Typed without accent or capital, the search still has to find "Limonada suíça".
  await products.getByPlaceholder('Pesquisar por nome').fill('limonada suica');
  // Only the start of the name is matched, because the row's text goes on and changes, for example
  // to "Desativado (temporário)".
  const row = products.getByRole('button', { name: /^Limonada suíça/ });
  await row.click();
  await page.getByRole('button', { name: 'Esgotado até fechar o caixa' }).click();
  await expect(lemonade).toHaveCount(0);
  await expect(row).toContainText('Desativado (temporário)');
  await expectAccessible(page);
  await row.click();
  await page.getByRole('button', { name: 'Ativar' }).click();
  await expect(lemonade).toBeVisible();

  await products.getByRole('button', { name: 'Voltar' }).click();
  await openFromMenu(page, 'Categorias');
  const categories = page.locator('page-categorias');
  await openOptions(page, 'Bebidas', 'Excluir');
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Não é possível excluir uma categoria com produto(s).')).toBeVisible();

  await openOptions(page, 'Lanches', 'Editar');
  const editor = page.locator('page-edit-categoria');
  await expect(editor.getByLabel('Nome')).toHaveValue('Lanches');
  await editor.getByLabel('Nome').fill('Sanduíches');
  // Another manager puts the menu in order meanwhile.
  documents.update('locais/centro/categorias/lanches', { ordem: -1 });
  // The renamed category has to come first, so saving must keep the ordem of -1 that was written
  // while the editor was open. Writing back the value the editor had loaded would lose it.
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(categories.locator('h2').first()).toHaveText('Sanduíches');
  await expect(customer.getByRole('heading', { name: 'Sanduíches' })).toBeVisible();
  // documents.get reads once, so the poll repeats it until the new name has reached the copy of
  // the category that the product carries.
  await expect
    .poll(() => documents.get('locais/centro/produtos/x-salada'))
    .toMatchObject({
      on: true,
      categoria: { descricao: 'Sanduíches' },
    });
  await customer
    .getByRole('button', { name: /^X-Salada/ })
    .first()
    .click();
  await expect(customer.locator('page-produto-cliente').getByText('Bacon')).toBeVisible();

  await categories.getByRole('button', { name: 'Ordenar' }).click();
  const handle = (name: string) => categories.getByRole('button', { name: `Mover ${name} com as setas` });
  await handle('Sobremesas').dragTo(handle('Sanduíches'));
  await expectAccessible(page);
  await categories.getByRole('button', { name: 'Salvar' }).click();
  await expect(categories.locator('h2').first()).toHaveText('Sobremesas');
});

test('a business that begins brings its menu along, and customers can order from it', async ({
  page,
  browser,
  platform: { documents },
}) => {
  // The import has to start from an empty menu, otherwise what the customer finds at the end could
  // have been there before.
  for (const collection of ['produtos', 'categorias', 'opcoes_produto']) {
    for (const { id } of documents.find(`locais/norte/${collection}`))
      documents.remove(`locais/norte/${collection}/${id}`);
  }
  await enterAsManager(page, 'norte');
  await openFromMenu(page, 'Gestão', 'Configurações');
  await page.getByRole('button', { name: /^Produtos/ }).click();
  await page.getByRole('button', { name: 'Importar cardápio do iFood' }).click();
  const field = page.getByLabel('URL');
  await field.fill('https://ifood.example/outra-loja');
  // Without exact, "Importar" would also match the button "Importar cardápio do iFood".
  await page.getByRole('button', { name: 'Importar', exact: true }).click();
  await expect(page.getByText('Nenhum cardápio do iFood foi encontrado neste link.')).toBeVisible();
  await page.getByRole('button', { name: 'Fechar', exact: true }).click();
  await field.fill('https://ifood.example/lanchonete-da-esquina');
  await page.getByRole('button', { name: 'Importar', exact: true }).click();
  await expect(page.getByText('O seu cardápio foi importado com sucesso.')).toBeVisible();

  const customer = await browser.newPage();
  await customer.goto('/norte');
  await customer.getByRole('button', { name: 'Hambúrgueres' }).click();
  await customer.getByRole('button', { name: 'Costela na brasa' }).click();
  await expect(customer.getByText('Ponto da carne')).toBeVisible();
});

/**
 * The category becomes part of a regular expression as it stands, so it must not contain
 * characters that have a meaning there.
 */
async function openOptions(page: Page, category: string, option: string): Promise<void> {
  await page
    .locator('page-categorias')
    .getByRole('button', { name: new RegExp(`^${category}`) })
    .click();
  await page.getByRole('button', { name: option }).click();
}
