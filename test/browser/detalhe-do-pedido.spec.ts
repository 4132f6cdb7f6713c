/*
 * Opens one order on several pages at once and checks that whatever happens to it on one page, or
 * straight in the documents, shows on the others without a reload. Every test begins with
 * placeOrder, whose result is the path of the order's document: updates use it whole, and
 * openNotice takes its last segment as the id. The pages must be signed in before the order is
 * opened on them; after that, step presses the buttons and expectStatus compares the screens.
 */
import { basename } from 'node:path';
import { expectAccessible } from './accessible';
import { placeOrder } from './orders';
import { enterAsCustomer, enterAsManager, enterAsStaff } from './people';
import { expect, test, type Browser, type Page } from './walk';

test('staff and customer see every step of an order at once', async ({ browser, platform }) => {
  const order = placeOrder(platform, 'Olga Nunes');
  // Each page comes from browser.newPage and so has its own session, which lets the sign-ins run
  // side by side.
  const [staff, customer] = await Promise.all([openDashboard(browser), openAsCustomer(browser)]);
  await Promise.all([openOrder(staff, 'Olga Nunes'), openNotice(customer, order)]);
  await expectAccessible(staff);

  // Confirming asks nothing, so no answer is given; the two later steps have a question to be
  // answered first.
  await step(staff, 'Confirmar pedido');
  await expectStatus('Confirmado', staff, customer);
  await expectAccessible(customer);
  await step(staff, 'Produzir', 'Sim');
  await expectStatus('Em andamento', staff, customer);
  await expect(customer.getByText('Já estamos preparando o seu pedido.')).toBeVisible();
  await step(staff, 'Retirar', 'Sim');
  await expectStatus('Pronto para retirar', staff, customer);
  // The notice doesn't keep the order open.
  await expect(staff.getByText('Pedido pronto para retirar!')).toBeVisible();
  await staff.keyboard.press('Escape');
  await expect(staff.locator('page-detail-pedido')).toHaveCount(0);
  await expect(customer.getByText('Já preparamos o seu pedido.')).toBeVisible();
});

test('whoever comes too late is told what has become of the order', async ({ browser, platform }) => {
  const order = placeOrder(platform, 'Hugo Reis');
  const [ana, other] = await Promise.all([openDashboard(browser), openDashboard(browser)]);
  await Promise.all([openOrder(ana, 'Hugo Reis'), openOrder(other, 'Hugo Reis')]);

  await step(ana, 'Confirmar pedido');
  // Both are asked, and both say yes.
  for (const page of [ana, other]) await step(page, 'Produzir');
  await ana.getByRole('button', { name: 'Sim' }).click();
  await expect(ana.getByText('Pedido em andamento!')).toBeVisible();
  // This question was put while the order was still confirmed, and the yes comes after the status
  // has moved on, so it has to end in a report of the present state.
  await other.getByRole('button', { name: 'Sim' }).click();
  await expect(other.getByText('foi mais rápida: o pedido já está "Em andamento"')).toBeVisible();

  await step(ana, 'Retirar');
  await expect(ana.getByText('Notificar o cliente para retirar o pedido?')).toBeVisible();
  // Somebody had been paid for it, and said later that he was not.
  const cancelou = { atendentes: ['Bruno Costa'], quemRecebeu: ['Carla Dias'] };
  // Written while the question is open, so that the yes meets an order that is already cancelled.
  // The name from quemRecebeu has to stay readable although it is not among the atendentes.
  platform.documents.update(order, { status: 'Cancelado', ...cancelou });
  await ana.getByRole('button', { name: 'Sim' }).click();
  await expect(ana.getByText('agora está "Cancelado"')).toBeVisible();
  await expectStatus('Cancelado', ana, other);
  await expect(ana.getByText('Bruno Costa atendeu o pedido')).toBeVisible();
  await expect(ana.getByText('Carla Dias')).toBeVisible();
});

test('a customer thinks better of an order, and the staff knows at once', async ({ browser, platform }) => {
  const order = placeOrder(platform, 'Sara Pinto');
  const [staff, customer] = await Promise.all([openDashboard(browser), openAsCustomer(browser)]);
  await Promise.all([openOrder(staff, 'Sara Pinto'), openNotice(customer, order)]);
  await customer.locator('page-detail-pedido').getByRole('button', { name: 'Cancelar', exact: true }).click();
  await customer.getByRole('button', { name: 'Sim', exact: true }).click();
  await expect(customer.getByText('O pedido foi cancelado com sucesso.')).toBeVisible();
  await expect(customer.locator('page-detail-pedido')).toHaveCount(0);
  // Only the staff is checked, since the customer's detail has closed and no longer has a status
  // to read.
  await expectStatus('Cancelado', staff);
  await expect(staff.getByText('O cliente cancelou!')).toBeVisible();
});

test('everybody reads who brings an order', async ({ browser, platform }) => {
  const order = placeOrder(platform, 'Ivo Prado');
  platform.documents.update(order, { tipo: 'Entregar', status: 'Em andamento' });
  const waiter = await browser.newPage();
  await waiter.goto('/?empresa=1');
  // Started without await so that it runs along with the other two sign-ins; its result is not
  // needed, hence two names for three promises.
  const entered = enterAsStaff(waiter, 'carla@cantina.com');
  const [staff, customer] = await Promise.all([openDashboard(browser), openAsCustomer(browser), entered]);
  await Promise.all([openOrder(staff, 'Ivo Prado'), openOrder(waiter, 'Ivo Prado'), openNotice(customer, order)]);
  await staff.locator('entregador-do-pedido ion-select').click();
  await staff.getByRole('radio', { name: 'Edu Martins' }).click();
  for (const page of [waiter, customer]) {
    // A string given to toHaveText must match the whole text, so label and name stand together
    // without a space.
    await expect(page.locator('entregador-do-pedido')).toHaveText('Entregador do pedidoEdu Martins');
  }
});

async function openDashboard(browser: Browser): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 1180, height: 820 } });
  await enterAsManager(page);
  return page;
}

async function openAsCustomer(browser: Browser): Promise<Page> {
  const page = await browser.newPage();
  await enterAsCustomer(page, 'maria@cantina.com');
  return page;
}

/** As a tap on the notice does that the customer got about the order. The app listens when its first screen is done. */
async function openNotice(page: Page, order: string): Promise<void> {
  const detail = page.locator('page-detail-pedido');
  await expect(async () => {
    // On a busy machine it may have come just now, and a second tap would open it again.
    if (await detail.isHidden()) {
      // A BroadcastChannel keeps nothing for later listeners: a message posted before the app
      // listens is lost, which is why the whole attempt is repeated. The id goes in as an argument
      // because the function runs in the page and cannot see order.
      await page.evaluate((pedido_id) => {
        new BroadcastChannel('avisos').postMessage({ tipo: 'pedido', pedido_id });
      }, basename(order));
    }
    await expect(detail).toBeVisible({ timeout: 1000 });
  }).toPass();
}

async function openOrder(page: Page, nome: string): Promise<void> {
  await page.locator('cartao-pedido', { hasText: nome }).click();
  await expect(page.locator('situacao-do-pedido')).toBeVisible();
}

async function step(page: Page, button: string, answer?: string): Promise<void> {
  await page.locator('page-detail-pedido ion-footer').getByRole('button', { name: button, exact: true }).click();
  // Without an answer a question may be left open on purpose, as the test with two staff pages
  // needs it.
  if (!answer) return;
  await page.getByRole('button', { name: answer, exact: true }).click();
  // While the question fades, the next one would not be the only one.
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

async function expectStatus(status: string, ...pages: Page[]): Promise<void> {
  for (const page of pages) await expect(page.locator('situacao-do-pedido')).toContainText(status);
}
