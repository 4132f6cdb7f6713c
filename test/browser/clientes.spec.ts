/*
 * Plays the staff's customer list against what happens outside it: a customer signing in on
 * another phone, and records that change while a form is open. Both tests reach the list through
 * `openCustomers`. `register` fills in a new customer but leaves the saving to its caller, since
 * the tests first add an address. It hands back a locator, which is looked up anew at each use, so
 * the first test can go on using it for the second registration.
 */
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Browser, type Page } from './walk';

test('a customer whom the staff has registered by phone finds his address on his own', async ({
  page,
  browser,
  platform: { documents, outbox },
}) => {
  documents.update('locais/centro', { 'config.criarAcessoCadastroManual': true });
  await openCustomers(page);
  const editor = await register(page, 'Rui Barros');
  await editor.getByText('Endereço', { exact: true }).click();
  await editor.getByLabel('Endereço de Entrega e Número').fill('Rua das Flores 45');
  await editor.getByRole('button', { name: 'Rua das Flores, 45' }).first().click();
  // Nobody has typed the district: it comes with the chosen suggestion. Waiting for it makes sure
  // that the address has been taken over before the form is saved.
  await expect(editor.getByLabel('Bairro')).toHaveValue('Centro');
  await expectAccessible(page);
  await editor.getByRole('button', { name: 'Salvar' }).click();
  // The editor goes away once the customer is saved. Without this wait the sign-in below could
  // overtake the saving.
  await expect(editor).toHaveCount(0);

  // A page opened from the browser has a context of its own, so it shares neither cookies nor
  // storage with the manager's page.
  const phone = await openCheckout(browser);
  await phone.getByLabel('Celular').fill('41988887777');
  await phone.locator('page-celular').getByRole('button', { name: 'WhatsApp' }).click();
  const code = phone.getByLabel('Insira o código de login');
  await expect(code).toBeVisible();
  // The six digits are cut out of the message text. If there is no message or no code in it, the
  // test stops here with an error instead of filling in something empty.
  await code.fill(/código de acesso é (\d{6})/.exec(outbox.list()[0]!.text)![1]!);
  await phone.getByLabel('Para entregar').click();
  // The address was entered in the manager's browser alone, so it can only show up here if signing
  // in by phone has led to the customer registered there.
  await expect(phone.locator('page-pedido-cliente')).toContainText('Rua das Flores');

  // Somebody who does not find him in the list enters him again.
  await register(page, 'Rui');
  await editor.getByText('Endereço', { exact: true }).click();
  await editor.getByLabel('Endereço de Entrega e Número').fill('Rua Nova 77');
  await editor.getByText('Dados', { exact: true }).click();
  // The address was typed without choosing a suggestion. The first press of the button therefore
  // leaves the editor open with the 77 of "Rua Nova 77" moved to the field for the number, and
  // only the second one closes it.
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor.getByLabel('Número', { exact: true })).toHaveValue('77');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);
  // Both registrations gave the same phone number. The expectation needs exactly one button with
  // it, so a second entry would fail, and the name has to begin with the fuller one that was given
  // first.
  await expect(page.getByRole('button', { name: /98888-7777/ })).toHaveAccessibleName(/^Rui Barros/);
});

test('an order that comes in leaves what is being typed about its customer', async ({ page, platform }) => {
  await openCustomers(page);
  await page.getByRole('button', { name: 'Maria Souza' }).click();
  await page.getByRole('button', { name: 'Editar' }).click();
  const editor = page.locator('page-edit-cliente');
  await expect(editor.getByLabel('Nome')).toHaveValue('Maria Souza');
  // Typed key by key, as the field formats while somebody types. The number is left unfinished on
  // purpose: it must outlive the update below.
  await editor.getByLabel('CPF/CNPJ').pressSequentially('529982');
  const { accounts, documents } = platform;
  documents.update(placeOrder(platform, 'Maria'), { status: 'Finalizado' });
  const { uid } = accounts.find('email', 'maria@cantina.com')!;
  // The same customer changes from outside while his editor is open.
  documents.update(`locais/centro/usuarios/${uid}`, { nome: 'Maria Souza Lima' });
  // The new name proves that the update has arrived. Checked the other way round, the unfinished
  // number could pass before anything had happened to it.
  await expect(editor.getByLabel('Nome')).toHaveValue('Maria Souza Lima');
  await expect(editor.getByLabel('CPF/CNPJ')).toHaveValue('529.982');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor.getByText('Digite um documento válido')).toBeVisible();
  await editor.getByLabel('CPF/CNPJ').fill('529.982.247-25');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);

  await page.getByRole('button', { name: 'Maria Souza Lima' }).click();
  await page.getByRole('button', { name: 'Detalhes' }).click();
  const detail = page.locator('page-detail-cliente');
  await expect(detail).toContainText('CPF: 529.982.247-25');
  // This is the order placed while the editor was open.
  await expect(detail).toContainText('Total de Pedidos: 1 pedido');
  await expectAccessible(page);
  await detail.getByText('Pedidos', { exact: true }).click();
  await detail.getByRole('button', { name: 'Finalizado' }).click();
  await expect(page.locator('page-detail-pedido')).toContainText('30,00');
});

async function openCustomers(page: Page): Promise<void> {
  await enterAsManager(page);
  await openFromMenu(page, 'Clientes');
}

async function register(page: Page, nome: string) {
  await page.getByRole('button', { name: 'Cadastrar cliente' }).click();
  const editor = page.locator('page-edit-cliente');
  await editor.getByLabel('Nome').fill(nome);
  // The number is the same at each call, so whoever calls this twice enters one phone under two
  // names.
  await editor.getByLabel('Celular').pressSequentially('41988887777');
  return editor;
}

/** Where a customer on another phone has to sign in. */
async function openCheckout(browser: Browser): Promise<Page> {
  const phone = await browser.newPage();
  await phone.goto('/');
  await phone.getByPlaceholder('Pesquisar no cardápio').fill('Cannoli');
  await phone.getByRole('button', { name: 'Cannoli' }).first().click();
  await phone.getByRole('button', { name: /^Adicionar/ }).click();
  await phone.getByRole('button', { name: 'Continuar comprando' }).click();
  await phone.getByRole('button', { name: /^1 item/ }).click();
  await phone.getByRole('button', { name: 'Fechar Pedido' }).click();
  return phone;
}
