/*
 * Covers what a customer can do with her orders afterwards: order again, carry on with one on
 * another device, and rate one. Each test starts from the same finished order, and a second or
 * third browser page stands for another device or another person. In the last test the rating
 * travels from the customer to the staff and on to an anonymous reader, whose average and count
 * must follow when it is hidden.
 */
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsCustomer, enterAsManager, enterCheckout, openFromMenu } from './people';
import { expect, test } from './walk';

// Every test starts with one paid and finished order of a cannoli, listed at R$ 30,00.
test.beforeEach(({ platform }) => {
  const pedido = placeOrder(platform, 'Maria Souza', ['Cannoli']);
  platform.documents.update(pedido, { pago: true });
  platform.documents.update(pedido, { status: 'Finalizado' });
});

test('an old order is ordered again in three taps, at what the menu says today', async ({ page, platform }) => {
  const { documents } = platform;
  const [cannoli] = documents.find('locais/centro/produtos', { where: { nome: 'Cannoli' } });
  // The price is raised after the order was placed: the old order must still show R$ 30,00, while
  // its repetition costs R$ 33,00.
  documents.update(`locais/centro/produtos/${cannoli!.id}`, { preco: '33,00' });
  await enterAsCustomer(page, 'maria@cantina.com');
  await openFromMenu(page, 'Meus Pedidos');
  const antigo = page.getByRole('button', { name: /^Finalizado Está pago R\$ 30,00 Retirou/ });
  await expect(antigo).toBeVisible();
  await expectAccessible(page);
  await antigo.click();
  await page.getByRole('button', { name: 'Repetir pedido' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.locator('page-pedido-cliente')).toContainText('R$ 33,00');
});

test('an order that was begun on one device is finished on another', async ({ page, browser }) => {
  await enterCheckout(page, 'maria@cantina.com');
  await expect(page.locator('page-pedido-cliente')).toContainText('R$ 12,00');
  // A page opened from the browser shares no cookies or storage with the first one, so the order
  // begun there can't be found in anything the first page kept locally.
  const outro = await browser.newPage();
  await enterAsCustomer(outro, 'maria@cantina.com');
  await openFromMenu(outro, 'Meus Pedidos');
  await outro.getByRole('button', { name: /^Em cadastro/ }).click();
  await expect(outro.locator('page-pedido-cliente')).toContainText('R$ 12,00');
});

test('a rating is answered and hidden, and what customers read follows', async ({ page, browser, platform }) => {
  // A second rating with 5 stars and no comment makes the average move: (5 + 2) / 2 gives the 3,5
  // expected below, and once the 2 is hidden, 5,0 remains.
  platform.documents.set('locais/centro/avaliacoes/outra', {
    estrelas: 5,
    comentario: null,
    usuario: { uid: 'outro' },
  });
  const equipe = await browser.newPage();
  await Promise.all([enterAsManager(equipe), enterAsCustomer(page, 'maria@cantina.com')]);
  await openFromMenu(page, 'Meus Pedidos');
  await page.getByRole('button', { name: /^Finalizado/ }).click();
  await page.getByRole('button', { name: 'Avaliar pedido' }).click();
  const avaliacao = page.locator('page-avaliacao');
  // Sending without stars must be refused; the comment is not what is missing, as the other rating
  // shows that it may be empty.
  await avaliacao.getByRole('button', { name: 'Enviar avaliação' }).click();
  await expect(avaliacao.getByText('Obrigatório')).toBeVisible();
  // `force` skips the checks that the radio button is visible and can receive the click, which
  // matter when stars are drawn over it.
  await avaliacao.getByRole('radio', { name: '2 estrelas' }).check({ force: true });
  await avaliacao.getByLabel('Comentário').fill('Chegou frio.');
  await expectAccessible(page);
  await avaliacao.getByRole('button', { name: 'Enviar avaliação' }).click();
  await page.getByRole('button', { name: 'Fechar' }).last().click();
  await expect(avaliacao).toHaveCount(0);
  // A rated order can't be rated a second time.
  await expect(page.getByRole('button', { name: 'Avaliar pedido' })).toHaveCount(0);

  await openFromMenu(equipe, 'Gestão', 'Avaliações');
  const linha = equipe.locator('page-avaliacoes ion-item', { hasText: 'Maria Souza' });
  await expect(linha).toContainText('Não respondida');
  await linha.click();
  await equipe.getByRole('button', { name: 'Responder' }).click();
  await equipe.getByLabel('Sua resposta').fill('Desculpe! O próximo é por nossa conta.');
  await equipe.getByRole('button', { name: 'Enviar resposta' }).click();
  await equipe.getByRole('button', { name: 'Fechar' }).last().click();
  // The exact match is needed because "Não respondida" contains the same word, and a loose search
  // ignores upper and lower case. It would pass before the answer had arrived.
  await expect(linha.getByText('Respondida', { exact: true })).toBeVisible();
  await expectAccessible(equipe);

  const leitor = await browser.newPage();
  await leitor.goto('/centro');
  await leitor.getByRole('button', { name: 'Avaliações: 3,5' }).first().click();
  await expect(leitor.getByText('Chegou frio.')).toBeVisible();
  await expect(leitor.getByText('2 avaliações')).toBeVisible();
  // The reader keeps the list open meanwhile, so the rating has to vanish from it without a
  // reload. For the staff the row stays, marked as hidden.
  await linha.click();
  await equipe.getByRole('button', { name: 'Ocultar para os clientes' }).click();
  await expect(leitor.getByText('1 avaliação')).toBeVisible();
  await expect(leitor.getByText('Chegou frio.')).toHaveCount(0);
  await expect(linha).toContainText('Não exibe para o cliente');
  await leitor.getByRole('button', { name: 'Fechar' }).click();
  await expect(leitor.getByRole('button', { name: 'Avaliações: 5,0' }).first()).toBeVisible();
});
