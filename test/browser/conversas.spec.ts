/*
 * Plays a chat between a customer and the staff in real browser pages, and checks that messages
 * survive a lost connection, a closed page and a change of account. Messages go out through dizer,
 * which works on whichever page it is given. The number of elements labelled "Enviando" tells how
 * many are still waiting, so the tests let it reach zero before they compare the texts.
 */
import { expectAccessible } from './accessible';
import { enterAsCustomer, enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test('a customer and the staff talk, also when the connection breaks in between', async ({
  page,
  browser,
  context,
}) => {
  // browser.newPage gives the staff a browser context of their own, so context.setOffline further
  // down cuts off the customer alone.
  const equipe = await browser.newPage();
  await Promise.all([enterAsManager(equipe), enterAsCustomer(page, 'maria@cantina.com')]);
  await openFromMenu(page, 'Enviar Mensagem');
  await dizer(page, 'Veio sem o molho <b>à parte</b>.');
  await equipe.getByRole('button', { name: 'Abrir chat: 1' }).click();
  await equipe.getByRole('button', { name: /^Maria Souza/ }).click();
  // The tags are looked for as text: had the chat rendered them as markup, no element would
  // contain this string.
  await expect(equipe.getByText('Veio sem o molho <b>à parte</b>.')).toBeVisible();
  await dizer(equipe, 'Já vai!');
  await expect(page.getByText('Já vai!')).toBeVisible();
  await expect(equipe.getByLabel('Lida')).toHaveCount(1);

  await context.setOffline(true);
  for (const texto of ['Obrigada', 'e boa noite']) await dizer(page, texto);
  await expect(page.getByLabel('Enviando')).toHaveCount(2);
  await context.setOffline(false);
  await expect(page.getByLabel('Enviando')).toHaveCount(0);
  const ditas = ['Veio sem o molho <b>à parte</b>.', 'Já vai!', 'Obrigada', 'e boa noite'];
  // A list given to toHaveText fixes number and order, so a message sent twice or out of turn
  // after the reconnection fails on either screen.
  for (const tela of [page, equipe]) await expect(tela.locator('page-chat .texto')).toHaveText(ditas);

  // The wait is set up before the click, since a chooser that opens first would be missed.
  const [escolha] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('button', { name: 'Enviar imagem' }).click(),
  ]);
  await escolha.setFiles('platform/demo/pictures/baguete.webp');
  await page.locator('page-imagem-chat').getByRole('button', { name: 'Enviar' }).click();
  await expect(equipe.getByRole('button', { name: 'Ampliar foto: Foto enviada' })).toBeVisible();
  await expectAccessible(page);
  await equipe.getByRole('button', { name: 'Voltar' }).last().click();
  await expect(equipe.getByRole('button', { name: /^Maria Souza Foto/ })).toBeVisible();
  await expectAccessible(equipe);
});

test('the next customer on the same device finds his own conversation', async ({ page }) => {
  await enterAsCustomer(page, 'maria@cantina.com');
  await openFromMenu(page, 'Enviar Mensagem');
  await dizer(page, 'O portão é o azul');
  await expect(page.getByLabel('Enviando')).toHaveCount(0);
  await page.getByRole('button', { name: 'Voltar' }).last().click();
  await openFromMenu(page, 'Sair');
  await page.getByRole('button', { name: 'Sim' }).click();
  await enterAsCustomer(page, 'joao@cantina.com');
  await openFromMenu(page, 'Enviar Mensagem');
  await dizer(page, 'Boa noite');
  await expect(page.getByLabel('Enviando')).toHaveCount(0);
  await expect(page.locator('page-chat .texto')).toHaveText(['Boa noite']);
});

test('what was written without a connection arrives, once, although the app was closed', async ({ page, context }) => {
  await enterAsCustomer(page, 'maria@cantina.com');
  await openFromMenu(page, 'Enviar Mensagem');
  await dizer(page, 'Boa noite');
  await expect(page.getByLabel('Enviando')).toHaveCount(0);
  await context.setOffline(true);
  for (const texto of ['Sem cebola, por favor', 'e sem alho']) await dizer(page, texto);
  await expect(page.getByLabel('Enviando')).toHaveCount(2);
  // Closed while still offline, this page has no chance to send the two messages; whatever keeps
  // them has to live in the context, which the new page shares.
  await page.close();
  await context.setOffline(false);

  const depois = await context.newPage();
  await depois.goto('/centro');
  await openFromMenu(depois, 'Enviar Mensagem');
  await expect(depois.getByLabel('Enviando')).toHaveCount(0);
  await expect(depois.locator('page-chat .texto')).toHaveText(['Boa noite', 'Sem cebola, por favor', 'e sem alho']);
});

async function dizer(page: Page, texto: string): Promise<void> {
  await page.getByLabel('Mensagem', { exact: true }).fill(texto);
  // Without exact, "Enviar" would also match "Enviar imagem" in the same chat.
  await page.locator('page-chat').getByRole('button', { name: 'Enviar', exact: true }).click();
}
