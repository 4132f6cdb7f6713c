/*
 * Takes orders through the checkout, as a guest or signed in, for delivery or to be fetched, on
 * the units centro and norte. Most tests fill a cart through the pages and then change the shop's
 * documents behind the customer's back, to see that the open checkout follows or asks again before
 * it charges another amount. fillCart ends with closeCart, which leads from the menu into the
 * checkout; fillCheckout then enters a guest up to the last button. Tests that reload call
 * closeCart once more to get back to where they were.
 */
import type { Usuario } from '../../app/accounts/usuario';
import { somarDias } from '../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../app/core/time/fuso';
import { ultimoTurno } from '../../platform/business/hours/turno';
import type { Platform } from '../../platform/platform';
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterCheckout, openFromMenu, signInByEmail } from './people';
import { expect, test, type Locator, type Page } from './walk';

test('somebody without an account orders for delivery, and loses nothing when he leaves on the way', async ({
  page,
}) => {
  await fillCart(page, 'centro', 'Salada Caesar');
  await page.getByRole('button', { name: 'Continuar sem cadastro' }).dblclick();
  const checkout = page.locator('page-pedido-cliente');
  await checkout.getByLabel('Para entregar').click();
  // The digit has to be dropped while the rest of the name stays, with a single space between the
  // two words.
  await checkout.getByLabel('Nome completo').fill('Nina 2 Alves');
  await expect(checkout.getByLabel('Nome completo')).toHaveValue('Nina Alves');
  await checkout.getByRole('button', { name: 'Continuar' }).click();
  await expect(checkout.getByText('Campo obrigatório')).toBeVisible();
  await checkout.getByLabel('Celular').pressSequentially('41988887777');
  await expectAccessible(page);
  // The form is still incomplete here. After the reload the phone number has to be back all the
  // same, in its formatted shape.
  await page.reload();
  await closeCart(page);
  await checkout.getByRole('button', { name: 'Identifique-se' }).click();
  await expect(checkout.getByLabel('Celular')).toHaveValue('(41) 98888-7777');
  await checkout.getByRole('button', { name: 'Continuar' }).click();

  const address = page.locator('page-edit-endereco');
  await address.getByLabel('CEP').pressSequentially('80010040');
  // The bairro arrives after the CEP has been looked up. Saving before that could send an address
  // without it.
  await expect(address.getByLabel('Bairro')).toHaveValue('Centro');
  await address.getByLabel('Número').fill('45');
  // Going back comes too late now.
  await address.getByRole('button', { name: 'Salvar' }).evaluate((save: HTMLElement) => {
    save.click();
    document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    history.back();
  });
  await expect(address).toHaveCount(0);
  await expect(total(page)).toHaveText(/37,00/);

  await checkout.getByRole('button', { name: 'Continuar' }).click();
  await checkout.getByLabel('Possui Cupom?').fill('bemvindo');
  await checkout.getByRole('button', { name: 'Aplicar Desconto' }).click();
  await expect(checkout.getByText('Você recebeu 10% de desconto')).toBeVisible();
  await open(page, 'Forma de Pagamento');
  await drum(page.locator('ion-action-sheet').getByText('Transferência por PIX'));
  await expect(checkout.getByLabel('Forma de Pagamento, Transferência por PIX')).toBeVisible();
  await choose(page, 'Forma de Pagamento', 'Dinheiro');
  // The field reads the digits as cents, so 5000 means 50,00. With a total of 33,30 the order
  // later shows a change of 16,70.
  await checkout.getByLabel(/^Troco/).pressSequentially('5000');
  await expectAccessible(page);
  await checkout.getByRole('button', { name: 'Voltar' }).click();
  await expect(checkout).toHaveCount(0);

  await page.reload();
  await closeCart(page);
  // The coupon takes 10% off the whole 37,00, delivery included: 37,00 less 3,70 is 33,30. Coupon
  // and payment have to survive both the way back and the reload.
  await expect(total(page)).toHaveText(/33,30/);
  // Both the button and the answer are tapped twice, and the order still has to go through once.
  await checkout.getByRole('button', { name: 'Fazer pedido' }).dblclick();
  await page.getByRole('button', { name: 'Sim' }).dblclick();
  await expect(page.getByText('Agradecemos pela preferência')).toBeVisible();
  await page.locator('ion-alert').getByText('Fechar').click();
  const detail = page.locator('page-detail-pedido');
  await expect(detail.getByText('Novo', { exact: true })).toBeVisible();
  await expect(detail).toContainText(/Troco\s*R\$\s16,70/);
  await detail.getByRole('button', { name: 'Fechar' }).click();
  await expect(page.getByRole('button', { name: /^1 item/ })).toHaveCount(0);
});

test('a customer pays a part with points, and fetches the order on another day', async ({ page }) => {
  // Somebody has set his phone by hand.
  await page.addInitScript(() => {
    const certo = Date.now;
    Date.now = () => certo() + 9 * 24 * 60 * 60 * 1000;
  });
  await fillCart(page, 'norte', 'Salada Caesar');
  await signInByEmail(page, 'joao@cantina.com');

  const checkout = page.locator('page-pedido-cliente');
  await checkout.getByLabel('Para retirar').click();
  await expect(total(page)).toHaveText(/26,00/);
  await checkout.getByText('Agendar para retirar?').click();
  await choose(page, 'Agendar para quando?', 'Outro horário/dia');
  // The days on offer depend on when the test runs. The comma stands in for any of them, and
  // choose takes the first that fits.
  await choose(page, 'Agendar para qual dia?', /,/);
  // A day without a time is not enough, so this first attempt has to be turned down with a note at
  // the field.
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(checkout.getByText('Obrigatório')).toBeVisible();
  // The wait is set up before the choice that causes the write. Reloading earlier could cut the
  // write off, and the schedule would be missing for a reason that has nothing to do with the app.
  const scheduled = page.waitForResponse(/:commit/);
  await choose(page, 'Escolha o horário', 'Entre 19:00 e 20:00');
  await scheduled;
  await page.reload();
  await closeCart(page);
  await expect(checkout).toContainText('entre 19:00 e 20:00');
  await checkout.getByRole('button', { name: 'Pagamento' }).click();
  await choose(page, 'Forma de Pagamento', 'Maquininha de cartão');
  await choose(page, 'Escolha o cartão para maquininha', 'Débito Visa');

  // He looks into another app, and the phone ends this one.
  const saved = page.waitForResponse(/:commit/);
  // The event alone has to make the app save. The payment is not chosen again after the reload, so
  // the order can go through only if it was stored here.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await saved;
  await page.reload();
  await closeCart(page);
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Agradecemos pela preferência')).toBeVisible();
  await expect(page.locator('page-detail-pedido').getByText('Agendado', { exact: true })).toBeVisible();
});

test('the staff reads who writes about his order without an account, for which nobody promises a reward', async ({
  page,
  platform: { documents },
}) => {
  const [salada] = documents.find('locais/centro/produtos', { where: { nome: 'Salada Caesar' } });
  // The product does earn a reward, so a missing line about it further down is due to the customer
  // having no account.
  documents.update(`locais/centro/produtos/${salada!.id}`, { fidelidade: { acumular: true, trocar: false } });
  await fillCart(page, 'centro', 'Salada Caesar');
  const checkout = await fillCheckout(page);
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.locator('ion-alert').getByText('Fechar').click();
  const detail = page.locator('page-detail-pedido');
  // Waiting for the detail to be filled comes first. On a page that is still empty, the check for
  // a missing text would pass at once.
  await expect(detail.getByText('Data e hora do pedido')).toBeVisible();
  await expect(detail.getByText(/acumular/)).toHaveCount(0);
  await detail.getByRole('button', { name: 'Enviar Mensagem' }).click();
  // A function, so that each round of the poll searches again. "Otto Reis" is the name that
  // fillCheckout enters.
  const escritas = () => documents.find('locais/centro/chats', { where: { nomeCliente: 'Otto Reis' } });
  await expect.poll(() => escritas().length).toBe(1);
});

test('an app that is closed the moment its order is placed does not order again', async ({ page }) => {
  await fillCart(page, 'centro', 'Salada Caesar');
  const checkout = await fillCheckout(page);
  // route.fetch lets the write reach the server. If it carries the status "Novo", the page is left
  // before the answer gets back to it, so the order exists but the app was not told. Other writes
  // get their answer as usual.
  await page.route('**/*:commit*', async (route) => {
    const response = await route.fetch();
    if (route.request().postData()?.includes('"stringValue":"Novo"')) await page.goto('about:blank');
    else await route.fulfill({ response });
  });
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.waitForURL('about:blank');
  // From here on writes must pass freely, or the next order with this status would send the page
  // away again.
  await page.unroute('**/*:commit*');

  await page.goto('/centro');
  await closeCart(page);
  // Nobody presses "Fazer pedido" this time. The app has to find out by itself that the order was
  // placed, thank for it and empty the cart.
  await expect(page.getByText('Agradecemos pela preferência')).toBeVisible();
  await page.locator('ion-alert').getByText('Fechar').click();
  await page.locator('page-detail-pedido').getByRole('button', { name: 'Fechar' }).click();
  await expect(page.getByRole('button', { name: /^1 item/ })).toHaveCount(0);
});

test('whoever has ordered the last ones can still change the order', async ({ page }) => {
  await fillCart(page, 'norte', 'Tiramisù', 8);
  const checkout = await fillCheckout(page);
  // The order is edited only after the stock has been booked. Before that the units would still be
  // free, and the test would not show that an order may keep what it holds itself.
  const taken = page.waitForResponse(/estoque\/pedidos/);
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.locator('ion-alert').getByText('Fechar').click();
  await taken;
  await page.locator('page-detail-pedido').getByRole('button', { name: 'Editar' }).click();
  await page.getByRole('button', { name: 'Salvar Produtos' }).click();
  // Eight units at 22,00 make 176,00, so none was taken away while the order was opened for
  // editing.
  await expect(total(page)).toHaveText(/176,00/);
  await checkout.getByRole('button', { name: 'Salvar pedido' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Agradecemos pela preferência')).toBeVisible();
});

test('a closed shop takes an order for another day, and no longer asks for one once it is open', async ({
  page,
  platform: { documents },
}) => {
  // The latest shift is what decides whether the shop is open. The same document is closed, opened
  // and closed again below, so its path is kept.
  const turno = `locais/centro/horarios_caixa/${ultimoTurno(documents, 'centro')!.id}`;
  documents.update(turno, { status: 'Fechado', termino: new Date(), fechouAuto: false });
  await fillCart(page, 'centro', 'Salada Caesar');
  const checkout = await fillCheckout(page);
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await expect(checkout.getByLabel('Agendar para qual dia?')).toBeVisible();

  // The page is not reloaded: the question for a day has to vanish as soon as the shift is open.
  documents.update(turno, { status: 'Aberto', termino: null });
  await expect(checkout.getByLabel('Agendar para qual dia?')).toHaveCount(0);
  documents.update(turno, { status: 'Fechado', termino: new Date() });
  // The bookings have to be there before the list of times is opened, since they are what makes
  // 18:00 disappear from it.
  bookAt18(documents);
  await choose(page, 'Agendar para qual dia?', /,/);
  // Opened without choosing, so that the times can be read first.
  await open(page, 'Escolha o horário');
  const horarios = page.locator('ion-action-sheet');
  // The time that is offered is checked before the one that is not, because a list that has yet to
  // fill would also lack 18:00.
  await expect(horarios).toContainText('Entre 17:00');
  await expect(horarios).not.toContainText('Entre 18:00');
  await horarios.getByText('Entre 19:00 e 20:00').click();
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.locator('page-detail-pedido').getByText('Agendado', { exact: true })).toBeVisible();
});

test('an order goes to the corrected address, at a fee that its customer has read', async ({
  page,
  platform: { accounts, documents },
}) => {
  await fillCart(page, 'centro', 'Salada Caesar');
  await signInByEmail(page, 'maria@cantina.com');
  const checkout = page.locator('page-pedido-cliente');
  await checkout.getByLabel('Para entregar').click();
  await expect(total(page)).toHaveText(/37,00/);

  const maria = `locais/centro/usuarios/${accounts.find('email', 'maria@cantina.com')!.uid}`;
  const [casa] = documents.get<Usuario>(maria)!.enderecos!;
  // The address is corrected while the checkout is open, as if from another device. The other
  // bairro has a fee of its own, which moves the total from 37,00 to 40,00.
  documents.update(maria, { enderecos: [{ ...casa, logradouro: 'Rua Nova', bairro: 'Batel' }] });
  await expect(total(page)).toHaveText(/40,00/);
  await expect(checkout).toContainText('Rua Nova, 45');

  await checkout.getByRole('button', { name: 'Pagamento' }).click();
  await choose(page, 'Forma de Pagamento', 'Dinheiro');
  const [batel] = documents.find('locais/centro/taxas_entrega', { where: { bairro: 'Batel' } });
  // The fee of 12,00 leads to 44,00, so the goods cost 32,00, and the fees before were 5,00 for
  // Centro and 8,00 for Batel.
  documents.update(`locais/centro/taxas_entrega/${batel!.id}`, { valor: '12,00' });
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  // The order must not go out silently at the new fee. The customer is asked with the new total in
  // front of him, and here he leaves the question unanswered.
  await expect(page.locator('ion-alert')).toContainText(/Novo total: R\$\s44,00/);
});

test('where nobody can work the fee out, the shop decides on the delivery if it wants to', async ({
  page,
  platform: { documents },
}) => {
  // Without an answer from the route service there is no distance, and so no fee by distance.
  await page.route('**/mapas/rotas?*', (route) => route.abort());
  await fillCart(page, 'norte', 'Salada Caesar');
  await signInByEmail(page, 'maria@cantina.com');
  const checkout = page.locator('page-pedido-cliente');
  await checkout.getByLabel('Para entregar').click();
  await page.locator('ion-alert').getByText('Fechar').click();
  // The first alert has to be gone, otherwise the check after the next click could read the old
  // one.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await checkout.getByRole('button', { name: 'Fazer pedido' }).click();
  await expect(page.locator('ion-alert')).toContainText('Não conseguimos verificar a distância para entrega.');
  await page.locator('ion-alert').getByText('Fechar').click();

  // The key with a dot names one setting inside config, so the others stay as they are.
  documents.update('locais/norte', { 'config.permitePedidoSemBairroOuKm': true });
  // The address is chosen again under the new setting, and the order is now left for the shop to
  // confirm instead of being refused.
  await choose(page, 'Endereço de Entrega', /Rua/);
  await expect(checkout.getByText('Vamos confirmar sua entrega!')).toBeVisible();
});

test('somebody without an account is told a fee also when an older app has measured the way to him', async ({
  page,
}) => {
  const rua = { logradouro: 'Rua dos Pintassilgos', numero: '10', bairro: 'Ahú', cidade: 'Curitiba', uf: 'PR' };
  const dados = { enderecos: [{ ...rua, latitude: -25.4, longitude: -49.25, distancia: 9 }] };
  // The stored data has to be there before the app starts, hence an init script. It runs in the
  // browser and cannot see the variables of the test, so the data is handed over as text.
  await page.addInitScript((anonimo) => localStorage.setItem('anonimo', anonimo), JSON.stringify(dados));
  await fillCart(page, 'norte', 'Salada Caesar');
  await page.getByRole('button', { name: 'Continuar sem cadastro' }).click();
  await page.locator('page-pedido-cliente').getByLabel('Para entregar').click();
  // A distance of 9 is already stored with the address, yet a line with the fee still has to
  // appear.
  await expect(page.locator('resumo-do-pedido')).toContainText('Taxa de Entrega:');
});

test('an address that has no place on the map is asked for, and keeps nobody from fetching the order', async ({
  page,
  platform: { accounts, documents },
}) => {
  const maria = `locais/norte/usuarios/${accounts.find('email', 'maria@cantina.com')!.uid}`;
  await fillCart(page, 'norte', 'Salada Caesar');
  await signInByEmail(page, 'maria@cantina.com');
  const checkout = page.locator('page-pedido-cliente');
  await expect(checkout.getByLabel('Para entregar')).toBeVisible();
  const [casa] = documents.get<Usuario>(maria)!.enderecos!;
  // Street and number stay, but the place on the map and the distance are taken away, as with an
  // address that was typed by hand.
  const semLugar = { ...casa, logradouro: 'Rua digitada', latitude: null, longitude: null, distancia: null };
  documents.update(maria, { enderecos: [semLugar] });
  // A locator is looked up at each use, so the same constant serves for the question here and for
  // its return after the checkout is entered again.
  const question = page.getByRole('alertdialog', { name: 'Aviso' }).getByRole('button', { name: 'Não' });
  await checkout.getByLabel('Para entregar').click();
  await question.click();
  await checkout.getByRole('button', { name: 'Voltar' }).click();
  await expect(checkout).toHaveCount(0);

  // Only the running shift has times to choose from.
  documents.update('locais/norte', { agendarCaixaFechado: false });
  await closeCart(page);
  // Delivery is still chosen from before, so the question comes back by itself on entering.
  // Answering "Não" must leave the way to fetching the order open.
  await question.click();
  await checkout.getByLabel('Para retirar').click();
  await expect(total(page)).toHaveText(/26,00/);
  await expect(checkout.getByText('Agendar para retirar?')).toBeVisible();
});

test('an order that the shop has not touched yet takes what its customer adds, and any other is left alone', async ({
  page,
  platform,
}) => {
  // placeOrder returns the path of the order, which is used below to change it.
  const feito = placeOrder(platform, 'Maria Souza', ['Tiramisù']);
  await enterCheckout(page, 'maria@cantina.com');
  const checkout = page.locator('page-pedido-cliente');
  const question = page.getByRole('alertdialog', { name: 'Deseja continuar no mesmo pedido?' });
  await question.getByRole('button', { name: 'Sim' }).click();
  // The Tiramisù comes from the order that was already placed, the Cannoli from the new cart. Both
  // together show that the two were joined, and the button says "Salvar pedido" because an
  // existing order is changed.
  await expect(checkout.getByText('Tiramisù').first()).toBeVisible();
  await expect(checkout.getByText('Cannoli').first()).toBeVisible();
  await expect(checkout.getByRole('button', { name: 'Salvar pedido' })).toBeVisible();
  await checkout.getByRole('button', { name: 'Voltar' }).click();
  await expect(checkout).toHaveCount(0);

  // With an attendant the order counts as taken up by the shop. The next visit must start a new
  // order, without the question and without the Tiramisù.
  platform.documents.update(feito, { atendente: { uid: 'ana', nome: 'Ana' } });
  await closeCart(page);
  await expect(checkout.getByRole('button', { name: 'Fazer pedido' })).toBeVisible();
  await expect(checkout.getByText('Tiramisù')).toHaveCount(0);
});

test('what was agreed to be fetched costs what the menu says once it is to be delivered', async ({
  page,
  platform,
}) => {
  // The menu has become cheaper since.
  placeOrder(platform, 'Maria Souza', ['Tiramisù']);
  await enterCheckout(page, 'maria@cantina.com');
  await page.getByRole('button', { name: 'Sim' }).click();
  const checkout = page.locator('page-pedido-cliente');
  await checkout.getByRole('button', { name: 'Pagamento' }).click();
  await choose(page, 'Forma de Pagamento', 'Dinheiro');
  await checkout.getByRole('button', { name: 'Salvar pedido' }).click();
  // For plain text Playwright treats all white space alike, so an ordinary space is enough here,
  // unlike in the regular expressions for R$ above.
  await expect(page.locator('ion-alert')).toContainText('Total: R$ 42,00');
  // Declined, because only the agreed total was to be read. The order stays unsaved, and the way
  // of delivery can still be changed.
  await page.getByRole('button', { name: 'Não' }).click();

  await checkout.getByRole('button', { name: 'Como deseja fazer o Pedido?' }).click();
  await checkout.getByLabel('Para entregar').click();
  // The footer first adds 5,00 for delivery to the agreed 42,00. On saving, the goods are priced
  // by the menu again, which gives 39,00 in all, 8,00 less than shown, so the customer has to
  // confirm the new total.
  await expect(total(page)).toHaveText(/47,00/);
  await checkout.getByRole('button', { name: 'Salvar pedido' }).click();
  await expect(page.locator('ion-alert')).toContainText('Novo total: R$ 39,00');
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByText('Agradecemos pela preferência')).toBeVisible();
});

test('"Repetir Pedido" brings the last order also after a look at the checkout, and leaves no empty one behind', async ({
  page,
  platform,
}) => {
  const { documents } = platform;
  const quiosque = { id: 'quiosque', nome: 'Quiosque' };
  documents.update('locais/centro', { 'config.retirar': true, 'config.variosLocaisRetirar': true });
  documents.set('locais/centro/enderecos_retirar/quiosque', quiosque);
  // A finished order can be repeated but no longer continued, so the checkout opens below without
  // asking. It also carries the place where it was fetched, which the copy has to take over.
  documents.update(placeOrder(platform, 'Maria Souza', ['Tiramisù']), {
    status: 'Finalizado',
    enderecoRetirar: quiosque,
  });
  await enterCheckout(page, 'maria@cantina.com');
  const checkout = page.locator('page-pedido-cliente');
  await expect(checkout.getByText('Cannoli').first()).toBeVisible();
  await checkout.getByRole('button', { name: 'Voltar' }).click();
  await expect(checkout).toHaveCount(0);

  // The first attempt is made to fail. It has to end in a message, with no empty checkout opening
  // behind it.
  await page.route('**/pedidos/clonar-ultimo', (route) => route.fulfill({ status: 404 }));
  await openFromMenu(page, 'Repetir Pedido');
  await expect(page.locator('ion-alert')).toContainText('Não foi possivel repetir seu pedido!');
  await page.locator('ion-alert').getByText('Fechar').click();
  await expect(checkout).toHaveCount(0);

  // The replacement answer has to go before the second attempt, which needs the real one.
  await page.unroute('**/pedidos/clonar-ultimo');
  await openFromMenu(page, 'Repetir Pedido');
  await expect(checkout.getByText('Tiramisù').first()).toBeVisible();
  // The repeated order takes the place of what the checkout showed before: the Cannoli must not be
  // mixed into it.
  await expect(checkout.getByText('Cannoli')).toHaveCount(0);
  await expect(checkout.getByText('Quiosque')).toBeVisible();
  // From now on everything is fetched from the shop itself.
  documents.update('locais/centro', { 'config.variosLocaisRetirar': false });
  // The place disappears from the open checkout once the shop no longer offers several, without a
  // reload.
  await expect(checkout.getByText('Quiosque')).toHaveCount(0);
});

async function fillCart(page: Page, unit: string, product: string, units = 1): Promise<void> {
  await page.goto(`/${unit}`);
  await page.getByPlaceholder('Pesquisar no cardápio').fill(product);
  await page.getByRole('button', { name: product }).first().click();
  // The product opens with one unit, so the loop presses "Mais" one time less than the units asked
  // for: seven times for eight, not at all for the default of one.
  for (let i = 1; i < units; i++) await page.getByRole('button', { name: /^Mais/ }).click();
  await page.getByRole('button', { name: /^Adicionar/ }).click();
  await page.getByRole('button', { name: 'Continuar comprando' }).click();
  await closeCart(page);
}

/**
 * Expects the menu on the screen and a cart with a single line; eight units of one product still
 * read "1 item". It also serves to return to the checkout after a reload or after going back.
 */
async function closeCart(page: Page): Promise<void> {
  await page.getByRole('button', { name: /^1 item/ }).click();
  await page.getByRole('button', { name: 'Fechar Pedido' }).click();
}

/** Somebody without an account fetches the order and pays in cash. */
/** Others fetch their orders then, as many as there can be, on each day that can be chosen. */
function bookAt18(documents: Platform['documents']): void {
  // Days 0 to 3 are today and the three after it. With ten orders on each, 40 are written, so
  // 18:00 is full whichever of these days the test picks.
  for (let dia = 0; dia <= 3; dia++) {
    const inicio = momentoDe(somarDias(diaEm(new Date()), dia), '18:00');
    const pedido = { tipo: 'Levar', status: 'Agendado', agendado: true, agendamento: { inicio, termino: inicio } };
    for (let i = 0; i < 10; i++) documents.set(`locais/centro/pedidos/${documents.newId()}`, pedido);
  }
}

/**
 * Has to follow fillCart, while the choice between signing in and going on as a guest is showing.
 * It stops before "Fazer pedido", so that the caller can still change the shop or listen for
 * requests first.
 */
async function fillCheckout(page: Page): Promise<Locator> {
  await page.getByRole('button', { name: 'Continuar sem cadastro' }).click();
  const checkout = page.locator('page-pedido-cliente');
  await checkout.getByLabel('Para retirar').click();
  await checkout.getByLabel('Nome completo').fill('Otto Reis');
  await checkout.getByLabel('Celular').pressSequentially('41988886666');
  await checkout.getByRole('button', { name: 'Pagamento' }).click();
  await choose(page, 'Forma de Pagamento', 'Dinheiro');
  return checkout;
}

/**
 * Returns a locator and not a text, so that a check on it waits until the total has been worked
 * out again.
 */
function total(page: Page) {
  return page.locator('page-pedido-cliente ion-footer strong');
}

/** A finger that trembles has chosen once, though the other answers slide past it. */
async function drum(answer: Locator): Promise<void> {
  // A trial click does everything but the click itself: it waits until the answer is visible and
  // has stopped moving, so that the position read next is the one it rests at.
  await answer.click({ trial: true });
  await answer.evaluate(async (element) => {
    const { left, top } = element.getBoundingClientRect();
    // In each frame the click goes to whatever lies at the first answer's corner, one pixel
    // inside, until the sheet is gone. While the sheet slides away, other answers pass under that
    // point, and none of them may replace the first choice.
    while (document.querySelector('ion-action-sheet')) {
      (document.elementFromPoint(left + 1, top + 1) as HTMLElement).click();
      await new Promise(requestAnimationFrame);
    }
  });
}

/**
 * The click goes to the whole ion-select that contains the labelled field, and the answers then
 * appear in an action sheet outside the checkout page.
 */
async function open(page: Page, field: string): Promise<void> {
  await page
    .locator('page-pedido-cliente ion-select')
    .filter({ has: page.getByLabel(field) })
    .click();
}

/**
 * Waiting for the sheet to vanish keeps the next call from finding the answers of this one. A
 * plain text matches any answer that contains it, and the first match is taken.
 */
async function choose(page: Page, field: string, option: string | RegExp): Promise<void> {
  await open(page, field);
  await page.locator('ion-action-sheet').getByText(option).first().click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
}
