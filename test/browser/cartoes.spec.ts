/*
 * Registers a credit card as a signed-in customer and removes it again, in one long walk through
 * the card editor. On the way each step is first tried with something missing or not accepted, and
 * the alert has to be closed before the note at the field can be read. The billing address is
 * entered in a page of its own on top of the editor, and the request that leaves the browser is
 * checked for it.
 */
import { expectAccessible } from './accessible';
import { enterAsCustomer } from './people';
import { expect, test } from './walk';

test('a customer registers a card on the phone, and removes it', async ({ page }) => {
  // Triples the time limit for this long walk.
  test.slow();
  await enterAsCustomer(page, 'joao@cantina.com');
  await page.getByRole('button', { name: 'Abrir menu' }).last().click();
  await page.locator('ion-menu').getByText('Meus Cartões').click();
  await expect(page.getByText('Nenhum cartão cadastrado')).toBeVisible();
  await page.getByRole('button', { name: 'Cadastrar cartão' }).click();

  const editor = page.locator('page-edit-cartao');
  await expect(editor.getByLabel('Nome e Sobrenome')).toHaveValue('João Lima');
  await editor.getByRole('button', { name: 'Continuar' }).click();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(editor.getByText('Obrigatório')).toBeVisible();
  await expectAccessible(page);
  // The digits are sent key by key, as on a keyboard, so that whatever the field does while
  // somebody types takes part. fill would set the value in one go.
  await editor.getByLabel('CPF/CNPJ').pressSequentially('52998224725');
  await editor.getByRole('button', { name: 'Continuar' }).click();

  await editor.getByText('Cartão de crédito').click();
  // A number that begins with 36 is recognised as Diners, a brand this shop does not take.
  await editor.getByLabel('Número').pressSequentially('3611111111111111');
  await editor.getByLabel('Data de Vencimento').pressSequentially('1230');
  await editor.getByLabel('CVV').pressSequentially('987');
  await expect(editor.getByAltText('diners')).toBeVisible();
  await editor.getByRole('button', { name: 'Adicionar', exact: true }).click();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(editor.getByText('Não aceitamos a bandeira deste cartão')).toBeVisible();
  await expectAccessible(page);

  // pressSequentially adds to what is in the field, so the refused number has to be cleared first.
  await editor.getByLabel('Número').fill('');
  await editor.getByLabel('Número').pressSequentially('4111111111111234');
  await expect(editor.getByLabel('Número')).toHaveValue('4111 1111 1111 1234');
  await expect(editor.getByAltText('visa')).toBeVisible();

  await editor.getByText('Outro endereço').click();
  await editor.getByRole('button', { name: 'Adicionar novo endereço' }).click();
  const address = page.locator('page-edit-endereco');
  // Nobody types into a field before it shows.
  await address.getByLabel('CEP').click();
  await address.getByLabel('CEP').pressSequentially('80010040');
  await expect(address.getByLabel('Bairro')).toHaveValue('Centro');
  await address.getByLabel('Número').fill('45');
  await address.getByRole('button', { name: 'Salvar' }).click();
  await expect(address).toHaveCount(0);
  // Going back a step and forward again must not lose the address that was just entered.
  await editor.getByRole('button', { name: 'Voltar' }).last().click();
  await editor.getByRole('button', { name: 'Continuar' }).click();
  // The wait starts before the click, or the request could pass unnoticed.
  const registration = page.waitForRequest((request) => Boolean(request.postData()?.includes('enderecoCobranca')));
  await editor.getByRole('button', { name: 'Adicionar', exact: true }).click();
  // The street was never typed. It came with the CEP, as did the bairro.
  expect((await registration).postData()).toContain('Rua das Flores');
  await expect(page.getByRole('heading', { name: 'Crédito - Visa **** 1234' })).toBeVisible();
  await expect(editor).toHaveCount(0);
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Excluir **** 1234' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Nenhum cartão cadastrado')).toBeVisible();
});
