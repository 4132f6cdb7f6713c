/*
 * Follows words from the business to its customers: a message with a picture that is sent by push,
 * and the answers of the WhatsApp bot. A manager writes them in one page, and the tests then read
 * what went out in the platform's outbox, what the customer sees and what is stored for her. The
 * first test goes on to switch her messages off and sends again, so its later counts rest on the
 * earlier steps.
 */
import type { Platform } from '../../platform/platform';
import { expectAccessible } from './accessible';
import { enterAsCustomer, enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test('a message with a picture reaches a customer once, opens by its push, and can be the last one', async ({
  page,
  browser,
  platform,
}) => {
  // A context of its own keeps her login apart from the manager's, who uses the page of the test.
  const phone = await browser.newContext();
  const customer = await phone.newPage();
  await enterAsCustomer(customer, 'maria@cantina.com');
  // Reads the outbox anew at each call, so that it can be polled and also compared again at the
  // end.
  const received = () => platform.outbox.list().filter(({ to }) => to === 'Maria Souza');
  // The app has told by now that it is on her phone.
  await expect.poll(() => findMaria(platform)?.['device']).toBeTruthy();

  await enterAsManager(page);
  await openFromMenu(page, 'Mensagens');
  await page.getByRole('button', { name: 'Enviar mensagem' }).click();
  const editor = page.locator('page-edit-mensagem-empresa');
  await editor.getByRole('button', { name: 'Enviar agora' }).click();
  // Both title and content are still empty, and each gets its own complaint. Nothing is sent by
  // this first press.
  await expect(editor.getByText('Campo obrigatório')).toHaveCount(2);
  await expectAccessible(page);
  await editor.getByLabel('Título').fill('Pizza em dobro');
  await editor.getByLabel('Conteúdo').fill('Só hoje!');
  // The wait has to begin before the click, or the event could pass before anyone listens.
  const chooser = page.waitForEvent('filechooser');
  await editor.getByRole('button', { name: 'Escolher imagem' }).click();
  await (await chooser).setFiles('platform/demo/pictures/pizza.webp');
  await expect(editor.getByRole('button', { name: 'Remover imagem' })).toBeVisible();
  await send(page, 'Enviar agora');
  await expect.poll(received).toHaveLength(1);

  const notices = await phone.newPage();
  // Opened in the same context as her app, so the button in the notice can bring the message up in
  // the page she already has open.
  await notices.goto(`/caixa-de-saida?chave=${platform.outbox.key}`);
  await notices.getByRole('row', { name: 'Maria Souza' }).getByRole('button', { name: 'Abrir no aplicativo' }).click();
  const message = customer.locator('page-detail-mensagem-empresa');
  await expect(message.getByText('Pizza em dobro')).toBeVisible();
  await expect(message.locator('img')).toHaveAttribute('src', /mensagens_empresa/);
  await expectAccessible(customer);
  await message.getByText('Quero receber mensagens e promoções').click();
  // The switch is stored after the click has returned, hence the poll on her document.
  await expect.poll(() => findMaria(platform)?.['recebeMensagens']).toBe(false);
  // Without another message she finds the switch among her data.
  await customer.goto('/centro');
  await customer.getByRole('button', { name: 'Abrir menu' }).click();
  await customer.getByRole('button', { name: 'Minha conta' }).click();
  await expect(customer.getByRole('switch', { name: 'Quero receber mensagens' })).not.toBeChecked();
  await expectAccessible(customer);

  await page.getByRole('button', { name: /^Cadastradas/ }).click();
  await page.getByText('Histórico').click();
  // The history counts the customers reached. This first sending names 1, and the second below
  // names 0, because she has refused messages in between.
  await page.getByRole('button', { name: /Pizza em dobro.*Envio\(s\): 1 cliente/ }).click();
  await page.getByRole('button', { name: 'Reenviar' }).click();
  await expect(editor.getByLabel('Título')).toHaveValue('Pizza em dobro');
  await send(page, 'Enviar agora');
  await expect(page.getByRole('button', { name: /Pizza em dobro.*Envio\(s\): 0 cliente/ })).toBeVisible();
  // The outbox still holds just the first message for her, so the refusal holds for what is sent
  // and not only for the count shown.
  expect(received()).toHaveLength(1);
});

test('the bot answers in the words that the business has given it', async ({ page, platform }) => {
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Configurações');
  await page.getByRole('button', { name: /^WhatsApp/ }).click();
  const subject = page.locator('section', { hasText: 'sobre formas de pagamento?' });
  await subject.getByRole('button', { name: 'Alterar' }).click();
  const editor = page.locator('page-bot-whatsapp');
  const answer = editor.getByRole('textbox', { name: 'Resposta' });
  await expect(answer).toHaveValue('Aceitamos Pix, dinheiro e maquininha de cartão');
  await answer.fill('Só Pix, ');
  // Puts the customer's name behind the typed text. The bot later fills it in, and 'Só Pix, '
  // arrives as 'Só Pix, Maria'.
  await editor.getByRole('button', { name: 'Nome' }).click();
  await editor.getByRole('button', { name: 'Adicionar outra mensagem' }).click();
  await editor.getByRole('button', { name: 'Salvar' }).click();
  // The message just added is empty, and that alone keeps the editor open.
  await expect(editor.getByText('Obrigatório')).toBeVisible();
  await expectAccessible(page);
  // Two boxes share the label by now, and the empty one is the last.
  await answer.last().fill('A chave vai com o pedido.');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);
  await expectAccessible(page);
  await subject.getByRole('button', { name: 'Alterar' }).click();
  await expect(answer).toHaveCount(2);

  await page.goto(`/caixa-de-saida?chave=${platform.outbox.key}`);
  await page.getByText('Escrever à empresa pelo WhatsApp').click();
  const customer = page.locator('form', { hasText: 'Mensagem' });
  // The question asks about cards and not in the words of the subject's title, yet it must get the
  // answer just written for payment. Each of its two parts arrives as a message of its own.
  await customer.getByLabel('Mensagem').fill('Aceitam cartão?');
  await customer.getByRole('button', { name: 'Enviar' }).click();
  await expect(page.getByRole('cell', { name: 'Só Pix, Maria' })).toBeVisible();
  await expect(page.getByRole('cell', { name: 'A chave vai com o pedido.' })).toBeVisible();
});

/**
 * Needs the editor to be open already with its fields filled in. It confirms the question, waits
 * for the news that the message goes out and closes that news, so that the caller can go on in the
 * page behind.
 */
async function send(page: Page, button: string): Promise<void> {
  await page.locator('page-edit-mensagem-empresa').getByRole('button', { name: button }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('A mensagem será enviada agora mesmo!')).toBeVisible();
  await page.getByRole('button', { name: 'Fechar', exact: true }).click();
}

/**
 * The account gives the uid under which her data at Centro is kept. The account must exist, while
 * her document may be absent, which is why callers read it with a question mark.
 */
function findMaria({ accounts, documents }: Platform) {
  const { uid } = accounts.find('email', 'maria@cantina.com')!;
  return documents.get(`locais/centro/usuarios/${uid}`);
}
