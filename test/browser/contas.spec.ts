/*
 * Follows people as they sign up, sign in and leave, and checks what they get to see and what
 * stays behind in the browser. Codes and links that would reach a phone are read from the
 * platform's outbox, and permissions and ways to sign in are changed directly in the documents.
 * Several tests set a wide window and then use the menu without opening it, while the others press
 * its button first.
 */
import { enviarLinkDoCardapio } from '../../platform/business/accounts/link-do-whatsapp';
import { expectAccessible } from './accessible';
import { DEMO_PASSWORD, enterCheckout } from './people';
import { expect, test } from './walk';

test('a new customer signs up by phone on the way to the checkout', async ({ page, platform }) => {
  await page.goto('/');
  await page.getByPlaceholder('Pesquisar no cardápio').fill('Cannoli');
  await page.getByRole('button', { name: 'Cannoli' }).first().click();
  await page.getByRole('button', { name: /^Adicionar/ }).click();
  await page.getByRole('button', { name: 'Continuar comprando' }).click();
  await page.getByRole('button', { name: /^1 item/ }).click();
  await page.getByRole('button', { name: 'Fechar Pedido' }).click();

  const signIn = page.locator('page-celular');
  // Ten digits, 41 9999-8888, are refused. The eleven entered below are accepted and shown as (41)
  // 99998-8887.
  await signIn.getByLabel('Celular').pressSequentially('4199998888');
  await signIn.getByRole('button', { name: 'WhatsApp' }).click();
  await expect(page.getByText('Informe o número do WhatsApp.')).toBeVisible();
  await expectAccessible(page);
  await signIn.getByLabel('Celular').fill('41999988887');
  await signIn.getByRole('button', { name: 'WhatsApp' }).click();
  await expect(signIn.getByText('(41) 99998-8887')).toBeVisible();
  // Filling in the code is enough: no button is pressed before the form for the new account
  // appears.
  await signIn
    .getByLabel('Insira o código de login')
    .fill(/código de acesso é (\d{6})/.exec(platform.outbox.list()[0]!.text)![1]!);

  const form = page.locator('page-cadastro');
  // The number is carried over from the sign-in, so the customer does not enter it twice.
  await expect(form.getByLabel('Celular')).toHaveValue('(41) 99998-8887');
  // One word is refused as a name, and two are accepted.
  await form.getByLabel('Nome completo').fill('Rui');
  await form.getByRole('button', { name: 'Criar conta' }).click();
  await expect(form.locator('.error-text').getByText('Digite o nome e sobrenome')).toBeVisible();
  await expectAccessible(page);
  await form.getByLabel('Nome completo').fill('Rui Lima');
  await form.getByRole('button', { name: 'Criar conta' }).click();
  await expect(page.getByText('Cadastro realizado com sucesso!')).toBeVisible();
  await expect(form).toHaveCount(0);
});

test("the waiter's menu follows his permissions at once", async ({ page, platform: { accounts, documents } }) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/?empresa=1');
  await page.getByLabel('E-mail').fill('carla@cantina.com');
  await page.getByLabel('Senha', { exact: true }).fill(DEMO_PASSWORD);
  await page.getByRole('button', { name: 'Entrar' }).click();
  const menu = page.locator('ion-menu');
  await expect(menu.getByText('Pedidos')).toBeVisible();
  // The starting point has to be seen first, or the entry that appears below would prove nothing.
  await expect(menu.getByText('Funcionamento')).toBeHidden();
  const carla = `locais/centro/usuarios/${accounts.find('email', 'carla@cantina.com')!.uid}`;
  // The update replaces the whole list, so the entry that is to stay is named again. The page is
  // not reloaded in between.
  documents.update(carla, { 'permissoes.menu': ['Pedidos', 'Funcionamento'] });
  await expect(menu.getByText('Funcionamento')).toBeVisible();
  documents.update(carla, { 'permissoes.menu': ['Pedidos'] });
  await expect(menu.getByText('Funcionamento')).toBeHidden();
});

test('a link from WhatsApp signs its customer in, and nothing of him stays when he leaves', async ({
  page,
  platform,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  enviarLinkDoCardapio(platform, 'centro', '41966665555', 'Zeca');
  // The link is what follows the first colon with a space after it. The colon within an address
  // has no space behind it, so the link stays in one piece.
  await page.goto(platform.outbox.list()[0]!.text.split(': ')[1]!);
  const menu = page.locator('ion-menu');
  await expect(menu.getByText('Olá, Zeca')).toBeVisible();
  await menu.getByText('Sair', { exact: true }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(menu.getByText('Zeca')).toHaveCount(0);
  await expect(page).toHaveURL('/');
  // Runs inside the page and returns only the names of the keys, whatever their case. If something
  // is left, the comparison below shows which.
  const left = await page.evaluate(() =>
    Object.keys(localStorage).filter((key) => /user|whatsapp|login|chat/i.test(key)),
  );
  expect(left).toEqual([]);
});

test('a link from WhatsApp leads to the unit that sent it, and past the welcome page', async ({ page, platform }) => {
  // The device was in the other unit last.
  platform.documents.update('locais/norte', { linkIos: 'https://loja.example', 'config.exibeBemVindo': true });
  // The welcome page has just been switched on for this unit, so the link has something to lead
  // past.
  enviarLinkDoCardapio(platform, 'norte', '41966664444', 'Zeca');
  await page.goto(platform.outbox.list()[0]!.text.split(': ')[1]!);
  await expect(page.getByRole('heading', { name: 'Cantina da Praça - Norte' })).toBeVisible();
  await page.getByRole('button', { name: 'Abrir menu' }).click();
  await expect(page.locator('ion-menu').getByText('Olá, Zeca')).toBeVisible();
});

test('where customers have Google alone, they sign in by e-mail, too, and can read what they agree to', async ({
  page,
  platform,
}) => {
  // Replaces the whole list of ways to sign in, which leaves a single one.
  platform.documents.update('locais/centro', { 'config.login': ['google'] });
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/centro');
  const menu = page.locator('ion-menu');
  await menu.getByRole('button', { name: /Criar conta/i }).click();
  const signUp = page.locator('page-email');
  await expect(signUp.getByRole('button', { name: 'Login com Google' })).toBeVisible();
  await signUp.getByLabel('Nome completo').fill('Rui Lima');
  await menu.getByText('Política de Privacidade').click();
  await page.locator('page-exibe-iframe').getByRole('button', { name: 'Voltar' }).click();
  // The policy was opened while the form was half filled. The name is still there only if the form
  // has stayed in place behind it.
  await expect(signUp.getByLabel('Nome completo')).toHaveValue('Rui Lima');
});

test('whoever signs out in one tab has left the other, too, also without a connection', async ({ page, context }) => {
  await enterCheckout(page, 'joao@cantina.com');
  await expect(page.locator('page-pedido-cliente')).toBeVisible();
  // A page from the same context shares its storage, so this is a second tab of the same customer,
  // not another device.
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('button', { name: 'Abrir menu' }).click();
  // Both tabs are loaded by now, as they could not be afterwards. With the whole context offline,
  // the news of the sign-out cannot come through the server and has to pass within the browser.
  await context.setOffline(true);
  await other.locator('ion-menu').getByText('Sair', { exact: true }).click();
  await other.getByRole('button', { name: 'Sim' }).click();
  await expect(page.locator('page-pedido-cliente')).toHaveCount(0);
  await expect(page.locator('ion-menu')).not.toContainText('João');
  // The other tab must leave quietly, without a notice about the missing connection.
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test('a manager who cannot sign in on a phone does not leave his password there', async ({ page, context }) => {
  await page.goto('/?empresa=1');
  const login = page.locator('page-login-empresa');
  await login.getByLabel('E-mail').fill('ana@cantina.com');
  await login.getByLabel('Senha', { exact: true }).fill(DEMO_PASSWORD);
  // The connection goes only after the form is filled in, so the page is there and just the
  // sign-in fails.
  await context.setOffline(true);
  await login.getByRole('button', { name: 'Entrar' }).click();
  // The expectation is repeated until it holds, so the field may be cleared a moment after the
  // failure.
  await expect(login.getByLabel('Senha', { exact: true })).toHaveValue('');
});
