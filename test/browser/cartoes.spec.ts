import { expect, test, type Page } from '@playwright/test';
import { expectAccessible } from './accessible';
import { DEMO_PASSWORD } from './people';

test('a customer registers a card on the phone, and removes it', async ({ page }) => {
  await enterAsCustomer(page);
  await page.getByRole('button', { name: 'Abrir menu' }).last().click();
  await page.locator('ion-menu').getByText('Meus Cartões').click();
  await expect(page.getByText('Nenhum cartão cadastrado')).toBeVisible();
  await page.getByRole('button', { name: 'Adicionar cartão' }).click();

  const editor = page.locator('page-edit-cartao');
  await expect(editor.getByLabel('Nome e Sobrenome')).toHaveValue('João Lima');
  await editor.getByRole('button', { name: 'Continuar' }).click();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(editor.getByText('Obrigatório')).toBeVisible();
  await expectAccessible(page);
  await editor.getByLabel('CPF/CNPJ').pressSequentially('52998224725');
  await editor.getByRole('button', { name: 'Continuar' }).click();

  await editor.getByText('Cartão de crédito').click();
  await editor.getByLabel('Número').pressSequentially('3611111111111111');
  await editor.getByLabel('Data de Vencimento').pressSequentially('1230');
  await editor.getByLabel('CVV').pressSequentially('987');
  await expect(editor.getByAltText('diners')).toBeVisible();
  await editor.getByRole('button', { name: 'Adicionar', exact: true }).click();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(editor.getByText('Não aceitamos a bandeira deste cartão')).toBeVisible();
  await expectAccessible(page);

  await editor.getByLabel('Número').fill('');
  await editor.getByLabel('Número').pressSequentially('4111111111111234');
  await expect(editor.getByLabel('Número')).toHaveValue('4111 1111 1111 1234');
  await expect(editor.getByAltText('visa')).toBeVisible();
  await editor.getByRole('button', { name: 'Adicionar', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Crédito - Visa **** 1234' })).toBeVisible();
  await expect(editor).toHaveCount(0);
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Excluir **** 1234' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Nenhum cartão cadastrado')).toBeVisible();
});

/** Customers sign in on the way to the checkout. */
async function enterAsCustomer(page: Page): Promise<void> {
  await page.goto('/centro');
  await page.getByPlaceholder('Pesquisar no cardápio').fill('Cannoli');
  await page.getByRole('button', { name: 'Cannoli' }).first().click();
  await page.getByRole('button', { name: /^Adicionar/ }).click();
  await page.getByRole('button', { name: 'Continuar comprando' }).click();
  await page.getByRole('button', { name: /^1 item/ }).click();
  await page.getByRole('button', { name: 'Fechar Pedido' }).click();
  await page.getByRole('button', { name: 'Acessar com E-mail' }).click();
  const signIn = page.locator('page-email');
  await signIn.getByRole('button', { name: 'Clique aqui para acessar' }).click();
  await signIn.getByLabel('E-mail').fill('joao@cantina.com');
  await signIn.getByLabel('Senha', { exact: true }).fill(DEMO_PASSWORD);
  await signIn.getByRole('button', { name: 'Entrar', exact: true }).click();
  await expect(signIn).toHaveCount(0);
  await page.goto('/centro');
}
