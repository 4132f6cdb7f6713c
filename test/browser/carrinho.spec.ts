/*
 * Follows products from the menu into the cart and on to the start of the checkout. The tests
 * cover what a customer does (tapping twice, reloading, using a second tab) and what the shop
 * changes meanwhile, which is written straight into the platform's documents. The helper open
 * searches for a product and opens it, and add builds on it to put one into the cart. Both load
 * the start page anew, so a cart that is filled in several steps has to survive each load.
 */
import { expectAccessible } from './accessible';
import { enterAsCustomer } from './people';
import { expect, test, type Page } from './walk';

test('a pizza of two flavours with a stuffed crust and an extra is in the cart once, also after a restart and in another tab', async ({
  page,
  context,
}) => {
  await open(page, 'Pizza grande');
  const product = page.locator('page-produto-cliente');
  const add = product.getByRole('button', { name: /^Adicionar/ });
  // A pizza cannot be added before its flavours are chosen, so the button has to start out
  // disabled.
  await expect(add).toBeDisabled();
  // Whoever taps twice wants one.
  await product.getByRole('button', { name: '2 sabores' }).dblclick();
  const flavours = page.locator('page-escolher-sabor-produto');
  await flavours.getByRole('button', { name: 'Calabresa' }).dblclick();
  // The double tap on Calabresa must count as the first flavour only. If it counted twice, the
  // question for the second would be gone.
  await expect(flavours.getByText('Escolha o 2º sabor')).toBeVisible();
  // What was chosen stays chosen, however one leaves.
  await page.keyboard.press('Escape');
  await product.getByRole('button', { name: '2 sabores' }).click();
  await expect(flavours.getByRole('button', { name: 'Calabresa', pressed: true })).toBeVisible();
  await flavours.getByRole('button', { name: 'Calabresa' }).click();
  await flavours.getByPlaceholder('Pesquisar').fill('port');
  await flavours.getByRole('button', { name: 'Portuguesa' }).click();
  await product.getByLabel('Catupiry').check();
  await product.getByRole('button', { name: 'Mais Azeitona' }).click();
  // A regular expression is compared with the text as it stands, and \s also accepts a no-break
  // space between R$ and the amount.
  await expect(add).toHaveText(/R\$\s76,00/);
  await expectAccessible(page);

  // Two taps must give one pizza: the cart is checked below for one item at 76,00, not for 152,00.
  await add.dblclick();
  // Who answers while the question still moves in is heard, too.
  await page.getByRole('button', { name: 'Continuar comprando' }).dispatchEvent('click');
  await expect(product).toHaveCount(0);
  // The menu is whole again, not only what was searched.
  await expect(page.getByRole('heading', { name: 'Sobremesas' })).toBeAttached();
  await expect(page.getByRole('button', { name: /^1 item/ })).toContainText('76,00');

  // A page from the same context shares its storage with the first one, which is what makes it
  // another tab of the same customer.
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('button', { name: /^1 item/ }).click();
  const line = other.locator('linha-do-carrinho');
  await expect(line).toContainText('Borda: Catupiry');
  // Two pizzas at 76,00 make 152,00, yet the button goes on saying "1 item", since it counts the
  // lines of the cart and not the units. The first tab has to show the new sum without a reload.
  await line.getByRole('button', { name: 'Mais Pizza grande' }).click();
  await expect(page.getByRole('button', { name: /^1 item/ })).toContainText('152,00');
  await expectAccessible(other);
  await page.reload();
  await expect(page.getByRole('button', { name: /^1 item/ })).toContainText('152,00');
});

test('half a kilo costs half, and more for extras only what they cost', async ({ page }) => {
  await open(page, 'Lasanha no quilo');
  const product = page.locator('page-produto-cliente');
  await expect(product.getByText('Algum comentário?')).toBeHidden();
  await product.getByRole('button', { name: 'Ampliar foto' }).click();
  // Escape may close the photo but not the product beneath it, which the next step still uses.
  await product.getByRole('button', { name: 'Fechar foto' }).press('Escape');
  // No weight is chosen yet, so this press has to end in the note "Obrigatório" instead of a
  // filled cart.
  await product.getByRole('button', { name: /^Adicionar/ }).press('Enter');
  await expect(product.getByText('Obrigatório')).toBeVisible();
  await product.getByRole('button', { name: 'Escolher peso' }).click();
  const weights = page.locator('page-escolher-peso');
  // Also the last weight, though the first twenty leave nothing to scroll.
  await expect(weights.getByRole('button', { name: '3 kg', exact: true })).toBeVisible();
  await weights.getByRole('button', { name: '500 gramas' }).click();
  await expect(product.getByText('0,500kg')).toBeVisible();
  await expect(product.getByRole('button', { name: /^Adicionar/ })).toContainText('34,50');
});

test('whoever was taking a reward does not pay unasked when another tab has taken it', async ({ page, context }) => {
  await enterAsCustomer(page, 'joao@cantina.com');
  const other = await context.newPage();
  // Both tabs have to show the reward at 0,00 before either takes it. Otherwise the second would
  // open at the full price and there would be no change to notice.
  for (const tab of [page, other]) {
    await open(tab, 'Pão de alho');
    await expect(tab.getByRole('button', { name: /^Adicionar/ })).toContainText('0,00');
  }
  await other.getByRole('button', { name: /^Adicionar/ }).click();
  await expect(other.getByText('foi adicionado no seu carrinho')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Adicionar/ })).toContainText('14,00');
  // The price has already gone up to 14,00 by itself. Pressing the button must still bring the
  // explanation first, because the customer had opened the product as a reward.
  await page.getByRole('button', { name: /^Adicionar/ }).click();
  await expect(page.getByText('Acabou a quantidade disponível para resgate')).toBeVisible();
});

test('what sells out in the cart is taken out, and the rest is ordered at the price of now', async ({
  page,
  platform: { documents },
}) => {
  await add(page, 'Salada de frutas');
  await add(page, 'Cannoli');
  await add(page, 'Torta de limão');
  // Three products change in three ways: one is switched off, one gets another price, and one
  // loses the terms under which it was put into the cart.
  documents.update('locais/centro/produtos/salada-de-frutas', { on: false });
  documents.update('locais/centro/produtos/cannoli', { preco: '13,00' });
  // Its reward is gone, so the customer has to choose it anew.
  documents.update('locais/centro/produtos/torta-de-limao', { fidelidade: { acumular: false, trocar: true } });
  await page.getByRole('button', { name: /^3 itens/ }).click();
  await page.getByRole('button', { name: 'Fechar Pedido' }).click();
  await expect(page.getByText('O produto Salada de frutas não está disponivel para venda.')).toBeVisible();
  await page.getByRole('button', { name: 'Fechar o pedido' }).click();
  // The question before had a button "Fechar o pedido" as well, so this one is looked for inside
  // the dialog with its own title.
  const changed = page.getByRole('alertdialog', { name: 'O cardápio foi atualizado' });
  await expect(changed).toContainText('O produto Torta de limão foi alterado.');
  await changed.getByRole('button', { name: 'Fechar o pedido' }).click();
  await expect(page.locator('page-celular')).toBeVisible();
  await page.goto('/');
  // Of three items one is left: the fruit salad was sold out, the lemon tart has to be chosen
  // anew, and the Cannoli stays at its new price of 13,00.
  await expect(page.getByRole('button', { name: /^1 item/ })).toContainText('13,00');
});

test('a product that is renamed and asks something new stays in the cart, for its customer to answer', async ({
  page,
  platform: { documents },
}) => {
  await add(page, 'Brusqueta');
  // The new question is mandatory, so the line that is already in the cart lacks an answer, and
  // closing the order leads back to the product.
  const molho = { id: 'molho', nome: 'Molho', qnt: 1, qntMin: 0, obrigatorio: true, on: true };
  const opcoes = [{ ...molho, itens: [{ id: 'pesto', nome: 'Pesto', preco: '2,00', on: true }] }];
  documents.update('locais/centro/produtos/brusqueta', { nome: 'Bruschetta', aceitaOpcoes: true, opcoes });
  await page.reload();
  await page.getByRole('button', { name: /^1 item/ }).click();
  const cart = page.locator('page-carrinho');
  await cart.getByRole('button', { name: 'Fechar Pedido' }).click();
  const product = page.locator('page-produto-cliente');
  await product.getByLabel('Pesto').check();
  // The button says "Atualizar" here, because the line in the cart is changed and no second one is
  // added.
  await product.getByRole('button', { name: /^Atualizar/ }).click();
  await page.getByRole('button', { name: 'Ver carrinho' }).click();
  await expect(cart.getByRole('button', { name: /^Bruschetta/ })).toContainText('Molho: Pesto');
  await cart.getByRole('button', { name: 'Fechar Pedido' }).click();
  await expect(page.locator('page-celular')).toBeVisible();
});

test('a product that opens in the same moment as the cart can be closed', async ({ page }) => {
  await add(page, 'Cannoli');
  const cart = page.getByRole('button', { name: /^1 item/ });
  const product = page.locator('page-produto-cliente');
  // Both screens are loaded then, and nothing comes between them.
  await cart.click();
  await page.locator('page-carrinho').getByRole('button', { name: 'Voltar' }).click();
  await expect(page.locator('page-carrinho')).toHaveCount(0);

  const card = page.getByRole('button', { name: 'Cannoli' }).first();
  // Both clicks are sent within one script in the page, so the app cannot finish opening one
  // screen before the other is asked for. Two clicks by Playwright would come one after the other.
  // The cart button is handed over as an element handle, because a locator cannot be passed into
  // the page.
  await card.evaluate(
    (element: HTMLElement, other) => {
      element.click();
      (other as HTMLElement).click();
    },
    await cart.elementHandle(),
  );
  await expect(page.locator('page-carrinho')).toBeAttached();
  // Playwright clicks a button only where nothing else covers it, so this step also proves that
  // the product lies above the cart.
  await product.getByRole('button', { name: 'Fechar' }).click();
  await expect(product).toHaveCount(0);
});

async function open(page: Page, product: string): Promise<void> {
  await page.goto('/');
  await page.getByPlaceholder('Pesquisar no cardápio').fill(product);
  // The double tap must open the product once. Several cards can match the name, hence the first.
  await page.getByRole('button', { name: product }).first().dblclick();
}

/**
 * Works for products that can be added without any choice. The question that follows is answered
 * here, so the menu is free again for the next call.
 */
async function add(page: Page, product: string): Promise<void> {
  await open(page, product);
  await page
    .locator('page-produto-cliente')
    .getByRole('button', { name: /^Adicionar/ })
    .click();
  await page.getByRole('button', { name: 'Continuar comprando' }).click();
}
