/*
 * Checks how what a manager enters about the business reaches a customer who has the shop open.
 * Each test opens the customer's page first and leaves it standing, then changes the data as
 * manager in a second page and looks at the first again without a reload. On the way the manager
 * meets refusals: a false picture, a missing key, a lost connection and wrong credentials. The
 * platform's documents are changed beforehand where a test needs another starting point.
 */
import { readFileSync } from 'node:fs';
import { CREDENCIAIS } from '../../platform/outside/acquirer/adquirente';
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Locator } from './walk';

test('what a manager says about the business shows on an open phone, and nothing typed is lost on the way', async ({
  page,
  browser,
  platform,
}) => {
  // Customers pay to the key themselves.
  platform.documents.update('locais/centro', { 'adquirentesAtivas.pix': null });
  const customer = await browser.newPage();
  await customer.goto('/centro');
  await customer.getByRole('button', { name: 'Informações' }).first().click();
  const info = customer.locator('page-detail-negocio');
  await expect(info.getByText('contato@cantina.com')).toBeVisible();

  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Dados da Empresa');
  await page.getByRole('button', { name: 'Editar' }).click();
  const editor = page.locator('page-edit-negocio');
  await editor.getByLabel('Telefone 2').fill('4133331111');
  // The file has the name and the type of a picture, but its bytes are text. The refusal must
  // therefore come from the content.
  await choosePicture(editor, Buffer.from('<html>'));
  await expect(page.getByText('Este arquivo não é uma foto.')).toBeVisible();
  await choosePicture(editor, readFileSync('platform/demo/pictures/pizza.webp'));
  await expectAccessible(page);

  await editor.locator('ion-segment').getByText('Pagamento').click();
  // With the key taken away while Pix is still accepted, saving is refused until there is another
  // one.
  await editor.getByRole('button', { name: 'Excluir contato@cantina.com' }).click();
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Adicione chave Pix!')).toBeVisible();
  // Dinheiro is among the accepted ways at first, so choosing it takes it out. The customer's page
  // is checked for that at the end.
  await choose(editor, 'fps', 'Dinheiro');
  await expectAccessible(page);
  // Typed, but not added before saving.
  await editor.getByRole('textbox', { name: 'Adicionar chave' }).fill('41999990000');

  // Cuts off the manager alone. The customer's page belongs to another context and stays
  // connected.
  await page.context().setOffline(true);
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Verifique sua internet e tente novamente!')).toBeVisible();
  await page.context().setOffline(false);
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();
  // Saves the same open form again. The key, the phone and the picture must have outlived the
  // failed attempt, for none of them is entered a second time.
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);

  // The key typed but never added by hand arrives as well, and so does the phone from the other
  // part of the form.
  await expect(info.getByText('41999990000')).toBeVisible();
  await expect(info.getByText('(41) 3333-1111')).toBeVisible();
  await expect(info.getByText('Dinheiro')).toHaveCount(0);
  await expect(info.locator('img').first()).toHaveAttribute('src', /^\/v0\//);
});

test('a business that registers an acquirer offers its customers to pay in the app', async ({
  page,
  browser,
  platform,
}) => {
  // The business starts with no acquirer and takes cash only, so that payment in the app can come
  // from nothing but the steps below.
  platform.documents.remove('locais/centro/adquirentes/mercado-pago');
  platform.documents.update('locais/centro', { adquirentesAtivas: null, fps: ['Dinheiro'] });
  const customer = await browser.newPage();
  await customer.goto('/centro');
  await customer.getByRole('button', { name: 'Informações' }).first().click();

  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Pagamento Online');
  await expect(page.getByText('Pagamento pelo app desativado.')).toBeVisible();
  await page.getByRole('button', { name: 'Adicionar Pagar.me' }).click();
  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Obrigatório')).toHaveCount(2);
  const { clientId, clientSecret } = CREDENCIAIS['Pagar.me'];
  await page.getByLabel('Chave Pública').fill(clientId);
  // A private key that does not belong to the public one passes the form, as both fields are
  // filled, and is refused only when it is checked.
  await page.getByLabel('Chave Privada').fill('de outra loja');
  await page.getByRole('button', { name: 'Salvar' }).click();
  const refusal = page.locator('ion-alert', { hasText: 'Os dados não foram reconhecidos.' });
  await refusal.getByRole('button', { name: 'Fechar' }).click();
  // The entry is removed after the refusal and made anew, which shows that a failed attempt does
  // not stand in the way of a good one.
  await page.getByRole('button', { name: 'Excluir Pagar.me' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();

  await page.getByRole('button', { name: 'Adicionar Pagar.me' }).click();
  await page.getByLabel('Chave Pública').fill(clientId);
  await page.getByLabel('Chave Privada').fill(clientSecret);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Salvar' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();
  // The address for the acquirer's notices appears after the credentials were accepted, and it
  // ends in the unit it belongs to.
  await expect(page.getByText('/pagamento-online/webhook/pagarme/centro')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Finalizar' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();

  await page.locator('page-detail-pagamento-online ion-select').first().click();
  // Registering is not enough: the acquirer must also be chosen for a way of paying before
  // customers are offered it.
  await page.getByRole('radio', { name: 'Pagar.me' }).click();
  await expect(customer.locator('page-detail-negocio').getByText('Pagamento pelo app')).toBeVisible();
  await expectAccessible(page);
});

/**
 * Listens for the file dialog before the click that opens it. Name and type stay the same whatever
 * the bytes are, so a caller can pass a picture or something that only claims to be one.
 */
async function choosePicture(editor: Locator, buffer: Buffer): Promise<void> {
  const choosing = editor.page().waitForEvent('filechooser');
  // Matches by the last word, so the verb in front of it does not matter.
  await editor.getByRole('button', { name: /imagem$/ }).click();
  await (await choosing).setFiles({ name: 'logo.webp', mimeType: 'image/webp', buffer });
}
