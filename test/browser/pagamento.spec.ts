/*
 * Takes orders through the checkout with card, PIX and cash, and checks the screen against the
 * acquirer's list of charges. The tests steer the acquirer through `platform.adquirente`:
 * `proximo` decides the next charge, and `pagarPix` pays one that is waiting. Most walks enter the
 * checkout, choose collection and a payment, and then call `order`, which confirms but does not
 * wait for the result. The last one starts from a stored order and closes it as the manager.
 * Settings and points are written before the page that depends on them is opened.
 */
import { FormaPagamentoTipo } from '../../app/core/business-document/local';
import { Cobrancas } from '../../platform/business/payment/cobrancas';
import { placeOrder } from './orders';
import { enterAsManager, enterCheckout, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test('a card is refused, then charged once although the answer was lost, and that is one sale', async ({
  page,
  platform: { adquirente, documents, outbox },
}) => {
  // This triples the time limit, as the walk enters a card and sends the order twice.
  test.slow();
  documents.update('locais/centro', { 'config.facebookConfig': { pixel: '1' } });
  const vendas: string[] = [];
  // The function is exposed before the first page loads, so it is there whenever a page calls
  // `fbq`. It runs in the test's own process, which lets it fill `vendas`; events other than a
  // purchase are dropped.
  await page.exposeFunction('fbq', (_: string, evento: string) => evento === 'Purchase' && vendas.push(evento));
  await enterCheckout(page, 'maria@cantina.com');
  await chooseToCollect(page, 'Pagamento pelo app');
  await page.getByRole('button', { name: 'Adicionar cartão' }).click();
  const editor = page.locator('page-edit-cartao');
  // Nobody types before the screen stands still.
  await editor.getByLabel('CPF/CNPJ').click();
  await editor.getByLabel('CPF/CNPJ').pressSequentially('52998224725');
  await expect(editor.getByLabel('CPF/CNPJ')).toHaveValue('529.982.247-25');
  await editor.getByRole('button', { name: 'Continuar' }).click();
  await editor.getByText('Cartão de crédito').click();
  await editor.getByLabel('Número').pressSequentially('5555555555554321');
  await editor.getByLabel('Data de Vencimento').pressSequentially('1230');
  await editor.getByLabel('CVV').pressSequentially('987');
  await editor.getByRole('button', { name: 'Adicionar', exact: true }).click();
  await expect(editor).toHaveCount(0);

  await page.getByLabel('Código de segurança (CVV)').fill('987');
  adquirente.proximo = 'recusado';
  // The wait is started before the order and awaited after it. Begun later, it could miss a
  // request that has already left.
  const cobranca = page.waitForRequest('**/pagamento-online/pagar');
  await order(page);
  expect((await cobranca).postDataJSON()).toMatchObject({ deviceId: expect.stringContaining('aparelho-') });
  await expect(page.getByText('O cartão foi recusado.')).toBeVisible();
  await page.locator('ion-alert').getByText('Fechar').click();
  // The old message has to be gone before the next order, because `order` looks for its
  // confirmation in any `ion-alert`.
  await expect(page.locator('ion-alert')).toHaveCount(0);

  adquirente.proximo = 'semResposta';
  await order(page);
  await expect(page.getByText('O pedido já foi pago!')).toBeVisible();
  // The newest charge comes first. Two entries mean that the lost answer led to no further charge:
  // one was refused, one was paid. The purchase event, too, was reported once.
  expect(adquirente.cobrancas().map(({ situacao }) => situacao)).toEqual(['paga', 'recusada']);
  expect(vendas).toHaveLength(1);
  // The set folds equal texts into one, so a notice sent to several recipients counts once. A
  // different text about Maria, for example for the refused attempt, would make the comparison
  // fail.
  const avisos = new Set(
    outbox
      .list()
      .filter(({ text }) => text.includes('Maria'))
      .map(({ text }) => text),
  );
  expect([...avisos]).toEqual([expect.stringContaining('Novo pedido de Maria')]);
});

test('an order waits for its PIX, reaches the business the moment it is paid, and is refunded when rejected', async ({
  page,
  platform,
}) => {
  platform.documents.update('locais/centro', { 'config.cpfObrigatorioPedido': true });
  await enterCheckout(page, 'joao@cantina.com');
  await chooseToCollect(page, 'Transferência por PIX');
  // The receipt is for the company that he works for.
  await page.getByLabel('CPF/CNPJ para nota').pressSequentially('11222333000181');
  await order(page);
  const detail = page.locator('page-detail-pedido');
  await expect(detail.getByText('Aguardando pagamento')).toBeVisible();
  const { uid } = platform.accounts.find('email', 'joao@cantina.com')!;
  // The company's number belongs to this order's receipt, so it must not be kept in the customer's
  // own record.
  expect(platform.documents.get(`locais/centro/usuarios/${uid}`)).not.toHaveProperty('cnpj');
  await detail.getByRole('button', { name: 'Copiar chave PIX' }).click();
  const [pix] = platform.adquirente.cobrancas();
  platform.adquirente.pagarPix(pix!.id);
  // Paying changes the charge at the acquirer; this call is what tells the platform about it. The
  // open page must then move from waiting to paid without a reload.
  new Cobrancas(platform).avisar('centro', pix!.id);
  await expect(page.getByText('O pedido já foi pago!')).toBeVisible();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(detail.getByText('O pedido está pago')).toBeVisible();
  await expect(detail.getByText('Novo', { exact: true })).toBeVisible();

  const where = { forma_pagamento: FormaPagamentoTipo.pixOnline };
  const [pedido] = platform.documents.find('locais/centro/pedidos', { where });
  // The status is written straight to the document, as if the business had rejected the order. The
  // refund must follow from that change and show on the detail that is still open.
  platform.documents.update(`locais/centro/pedidos/${pedido!.id}`, { status: 'Rejeitado' });
  await expect(detail.getByText('O pagamento foi estornado')).toBeVisible();
  await detail.getByRole('button', { name: 'Fechar' }).click();
  await openFromMenu(page, 'Meus Pedidos');
  await expect(page.getByRole('button', { name: /^Rejeitado R\$/ })).toBeVisible();
});

test('whoever has spent his points elsewhere hears of it, and pays the new total by PIX', async ({
  page,
  platform: { accounts, documents },
}) => {
  const joao = `locais/centro/usuarios/${accounts.find('email', 'joao@cantina.com')!.uid}`;
  documents.update('locais/centro', { fidelidade: { on: true, valPto: 1, descPt: 1, limDes: 5 } });
  // Five points take 5 off a bill of 12, which gives the 7,00 expected below. With the 2 points
  // left later, the total becomes 10,00.
  documents.update(joao, { score: 5 });
  await enterCheckout(page, 'joao@cantina.com');
  await chooseToCollect(page, 'Transferência por PIX');
  const total = page.locator('page-pedido-cliente ion-footer');
  await expect(total).toContainText('7,00');
  await page.getByRole('button', { name: 'Fazer pedido' }).click();
  // `order` is not used here, since the points have to change between the question and its
  // confirmation. Waiting for the alert makes sure that the 7,00 was already on offer.
  await page.locator('ion-alert').waitFor();
  documents.update(joao, { score: 2 });
  await page.locator('ion-alert').getByText('Sim', { exact: true }).click();
  await expect(page.getByText('Falha ao fazer o pedido')).toBeVisible();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(total).toContainText('10,00');
  await order(page);
  await expect(page.locator('page-detail-pedido').getByText('Aguardando pagamento')).toBeVisible();
});

test('an order that was to be paid in cash leaves the kitchen until its PIX is paid, and says that it has gone back', async ({
  page,
  platform: { adquirente, documents },
}) => {
  await enterCheckout(page, 'joao@cantina.com');
  await chooseToCollect(page, 'Dinheiro');
  await order(page);
  await page.locator('ion-alert').getByText('Fechar').click();
  const detail = page.locator('page-detail-pedido');
  await expect(detail.getByText('Novo', { exact: true })).toBeVisible();
  await detail.getByRole('button', { name: 'Editar' }).click();
  await page.getByRole('button', { name: 'Salvar Produtos' }).click();
  await page.locator('page-pedido-cliente').getByText('Pagamento').last().click();
  // Collection was chosen with the first order, so the payment step is opened directly and only
  // the form of payment changes.
  await choosePayment(page, 'Transferência por PIX');
  await page.getByRole('button', { name: 'Salvar pedido' }).click();
  await page.locator('ion-alert').getByText('Sim', { exact: true }).click();
  await expect(detail.getByText('Aguardando pagamento')).toBeVisible();
  await expect(detail.getByText('Leia o QR Code')).toBeVisible();

  // He has paid, and it is called off before anybody hears of that.
  adquirente.pagarPix(adquirente.cobrancas()[0]!.id);
  const [pedido] = documents.find('locais/centro/pedidos', { where: { status: 'Aguardando pagamento' } });
  documents.update(`locais/centro/pedidos/${pedido!.id}`, { status: 'Cancelado' });
  await expect(detail.getByText('O pagamento foi estornado')).toBeVisible();
});

test('what was paid in the app, or is to be paid there, nobody closes as paid in another way', async ({
  page,
  platform,
}) => {
  const pedido = placeOrder(platform, 'Maria Souza');
  const pago = { status: 'Pronto para retirar', pago: true, forma_pagamento: 'Pagamento automático via PIX' };
  platform.documents.update('locais/centro', { 'config.financeiroConfig': null, 'config.permiteAcrescimoJuros': true });
  platform.documents.update(pedido, pago);
  await enterAsManager(page);
  await page.locator('cartao-pedido', { hasText: 'Maria Souza' }).click();
  await page.locator('page-detail-pedido ion-footer').getByRole('button', { name: 'Finalizar' }).click();
  const closing = page.locator('page-finaliza-pedido');
  const forma = closing.locator('escolha-da-forma ion-select');
  await expect(forma).toContainText('Pagamento automático via PIX');
  // The form of payment is shown but cannot be changed, because the money has already come in
  // through the app.
  await expect(forma).toHaveClass(/select-disabled/);
  await closing.getByLabel('Desconto').fill('5,50');
  // A discount of 5,50 on a paid order has to be given back, so the footer announces that amount
  // as a refund. `\s` also matches the no-break space that currency formatting puts after R$.
  await expect(closing.locator('ion-footer')).toContainText(/Estorno pelo app\s*R\$\s5,50/);
  await closing.getByLabel('Desconto').fill('');

  // The order changes under the open closing screen: it is now unpaid but still meant for the app.
  // The split below is the other way in which it might be closed as cash.
  platform.documents.update(pedido, { pago: false, forma_pagamento: 'Pagamento online no celular' });
  await closing.getByRole('button', { name: 'Adicionar mais' }).click();
  const split = page.locator('page-forma-pagamento-pedido');
  // The two parts add up to 30, the whole value that `placeOrder` gives the order.
  for (const valor of ['10', '20']) {
    await split.locator('ion-select').first().click();
    await page.locator('ion-action-sheet').getByText('Dinheiro').click();
    // The sheet must have left the screen before the amount is typed, and before the next round
    // looks for Dinheiro in a sheet again.
    await expect(page.locator('ion-action-sheet')).toHaveCount(0);
    await split.getByLabel('Valor').fill(valor);
    await split.getByRole('button', { name: 'Adicionar', exact: true }).click();
  }
  await split.getByRole('button', { name: 'Confirmar' }).click();
  await closing.getByRole('button', { name: 'Excluir formas de pagamento' }).click();
  // Removing the split restores the payment in the app; the cash entered in between must not
  // remain.
  await expect(forma).toContainText('Pagamento online no celular');
});

async function chooseToCollect(page: Page, payment: string): Promise<void> {
  const checkout = page.locator('page-pedido-cliente');
  await checkout.getByText('Para retirar').click();
  await checkout.getByRole('button', { name: 'Continuar' }).click();
  await choosePayment(page, payment);
}

async function choosePayment(page: Page, payment: string): Promise<void> {
  await page.locator('etapa-pagamento ion-select').first().click();
  await page.locator('ion-action-sheet').getByText(payment).click();
}

async function order(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Fazer pedido' }).click();
  await page.locator('ion-alert').getByText('Sim', { exact: true }).click();
}
