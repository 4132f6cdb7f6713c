/*
 * Takes one coupon through its whole life: the manager makes it, a customer applies it at the
 * checkout, and the manager sees who used it. Between the customer's steps the test writes
 * straight into the documents, in place of changes made by others, and the open checkout has to
 * follow. The order of those writes matters, as each one sets up the state that the next tap
 * meets.
 */
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsManager, enterCheckout, openFromMenu } from './people';
import { expect, test } from './walk';

test('a coupon for first orders is made, used by a customer, and shows who has used it', async ({
  page,
  browser,
  platform,
}) => {
  const { documents } = platform;
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Cupons de Desconto');
  await page.getByRole('button', { name: 'Cadastrar cupom' }).click();
  const editor = page.locator('page-edit-desconto');
  // The space is there to be refused on saving; the preview below shows the code as typed all the
  // same.
  await editor.getByLabel('Personalizar Código').fill('ESTREIA 10');
  await editor.getByLabel('Valor do desconto').fill('10');
  await editor.getByLabel('Válido até').click();
  // No day is picked, so the date picker's own suggestion is taken, and the preview has to call
  // that today.
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await editor.getByLabel('Quantidade disponível').fill('50');
  await editor.getByText('Desconto apenas na primeira compra').click();
  await expect(editor).toContainText('Você ganhou 10% de desconto no primeiro pedido, com o código ESTREIA 10.');
  await expect(editor).toContainText('Válido somente hoje!');
  await expectAccessible(page);
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('O código não pode ter espaços.')).toBeVisible();
  await editor.getByLabel('Personalizar Código').fill('ESTREIA');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Seus clientes serão notificados.')).toBeVisible();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(page.getByRole('button', { name: /ESTREIA.*nenhum cliente utilizou/ })).toBeVisible();

  const phone = await browser.newPage();
  await enterCheckout(phone, 'joao@cantina.com');
  const checkout = phone.locator('page-pedido-cliente');
  await checkout.getByLabel('Para retirar').click();
  await checkout.getByRole('button', { name: 'Continuar' }).click();
  // A locator is looked up anew at each use, so this one serves both for the discount appearing
  // and for it vanishing.
  const received = checkout.getByText('Você recebeu 10% de desconto');
  const apply = async () => {
    // Typed in small letters although the coupon is stored as ESTREIA, so the case must not
    // matter.
    await checkout.getByLabel('Possui Cupom?').fill('estreia');
    await checkout.getByRole('button', { name: 'Aplicar Desconto' }).click();
    await expect(received).toBeVisible();
  };
  await apply();
  // The business switches it off, and changes its mind.
  const [coupon] = documents.find('locais/centro/cupons_desconto', { where: { codigo: 'ESTREIA' } });
  documents.update(`locais/centro/cupons_desconto/${coupon!.id}`, { on: false });
  // The discount has to go without the customer touching anything.
  await expect(received).toHaveCount(0);
  documents.update(`locais/centro/cupons_desconto/${coupon!.id}`, { on: true });
  await apply();
  await checkout
    .locator('ion-select')
    .filter({ has: phone.getByLabel('Forma de Pagamento') })
    .click();
  await phone.locator('ion-action-sheet').getByText('Dinheiro').click();
  // Others use it up, and one of their orders comes to nothing.
  documents.update(`locais/centro/cupons_desconto/${coupon!.id}`, { qntUtilizado: 50 });
  // The phone may hear of it a moment after the tap.
  await expect(async () => {
    await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
    // count does not wait, so the alert has to be there first. Each pass answers "Não" before it
    // judges the total, which leaves no order and no open alert behind for the next pass.
    await phone.locator('ion-alert').waitFor();
    const whole = phone.locator('ion-alert').getByText('otal: R$ 12,00');
    const asked = await whole.count();
    await phone.getByRole('button', { name: 'Não' }).click();
    expect(asked).toBe(1);
  }).toPass();
  // 49 of 50 leaves exactly one use, which the order at the end takes.
  documents.update(`locais/centro/cupons_desconto/${coupon!.id}`, { qntUtilizado: 49 });
  await apply();
  // He has ordered by the same phone before, without his account.
  const earlier = 'locais/centro/pedidos/sem-cadastro';
  // The earlier order carries no account, just a phone number, so that number is what the refusal
  // can go by.
  documents.set(earlier, { status: 'Finalizado', cliente_solicitou: true, cliente: { celular: '(41) 98888-0002' } });
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await phone.getByRole('button', { name: 'Sim' }).click();
  await expect(phone.getByText('Cupom válido somente no primeiro pedido!')).toBeVisible();
  await phone.locator('ion-alert').getByText('Fechar').click();
  await expect(checkout.locator('ion-footer')).toContainText('12,00');
  documents.remove(earlier);
  await apply();
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await phone.getByRole('button', { name: 'Sim' }).click();
  await expect(phone.getByText('Agradecemos pela preferência')).toBeVisible();

  await page.getByRole('button', { name: 'Código ESTREIA' }).click();
  await page.getByRole('button', { name: 'Uso do Cupom', exact: true }).click();
  const uses = page.locator('page-detail-utilizacao-cupom');
  // One use is listed although the counter was set to 49 by hand, so the list does not rest on
  // qntUtilizado.
  await expect(uses).toContainText('Uso do Cupom (1)');
  await expect(uses).toContainText('João Lima');
  await expectAccessible(page);

  // Nobody has to confirm his phone, but the staff sees who else has had it brought there.
  const endereco_entrega = { logradouro: 'Rua Sete', numero: '7', bairro: 'Centro' };
  for (const nome of ['Zé Lima', 'Zeca']) {
    const order = placeOrder(platform, nome, ['Tiramisù']);
    const cliente = { uid: nome, nome };
    // Both orders share address and coupon but differ in customer, which is what makes the first
    // one show up in the details of the second.
    documents.update(order, { tipo: 'Entregar', endereco_entrega, cliente, cupomId: coupon!.id, cupom: 3 });
  }
  await page.goto('/');
  await page.locator('cartao-pedido').filter({ hasText: 'Zeca' }).click();
  await expect(page.getByText('O cupom também veio a este endereço')).toBeVisible();
  await expect(page.locator('cupom-no-endereco')).toContainText('Zé Lima');
});
