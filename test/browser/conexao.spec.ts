/*
 * Puts a relay between the browser and the server, cuts it at a chosen moment and checks that
 * people still reach their goal once and only once. Each test opens a `Line` to the server's port
 * and gives its address to a page as the base URL. `walk` then presses the buttons from a table of
 * steps and breaks the line when the chosen step comes up. What counts in the end is what the page
 * has told and which orders the documents hold.
 */
import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';
import type { Pedido } from '../../app/orders/record/pedido';
import { enterAsManager } from './people';
import { expect, test, type Locator, type Page } from './walk';

/** The way between a phone and the server, which breaks and comes back. */
class Line {
  /**
   * Holds both ends of each connection, towards the browser and towards the server, until they
   * close.
   */
  private readonly sockets = new Set<Socket>();
  private broken = false;
  private readonly server: Server;

  constructor(port: number) {
    this.server = createServer((phone) => {
      const away = connect(port, '127.0.0.1');
      for (const socket of [phone, away]) {
        // An `error` event that nobody listens to would be thrown and end the process, and
        // connections that are cut do raise errors. `on` returns the socket itself, which is what
        // goes into the set.
        this.sockets.add(socket.on('error', () => {}).on('close', () => this.sockets.delete(socket)));
      }
      // The relay keeps listening during a break, but whoever connects is cut off at once.
      if (this.broken) phone.destroy();
      // The listener only looks on, while the pipe still carries the same data to the server.
      // Since `break` waits a moment before it cuts, the request gets through and its answer does
      // not.
      phone.on('data', (data) => this.lastWord?.test(data.toString()) && this.break()).pipe(away);
      away.pipe(phone);
    });
  }

  /** Once the server has heard this, the line breaks, and the answer is lost. */
  lastWord?: RegExp;

  async open(): Promise<string> {
    // Port 0 lets the system pick a free one, so many lines can be open side by side. The port is
    // known only once the server listens.
    await new Promise<void>((listening) => this.server.listen(0, '127.0.0.1', listening));
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  break(): void {
    // Forgotten first, so that the same request, sent again after the break, does not break the
    // line a second time.
    this.lastWord = undefined;
    // New connections are refused from now on, although the old ones live for another 5 ms. After
    // 4000 ms connections are let through again.
    this.broken = true;
    // What was said last still arrives.
    setTimeout(() => this.sockets.forEach((socket) => socket.destroy()), 5);
    setTimeout(() => (this.broken = false), BREAK_MS);
  }

  close(): void {
    // Closing the server only stops new connections, so the open ones have to be destroyed as
    // well.
    this.server.close();
    this.sockets.forEach((socket) => socket.destroy());
  }
}

const BREAK_MS = 4000;

interface Step {
  /** Its button is there when it is this step's turn. */
  button: (page: Page) => Locator;
  /**
   * Runs ahead of each click, also when the step is tried again, so it has to bear repetition.
   */
  before?: (page: Page) => Promise<void>;
  /** Whoever has read this does not do it again. */
  done?: string;
}

const THANKS = 'Agradecemos pela preferência';
/** Whoever has put something into his cart must never read this. */
const EMPTY = 'Seu carrinho está vazio.';
const checkout = (page: Page) => page.locator('page-pedido-cliente');

/** What a customer does on his way to an order, the last first. */
const CUSTOMER: Record<string, Step> = {
  'he confirms': { button: (page) => page.locator('ion-alert').getByRole('button', { name: 'Sim' }) },
  'he has read a notice': {
    // The thanks are the end that `walk` waits for, so the notice which carries them is not closed
    // here.
    button: (page) => page.locator('ion-alert').filter({ hasNotText: THANKS }).getByRole('button', { name: 'Fechar' }),
  },
  'he pays in cash': { button: (page) => page.locator('ion-action-sheet').getByText('Dinheiro') },
  'he chooses how to pay': {
    // Matches only as long as the field still asks. Once a way to pay stands there, the step no
    // longer comes up.
    button: (page) => checkout(page).locator('ion-select').filter({ hasText: 'Escolha como pagar' }),
  },
  'he has said who he is': {
    button: (page) =>
      checkout(page)
        .filter({ has: page.getByLabel('Celular') })
        .getByRole('button', { name: 'Pagamento' }),
    // The number is typed key by key, which adds to what is there. After a break the step may come
    // up again, hence the field is emptied first.
    before: async (page) => {
      await checkout(page).getByLabel('Nome completo').fill('Otto Reis');
      await checkout(page).getByLabel('Celular').fill('');
      await checkout(page).getByLabel('Celular').pressSequentially('41988886666');
    },
  },
  'he wants to fetch it': {
    button: (page) => checkout(page).locator('label').filter({ hasText: 'Para retirar' }),
  },
  'he orders': { button: (page) => checkout(page).getByRole('button', { name: 'Fazer pedido' }) },
  'he goes to the checkout': { button: (page) => page.getByRole('button', { name: 'Continuar sem cadastro' }) },
  'he closes the cart': {
    button: (page) => page.locator('page-carrinho').getByRole('button', { name: 'Fechar Pedido' }),
  },
  'he has added the product': { button: (page) => page.getByRole('button', { name: 'Ver carrinho' }) },
  'he adds the product': {
    button: (page) => page.locator('page-produto-cliente').getByRole('button', { name: /^Adicionar/ }),
  },
  'he opens the cart': { button: (page) => page.getByRole('button', { name: /^1 item/ }) },
  'he opens the product': {
    button: (page) => page.locator('page-home').getByRole('button', { name: 'Cannoli' }).first(),
  },
};

const closing = (page: Page) => page.locator('page-finaliza-pedido');
const picker = (page: Page) => page.locator('page-escolha-produto');

/** And a waiter with an order at his table, until it is paid. */
const waiterAt = (mesa: number): Record<string, Step> => {
  // Part of the text is enough for a match, so tables are told apart this way as long as their
  // numbers have one digit.
  const table = (page: Page) => page.locator('page-pedidos-consumo li', { hasText: `MESA ${mesa}` });
  return {
    'he has read a notice': { button: (page) => page.locator('ion-alert').getByRole('button', { name: 'Fechar' }) },
    'he takes the money': {
      // The button counts only after a way of payment has been chosen. Until then the steps
      // further down get their turn.
      button: (page) =>
        closing(page)
          .filter({ has: page.locator('ion-select.has-value') })
          .getByRole('button', { name: 'Finalizar' }),
    },
    'they pay by PIX': { button: (page) => page.locator('ion-action-sheet').getByText('Pix') },
    'he asks how they pay': { button: (page) => closing(page).locator('ion-select').first() },
    'he picks a dish': { button: (page) => picker(page).getByRole('button', { name: 'Caldo verde' }).first() },
    'he looks for it': {
      button: (page) => picker(page).getByRole('searchbox'),
      before: (page) => picker(page).getByRole('searchbox').fill('Caldo verde'),
    },
    'he sends the order': {
      // Saving has its turn only when the dish is part of the order. Before that, the picker comes
      // first.
      button: (page) =>
        page.locator('page-edit-pedido', { hasText: 'Caldo verde' }).getByRole('button', { name: 'Salvar' }),
    },
    'they want to pay': { button: (page) => table(page).getByRole('button', { name: 'Finalizar' }) },
    'they want to order': {
      // After a break the table may still offer a new order. Whoever has read the confirmation
      // skips this step, or the table would get a second one.
      button: (page) => table(page).getByRole('button', { name: 'Criar pedido' }),
      done: 'Pedido salvo e confirmado com sucesso.',
    },
    'he goes to the tables': { button: (page) => page.getByRole('button', { name: 'Consumo' }) },
  };
};

// On a whole line there is no notice.
const breaksOf = (steps: Record<string, Step>) => Object.keys(steps).filter((step) => step !== 'he has read a notice');

test.use({ settings: { proxies: 1 } });

// Most of the time everybody waits for his line, so all go their ways at once.
test('a line that breaks at any step leaves each customer with one order, of which he knows', async ({
  browser,
  config,
  platform: { documents },
}) => {
  test.slow();
  // One case for each step, where the line breaks just before the click, and one more for the
  // confirmation, where it breaks after the request with the new order has gone out. With 12 steps
  // apart from the notice that makes 13 cases.
  const cases = [...breaksOf(CUSTOMER).map((step) => [step] as const), ['he confirms', /"Novo"/] as const];
  await Promise.all(
    cases.map(async ([step, lastWord]) => {
      const line = new Line(config.port);
      const page = await browser.newPage({ baseURL: await line.open() });
      await page.goto('/centro');
      // With a last word the line is only armed here, and breaks when the browser sends a match.
      // Without one it breaks at once.
      await walk(page, CUSTOMER, THANKS, step, () => (lastWord ? (line.lastWord = lastWord) : line.break()));
      line.close();
    }),
  );
  const placed = documents.find<Pedido>('locais/centro/pedidos', { where: { 'cliente.nome': 'Otto Reis' } });
  // All customers give the same name, so their orders are counted together: 13 cases must leave 13
  // orders. A lost one makes the list too short, a doubled one too long.
  expect(placed.map(({ status }) => status)).toEqual(cases.map(() => 'Novo'));
});

test('a line that breaks at any step leaves each table with one order, which is paid once', async ({
  browser,
  config,
  platform: { documents },
}) => {
  test.slow();
  // Each step gets a table to itself, so the orders can be told apart afterwards. Nine steps need
  // the tables 1 to 9, and the ninth is put in place below.
  const cases = breaksOf(waiterAt(1)).map((step, i) => ({ step, mesa: i + 1 }));
  documents.set('locais/centro/mesas/mesa-9', { id: 'mesa-9', numero: 9, on: true });
  await Promise.all(
    cases.map(async ({ step, mesa }) => {
      const line = new Line(config.port);
      const page = await browser.newPage({ baseURL: await line.open() });
      await enterAsManager(page, 'centro');
      await walk(page, waiterAt(mesa), 'Pedido finalizado com sucesso.', step, () => line.break());
      line.close();
    }),
  );
  for (const { step, mesa } of cases) {
    const orders = documents.find<Pedido>('locais/centro/pedidos', { where: { numero_mesa: mesa } });
    // Comparing with a list of one rules out both a lost and a second order, and the step in the
    // message tells which break led there.
    expect(orders, step).toEqual([expect.objectContaining({ status: 'Finalizado', pago: true, valor_total: 21 })]);
  }
});

test('whoever looks at the menu is soon up to date again after his line broke', async ({ browser, config }) => {
  const line = new Line(config.port);
  const page = await browser.newPage({ baseURL: await line.open() });
  await page.goto('/centro');
  const channel = /Listen\/channel/;
  // The first answer shows that the channel is up, so there is something to break.
  await page.waitForResponse(channel);
  // Waiting starts before the break, as the failure could otherwise slip by unnoticed.
  const lost = page.waitForEvent('requestfailed', (request) => channel.test(request.url()));
  line.break();
  await lost;
  // The time runs from the failed request, not from the break, until the browser asks for the
  // channel again.
  const since = Date.now();
  await page.waitForRequest(channel);
  expect(Date.now() - since).toBeLessThan(5000);
  line.close();
});

/** Does whatever can be done next until the end is told. The line breaks when it is that step's turn. */
async function walk(
  page: Page,
  way: Record<string, Step>,
  end: string,
  step: string,
  breakLine: () => void,
): Promise<void> {
  // Steps without a `done` look up `undefined` in here, which is not added, so they are not
  // skipped.
  const told = new Set<string | undefined>();
  for (const text of [end, EMPTY, ...Object.values(way).flatMap(({ done = [] }) => done)]) {
    // These watches run beside the clicks and are not awaited, so a text counts even if it is gone
    // by the next round. They have no time limit, and one that fails, as when the page closes,
    // adds nothing.
    void page
      .getByText(text)
      .waitFor({ timeout: 0 })
      .then(
        () => told.add(text),
        () => {},
      );
  }
  let whole = true;
  // Each round makes one click at most and then checks for the end. The failed check is what
  // starts the next round, 500 ms later, for up to five minutes. A click that fails costs just its
  // own round.
  await expect(async () => {
    for (const [name, { button, before, done }] of Object.entries(way)) {
      // The first entry that is visible wins, which is why the tables list the last step first: an
      // open alert goes before the page beneath it. `isVisible` answers at once instead of
      // waiting.
      if (told.has(end) || told.has(done) || !(await button(page).isVisible())) continue;
      await before?.(page);
      // The break comes after the fields are filled and before the click, so the click meets a
      // broken line. It happens once, even if the step comes up again.
      if (name === step && whole) breakLine();
      if (name === step) whole = false;
      await button(page).click({ timeout: 1000 });
      break;
    }
    expect(told).toContain(end);
  }, `when ${step}`).toPass({ timeout: 300_000, intervals: [500] });
  expect(told, `when ${step}`).not.toContain(EMPTY);
}
