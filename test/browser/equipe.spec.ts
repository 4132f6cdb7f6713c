/*
 * Hires a waiter on the manager's page, signs him in on a second one and dismisses him again while
 * he is still there. The form is first sent incomplete and then with an address already in use,
 * before it is accepted. The two pages share no session, so the news of the dismissal has to reach
 * the waiter from outside.
 */
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { DEMO_PASSWORD, enterAsManager, enterAsStaff, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test('a waiter is hired, signs in on another device, sees his part alone and loses it when dismissed', async ({
  page,
  browser,
}) => {
  const other = await browser.newPage();
  await other.goto('/?empresa=1');
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Equipe');
  await page.getByRole('button', { name: 'Cadastrar usuário' }).click();
  const editor = page.locator('page-edit-usuario');
  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Escolha o perfil do usuário')).toBeVisible();
  await choose(editor, 'tipo', 'Garçom');
  await choose(editor, 'locais', 'Centro');
  await page.getByLabel('Nome', { exact: true }).fill('Zeca Prado');
  await page.getByLabel('Senha', { exact: true }).fill(DEMO_PASSWORD);
  await page.getByLabel('Confirmação da senha').fill(DEMO_PASSWORD);
  await expectAccessible(page);

  // Somebody else's address is told, and nothing has to be typed again.
  await page.getByLabel('E-mail').fill('carla@cantina.com');
  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('E-mail já está cadastrado.')).toBeVisible();
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();
  await page.getByLabel('E-mail').fill('zeca@cantina.com');
  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Usuário cadastrado!')).toBeVisible();

  await enterAsStaff(other, 'zeca@cantina.com');
  await other.getByRole('button', { name: 'Abrir menu' }).last().click();
  await expect(other.locator('ion-menu').getByText('Pedidos')).toBeVisible();
  // An absent entry proves something only once the menu is drawn, which the check on "Pedidos"
  // before it makes sure of.
  await expect(other.locator('ion-menu').getByText('Gestão')).toHaveCount(0);

  // This is the account the manager is signed in with, so a refusal is expected.
  await dismiss(page, 'Ana Ribeiro');
  await expect(page.getByText('Você não pode excluir a si mesmo')).toBeVisible();
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();
  await dismiss(page, 'Zeca Prado');
  await expect(page.getByText('Excluído com sucesso.')).toBeVisible();
  // Nothing is tapped on the other page: the message and the loss of the orders page come by
  // themselves.
  await expect(other.getByText('Você não faz mais parte da equipe desta unidade.')).toBeVisible();
  await expect(other.locator('page-pedidos')).toHaveCount(0);
});

/**
 * Stops after the "Sim" and leaves the outcome to the caller, since one call is refused and the
 * other succeeds.
 */
async function dismiss(page: Page, nome: string): Promise<void> {
  await page.getByRole('button', { name: nome }).click();
  await page.getByRole('button', { name: 'Excluir' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
}
