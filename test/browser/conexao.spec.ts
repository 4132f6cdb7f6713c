import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';
import type { Pedido } from '../../app/orders/record/pedido';
import { expect, test, type Locator, type Page } from './walk';

/** The way between a phone and the server, which breaks and comes back. */
class Line {
  private readonly sockets = new Set<Socket>();
  private broken = false;
  private readonly server: Server;

  constructor(port: number) {
    this.server = createServer((phone) => {
      const away = connect(port, '127.0.0.1');
      for (const socket of [phone, away]) {
        this.sockets.add(socket.on('error', () => {}).on('close', () => this.sockets.delete(socket)));
      }
      if (this.broken) phone.destroy();
      phone.on('data', (data) => this.lastWord?.test(data.toString()) && this.break()).pipe(away);
      away.pipe(phone);
    });
  }

  /** Once the server has heard this, the line breaks, and the answer is lost. */
  lastWord?: RegExp;

  async open(): Promise<string> {
    await new Promise<void>((listening) => this.server.listen(0, '127.0.0.1', listening));
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  break(): void {
    this.lastWord = undefined;
    this.broken = true;
    // What was said last still arrives.
    setTimeout(() => this.sockets.forEach((socket) => socket.destroy()), 5);
    setTimeout(() => (this.broken = false), BREAK_MS);
  }

  close(): void {
    this.server.close();
    this.sockets.forEach((socket) => socket.destroy());
  }
}

const BREAK_MS = 4000;
const THANKS = 'Agradecemos pela preferência';

interface Step {
  /** Its button is there when it is this step's turn. */
  button: (page: Page) => Locator;
  before?: (page: Page) => Promise<void>;
}

/** What a customer does on his way to an order, the last first. */
const STEPS: Record<string, Step> = {
  'he confirms': { button: (page) => page.locator('ion-alert').getByRole('button', { name: 'Sim' }) },
  'he has read a notice': {
    button: (page) => page.locator('ion-alert').filter({ hasNotText: THANKS }).getByRole('button', { name: 'Fechar' }),
  },
  'he pays in cash': { button: (page) => page.locator('ion-action-sheet').getByText('Dinheiro') },
  'he chooses how to pay': {
    button: (page) => checkout(page).locator('ion-select').filter({ hasText: 'Escolha como pagar' }),
  },
  'he has said who he is': {
    button: (page) =>
      checkout(page)
        .filter({ has: page.getByLabel('Celular') })
        .getByRole('button', { name: 'Pagamento' }),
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

const checkout = (page: Page) => page.locator('page-pedido-cliente');

test.use({ settings: { proxies: 1 } });

// On a whole line there is no notice.
const breaks = Object.keys(STEPS).filter((step) => step !== 'he has read a notice');
for (const [step, lastWord] of [...breaks.map((name) => [name] as const), ['he confirms', /"Novo"/] as const]) {
  test(`a line that breaks ${lastWord ? 'after' : 'when'} ${step} leaves one order, of which he knows`, async ({
    page,
    config,
    platform: { documents },
  }) => {
    const line = new Line(config.port);
    await page.goto(`${await line.open()}/centro`);
    let whole = true;
    const thanks = page.getByText(THANKS);
    const goOn = async () => {
      for (const [name, { button, before }] of Object.entries(STEPS)) {
        if (!(await button(page).isVisible())) continue;
        await before?.(page);
        if (name === step && whole) {
          whole = false;
          if (lastWord) line.lastWord = lastWord;
          else line.break();
        }
        await button(page).click({ timeout: 1000 });
        return;
      }
    };
    await expect(async () => {
      if (!(await thanks.isVisible())) await goOn();
      expect(await thanks.isVisible()).toBe(true);
    }).toPass({ timeout: 100_000, intervals: [300] });
    const placed = documents.find<Pedido>('locais/centro/pedidos', { where: { 'cliente.nome': 'Otto Reis' } });
    expect(placed.map(({ status }) => status)).toEqual(['Novo']);
    line.close();
  });
}
