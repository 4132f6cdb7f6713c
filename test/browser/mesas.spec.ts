/*
 * Plays the service at the tables: orders are opened, added to, moved, paid and deleted, by one
 * waiter or by two at once. The helpers at the end work the screens, and the tests compare the
 * amounts shown with what the platform stores. Several tests reach past the screen, writing
 * documents directly to set up a case or cutting off the requests that store an order. An order
 * passes through a fixed course: pick products, save, and only then finish, after which its table
 * reads 'Sem pedido!' again.
 */
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { enterAsManager } from './people';
import { expect, test, type Browser, type Locator, type Page } from './walk';

test('a table is served by two waiters, moves, pays in three ways and is free again', async ({ browser }) => {
  // Triples the time allowed, as two people go through many screens here.
  test.slow();
  // Each page gets its own browser context, so the two waiters share nothing but the server.
  const [ana, bia] = await Promise.all([openTables(browser), openTables(browser)]);
  await expectAccessible(ana);
  await table(ana, 4).getByRole('button', { name: 'Criar pedido' }).click();
  await pick(ana, 'Caldo verde');
  await save(ana);
  await expect(table(bia, 4)).toContainText('R$ 21,00');

  // Both have the order open. Neither knows of the other.
  await addProducts(ana, 4, 'Pão de alho');
  await addProducts(bia, 4, 'Tiramisù');
  await save(ana);
  // Waits until the bread saved by the first waiter has reached the order that the second still
  // has open. Her saving must then add to it and not replace it.
  await expect(bia.locator('page-edit-pedido secao-produtos')).toContainText('Pão de alho');
  await save(bia);
  // The soup costs 21,00, the bread 14,00 and the tiramisù 22,00. A total of 57,00 shows that
  // neither waiter's product was lost.
  await expect(table(ana, 4)).toContainText('R$ 57,00');
  await addProducts(ana, 4, 'Limonada suíça');
  await save(ana);
  await expect(table(bia, 4)).toContainText('R$ 70,00');

  await move(bia, 4, 6);
  await expect(table(ana, 4)).toContainText('Sem pedido!');

  await table(ana, 6).getByRole('button', { name: 'Finalizar' }).click();
  const closing = ana.locator('page-finaliza-pedido');
  await closing.getByRole('button', { name: 'Adicionar mais' }).click();
  const split = ana.locator('page-forma-pagamento-pedido');
  // The split is paid in parts: 70,00 less twice 23,33 leaves 23,34. The last part takes that odd
  // cent without being typed.
  await choose(split, 'fp', 'Dinheiro');
  await split.getByLabel('Valor').fill('23,33');
  await split.getByRole('button', { name: 'Adicionar' }).click();
  await choose(split, 'fp', 'Maquininha de cartão');
  await choose(split, 'tipoCartao', 'Débito Visa');
  await split.getByLabel('Valor').fill('23,33');
  await split.getByRole('button', { name: 'Adicionar' }).click();
  await expectAccessible(ana);
  // What is missing stands there already.
  await expect(split.getByLabel('Valor')).toHaveValue('23,34');
  await choose(split, 'fp', 'Pix');
  await split.getByRole('button', { name: 'Adicionar' }).click();
  await split.getByRole('button', { name: 'Confirmar' }).click();
  await expect(split).toHaveCount(0);
  await expect(closing).toContainText('Maquininha de cartão - Débito Visa - R$ 23,33');
  await expectAccessible(ana);
  await closing.getByRole('button', { name: 'Finalizar' }).click();
  await expect(ana.getByText('Pedido finalizado com sucesso.')).toBeVisible();
  // Both waiters must see the table free, including the one who did not take the payment.
  for (const page of [ana, bia]) await expect(table(page, 6)).toContainText('Sem pedido!');
});

test('a new table pays in cash after closing time, once, although the answer is lost', async ({
  browser,
  platform,
}) => {
  // The database client tries for a while before it gives up.
  test.slow();
  const page = await openTables(browser);
  await page.getByRole('button', { name: 'Configurar mesas' }).click();
  const tables = page.locator('page-mesas');
  // Waiting for the stored number first keeps a late load from overwriting the 9 that is typed
  // next.
  await expect(tables.getByLabel('Quantas mesas')).toHaveValue('8');
  await tables.getByLabel('Quantas mesas').fill('9');
  await tables.getByRole('button', { name: 'Confirmar' }).click();
  await expectAccessible(page);
  await tables.getByRole('button', { name: 'Salvar' }).click();
  await table(page, 9).getByRole('button', { name: 'Criar pedido' }).click();
  await pick(page, 'Caldo verde');
  await save(page);

  const turnos = 'locais/centro/horarios_caixa';
  // Sorted by its start, latest first, the single result is the current shift.
  const [turno] = platform.documents.find(turnos, { orderBy: 'inicio', descending: true, limit: 1 });
  const mudarTurno = (status: string) =>
    platform.documents.update(`${turnos}/${turno!.id}`, { status, finalizarPedidos: false });
  mudarTurno('Fechado');
  // Table 8 has no order, so the missing button tells that the page has taken in the closed shift.
  // Table 9 has an open one, and that may still be paid.
  await expect(table(page, 8)).not.toContainText('Criar pedido');
  await table(page, 9).getByRole('button', { name: 'Finalizar' }).click();
  const closing = page.locator('page-finaliza-pedido');
  const finish = closing.getByRole('button', { name: 'Finalizar' });
  await finish.click();
  await expect(closing.getByText('Obrigatório')).toBeVisible();
  await choose(closing, 'fp', 'Dinheiro');
  // One cent short of the 21,00 owed, which has to be refused. With 50,00 the change is 50,00 -
  // 21,00 = 29,00.
  await closing.getByLabel('Precisa de troco?').fill('20,99');
  await finish.click();
  await expect(page.getByText('O cliente precisa efetuar o pagamento total do pedido!')).toBeVisible();
  await closing.getByLabel('Precisa de troco?').fill('50,00');
  await expect(closing).toContainText('Troco do Cliente: R$ 29,00');

  let sent = 0;
  await page.route('**/documents:commit*', async (route) => {
    // Other writes go through untouched; only those that name an order are cut off.
    if (!route.request().postData()?.includes('/pedidos/')) return route.continue();
    // The first attempt does reach the server, and just its answer is thrown away. Later attempts
    // are stopped before they arrive, so the payment is stored while the page believes that it
    // failed.
    if (sent++ === 0) await route.fetch();
    await route.abort();
  });
  await finish.click();
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click({ timeout: 30_000 });
  await page.unroute('**/documents:commit*');
  // Pressing again meets an order that is already paid, and this must end in the usual success and
  // not in an error.
  await finish.click();
  await expect(page.getByText('Pedido finalizado com sucesso.')).toBeVisible();
  await expect(table(page, 9)).toContainText('Sem pedido!');
  mudarTurno('Aberto');
});

test('a business that has not named its cards takes them all the same', async ({ browser, platform }) => {
  // Without names for the cards there is no kind of card to choose, neither in a single payment
  // nor in the parts of a split one.
  platform.documents.update('locais/centro', { tipoCartoes: null });
  const page = await openTables(browser);
  const closing = page.locator('page-finaliza-pedido');
  const split = page.locator('page-forma-pagamento-pedido');
  // The first round pays in one sum and the second in two, 10,00 and 11,00, which make up the
  // 21,00 of the soup. Each round must leave table 4 free, as the next one starts an order there.
  for (const parts of [1, 2]) {
    await table(page, 4).getByRole('button', { name: 'Criar pedido' }).click();
    await pick(page, 'Caldo verde');
    await save(page);
    await table(page, 4).getByRole('button', { name: 'Finalizar' }).click();
    if (parts === 1) await choose(closing, 'fp', 'Maquininha de cartão');
    else {
      await closing.getByRole('button', { name: 'Adicionar mais' }).click();
      for (const value of ['10,00', '11,00']) {
        await choose(split, 'fp', 'Maquininha de cartão');
        await split.getByLabel('Valor').fill(value);
        await split.getByRole('button', { name: 'Adicionar' }).click();
      }
      await split.getByRole('button', { name: 'Confirmar' }).click();
    }
    await closing.getByRole('button', { name: 'Finalizar' }).click();
    await expect(table(page, 4)).toContainText('Sem pedido!');
  }
});

test('a table pays for service what is typed, in percent or like any other amount', async ({ browser, platform }) => {
  // Ten percent of 21,00 is 2,10, hence 23,10 at first. Twenty percent makes it 4,20 and the total
  // 25,20.
  platform.documents.update('locais/centro', { 'config.usarTaxaConsumo': true, 'config.taxaConsumo': 10 });
  const page = await openTables(browser);
  await table(page, 4).getByRole('button', { name: 'Criar pedido' }).click();
  await pick(page, 'Caldo verde');
  const editor = page.locator('page-edit-pedido');
  const total = editor.locator('ion-footer');
  await expect(total).toContainText('R$ 23,10');
  await editor.getByLabel('Porcentagem de acréscimo (%)').fill('20');
  await expect(total).toContainText('R$ 25,20');
  await editor.getByText('Acréscimo em reais?').click();
  // Changing from percent to reais drops the surcharge, so the total falls back to the bare 21,00.
  await expect(total).toContainText('R$ 21,00');
  const reais = editor.getByLabel('Valor de acréscimo (R$)');
  // Typed key by key, as the field formats the amount while it grows. A fill would set the value
  // at once and skip that.
  await reais.pressSequentially('30');
  // He has pointed before what stands there.
  await reais.press('Home');
  // The digit counts as the last one wherever the cursor stands: 3, 0 and 0 read as cents give
  // 3,00, and the total becomes 24,00.
  await reais.press('0');
  await expect(reais).toHaveValue('3,00');
  await save(page);
  await expect(table(page, 4)).toContainText('R$ 24,00');
});

test('whoever deletes the bill of a table reads before that what was taken off it, and by whom', async ({
  browser,
  platform,
}) => {
  const page = await openTables(browser);
  await table(page, 4).getByRole('button', { name: 'Criar pedido' }).click();
  await pick(page, 'Caldo verde');
  await save(page);
  const [pedido] = platform.documents.find('locais/centro/pedidos', { where: { numero_mesa: 4 } });
  // Two reductions by the same person, 300 to 100 and 100 to 0, take off 200 + 100 = 300. The
  // question must show that sum, and the name just once.
  const retiradas = [
    { nome: 'Carla', data: new Date(), de: 300, para: 100 },
    { nome: 'Carla', data: new Date(), de: 100, para: 0 },
  ];
  platform.documents.update(`locais/centro/pedidos/${pedido!.id}`, { retiradas, produtos: [], valor_total: 0 });
  // Waits until the emptied order has reached the page, so that the question is asked about the
  // new state.
  await expect(table(page, 4)).toContainText('R$ 0,00');
  await table(page, 4).getByRole('button', { name: 'Excluir pedido' }).click();
  const pergunta = page.locator('ion-alert');
  await expect(pergunta).toContainText('Já foram tirados R$ 300,00 deste pedido (Carla).');
  await pergunta.getByRole('button', { name: 'Sim' }).click();
  await expect(table(page, 4)).toContainText('Sem pedido!');
});

/** What a waiter does with a table's order, the button that stores it, and what he then reads. */
const STEPS: {
  step: string;
  /**
   * Leaves open the screen that holds the button named in store, with nothing stored yet.
   */
  begin: (page: Page) => Promise<void>;
  store: string;
  told: string;
  /**
   * Only the fields that matter here; the stored order may have more.
   */
  stored: Record<string, unknown>;
}[] = [
  {
    step: 'the first products',
    begin: async (page) => {
      await table(page, 2).getByRole('button', { name: 'Criar pedido' }).click();
      await pick(page, 'Caldo verde');
    },
    store: 'Salvar',
    told: 'Pedido salvo e confirmado com sucesso.',
    stored: { status: 'Confirmado', valor_total: 21 },
  },
  {
    step: 'more products',
    // Builds on the order of the step before: 21 for the soup and 14 for the bread make 35.
    begin: (page) => addProducts(page, 2, 'Pão de alho'),
    store: 'Salvar',
    told: 'Pedido salvo com sucesso.',
    stored: { status: 'Confirmado', valor_total: 35 },
  },
  {
    step: 'the payment',
    begin: async (page) => {
      await table(page, 2).getByRole('button', { name: 'Finalizar' }).click();
      await choose(page.locator('page-finaliza-pedido'), 'fp', 'Pix');
    },
    store: 'Finalizar',
    told: 'Pedido finalizado com sucesso.',
    stored: { status: 'Finalizado', pago: true, valor_total: 35 },
  },
];

// A lost request never reaches the server. A lost answer means that the server has stored the
// order and the waiter does not learn of it. To him both look the same.
for (const lost of ['request', 'answer']) {
  test(`a waiter whose ${lost} is lost at every step is told each time, and the order is there once`, async ({
    browser,
    platform,
  }) => {
    // The database client tries for a while before it gives up.
    test.setTimeout(240_000);
    const page = await openTables(browser);
    const atTheTable = () => platform.documents.find('locais/centro/pedidos', { where: { numero_mesa: 2 } });
    // The steps share one page and one table, and each needs the order that the previous one has
    // left.
    for (const { step, begin, store, told, stored } of STEPS) {
      await test.step(step, async () => {
        await begin(page);
        const before = atTheTable();
        // Counted anew for each step, so that in every one of them the first attempt is the one
        // that gets through when answers are lost.
        let sent = 0;
        await page.route('**/documents:commit*', async (route) => {
          if (!route.request().postData()?.includes('/pedidos/')) return route.continue();
          // For lost requests the condition fails at once and all attempts are aborted. For lost
          // answers only the first is carried out, and the repeats of the client are stopped.
          if (lost === 'answer' && sent++ === 0) await route.fetch();
          await route.abort();
        });
        // The screen opened last lies on top, which makes this work for the order's editor and for
        // the payment alike.
        const screen = page.locator('ion-modal').last();
        await screen.getByRole('button', { name: store }).click();
        await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click({ timeout: 60_000 });
        // Nothing may have changed at the server if nothing arrived. When only the answer is lost
        // the order may differ already, so it is not compared.
        if (lost === 'request') expect(atTheTable()).toEqual(before);
        await page.unroute('**/documents:commit*');
        // The same button on the same screen, with what was entered still there. The waiter does
        // not begin again.
        await screen.getByRole('button', { name: store }).click();
        await expect(page.getByText(told)).toBeVisible();
        // A list of exactly one order rules out a second one made by the retry. An order stored
        // twice would fail here even with the right total.
        expect(atTheTable()).toEqual([expect.objectContaining(stored)]);
      });
    }
  });
}

/**
 * Gives a signed-in page of its own with the tables on show. The wait for table 1 means that
 * callers can use a table straight away.
 */
async function openTables(browser: Browser): Promise<Page> {
  const page = await browser.newPage();
  await enterAsManager(page);
  await page.getByRole('button', { name: 'Consumo' }).click();
  await expect(table(page, 1)).toBeVisible();
  return page;
}

/**
 * The text is matched in part, so 'MESA 1' would also be found in 'MESA 10'. This works as long as
 * the tables are numbered below ten, as they are here.
 */
function table(page: Page, numero: number): Locator {
  return page.locator('page-pedidos-consumo li', { hasText: `MESA ${numero}` });
}

/**
 * Leaves the order open and unsaved. The caller decides when to save, which lets two waiters hold
 * the same order at once.
 */
async function addProducts(page: Page, numero: number, produto: string): Promise<void> {
  await table(page, numero).getByRole('button', { name: 'Adicionar produtos' }).click();
  await pick(page, produto);
}

async function pick(page: Page, produto: string): Promise<void> {
  const picker = page.locator('page-escolha-produto');
  // Searching first narrows the list, and the first match is then taken.
  await picker.getByRole('searchbox').fill(produto);
  await picker.getByRole('button', { name: produto }).first().click();
  // Until the picker is gone it could still cover the order beneath.
  await expect(picker).toHaveCount(0);
}

async function save(page: Page): Promise<void> {
  const editor = page.locator('page-edit-pedido');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  // The editor closes only once the order is saved, so a refused save fails here and not in a
  // later step.
  await expect(editor).toHaveCount(0);
}

/** The customers have changed their table. */
async function move(page: Page, de: number, para: number): Promise<void> {
  // The table is changed in the order itself, which is reached from the list on the other tab.
  // Filtering with the form as it opens brings the table's order into that list.
  await page.getByRole('button', { name: 'Delivery' }).click();
  await page.getByRole('button', { name: 'Filtrar' }).click();
  await page.locator('page-filtro-pedido').getByRole('button', { name: 'Filtrar' }).click();
  await page.locator('cartao-pedido', { hasText: `MESA ${de}` }).click();
  await page.locator('page-detail-pedido').getByRole('button', { name: 'Alterar' }).click();
  await page.locator('page-edit-pedido').getByLabel('Mesa').fill(String(para));
  await save(page);
  // Goes back to the tables, where callers look next.
  await page.getByRole('button', { name: 'Consumo' }).click();
}
