/**
 * Shows how soon the staff can work on a phone, how fast a new order reaches ten open dashboards, and how one of them
 * lives through a long day.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type CDPSession, type Page } from '@playwright/test';
import { hashPassword } from '../platform/auth/passwords';
import type { Data } from '../platform/business/frame/plain-values';
import { readConfig } from '../platform/config';
import { startPlatform } from '../platform/platform';
import { freePort } from '../test/free-port';
import { findChromium } from './chromium';
import { median, showResults } from './results';
import { measureStaffPhone } from './staff-phone';

const DASHBOARDS = 10;
const ORDERS = 20;
const ORDERS_OF_A_FULL_SHIFT = 500;
const CHANGES_OF_A_DAY = 10_000;
/** A counter tablet compared to this machine. */
const TIMES_SLOWER = 4;
const LOCAL = 'locais/centro';
const PASSWORD = 'segredo1';

declare global {
  interface Window {
    /** When each order was on the screen, and when the alarm could be heard, in milliseconds since 1970. */
    shown: Record<string, number>;
    heard: number[];
    frameTimes: number[];
  }
}

const dataDir = mkdtempSync(join(tmpdir(), 'medir-'));
const config = readConfig({ PORT: `${await freePort(10)}`, DATA_DIR: dataDir });
const platform = await startPlatform(config);
const { accounts, documents } = platform;
const address = `http://localhost:${config.port}/centro`;
const browser = await chromium.launch({ executablePath: await findChromium() });

// An order that waits already would keep the alarm busy.
const novos = documents.find<Data>(`${LOCAL}/pedidos`, { where: { status: 'Novo' } });
for (const { id } of novos) documents.update(`${LOCAL}/pedidos/${id}`, { status: 'Confirmado' });
const [modelo] = novos;

const phone = await (await openDashboard('celular@cantina.com')).context().storageState();
const waits = await measureStaffPhone(browser, address, phone);

const pages = await Promise.all(Array.from({ length: DASHBOARDS }, (_, i) => openDashboard(`equipe${i}@cantina.com`)));
const [shown, heard] = await measureArrival();
for (const page of pages.slice(1)) await page.context().close();
const [tablet] = pages;
const cdp = await tablet!.context().newCDPSession(tablet!);
const frames = await measureScrolling(tablet!, cdp);
const growth = await measureDay(cdp);

showResults([
  ['The orders show on a phone, at its first start', waits.first, 3500, 'ms'],
  ['They show at the next ones', waits.next, 1500, 'ms'],
  ['An order shows after the tap on it', waits.order, 300, 'ms'],
  [`A new order shows on ${DASHBOARDS} dashboards (median)`, shown, 100, 'ms'],
  [`It can be heard there (median)`, heard, 100, 'ms'],
  [`Slowest frame in 20 while scrolling ${ORDERS_OF_A_FULL_SHIFT} orders that change`, frames, 50, 'ms'],
  [`Memory after ${CHANGES_OF_A_DAY} changes`, growth.megabytes, 3, 'MB more'],
  ['Listeners after them', growth.listeners, 0, 'more'],
]);

await browser.close();
await platform.stop();
rmSync(dataDir, { recursive: true });
process.exit();

/** Each member of the staff has a dashboard and a device of his own. */
async function openDashboard(email: string): Promise<Page> {
  const [ana] = documents.find<Data>(`${LOCAL}/usuarios`, { where: { email: 'ana@cantina.com' } });
  const { uid } = accounts.create({ email, passwordHash: await hashPassword(PASSWORD) });
  documents.set(`${LOCAL}/usuarios/${uid}`, { ...ana!, uid, email });

  const context = await browser.newContext({ viewport: { width: 1280, height: 800 } });
  const page = await context.newPage();
  // The compiler gives functions their names by a helper that the page does not have.
  await page.addInitScript('globalThis.__name = (named) => named');
  await page.addInitScript(observe);
  await page.goto(`${address}?empresa=1`);
  await page.getByLabel('E-mail').fill(email);
  await page.getByLabel('Senha', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'Entrar' }).click();
  await page.locator('cartao-pedido').first().waitFor();
  // The first touch turns the sound on.
  await page.locator('page-pedidos ion-title').click();
  return page;
}

/** Runs in the page, which takes the times itself: questions from outside would slow it down. */
function observe(): void {
  const now = () => performance.timeOrigin + performance.now();
  Object.assign(window, { shown: {}, heard: [], frameTimes: [] });
  new MutationObserver(() => {
    for (const { textContent } of document.querySelectorAll('cartao-pedido .titulo')) {
      const name = textContent.trim();
      // Once the next frame has begun, this one is on the screen.
      if (!(name in window.shown)) requestAnimationFrame(() => setTimeout(() => (window.shown[name] ??= now())));
    }
  }).observe(document, { childList: true, subtree: true, characterData: true });

  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = function () {
    if (!this.muted) this.addEventListener('playing', () => window.heard.push(now()), { once: true });
    return play.call(this);
  };
}

async function measureArrival(): Promise<[shown: number, heard: number]> {
  const times: { shown: number[]; heard: number[] } = { shown: [], heard: [] };
  for (let i = 0; i < ORDERS; i++) {
    const nome = `Cliente ${i}`;
    const placed = performance.timeOrigin + performance.now();
    const id = placeOrder(nome);
    for (const page of pages) {
      const measured = await page.waitForFunction(
        ([nome, placed]) => {
          const heard = window.heard.find((time) => time > placed);
          return window.shown[nome] && heard ? { shown: window.shown[nome], heard } : null;
        },
        [nome, placed] as const,
      );
      const { shown, heard } = (await measured.jsonValue())!;
      times.shown.push(shown - placed);
      times.heard.push(heard - placed);
    }
    // With nobody waiting, the alarm falls silent, and the next order has its own.
    documents.update(`${LOCAL}/pedidos/${id}`, { status: 'Cancelado' });
    await pages[0]!.waitForTimeout(200);
  }
  return [median(times.shown), median(times.heard)];
}

/** At the counter: what a customer orders is checked against the menu again when it comes back from being cancelled. */
function placeOrder(nome: string, outros: Data = {}): string {
  const id = documents.newId();
  const { numero, data_insercao, data_confirmacao, ...pedido } = modelo!;
  documents.set(`${LOCAL}/pedidos/${id}`, {
    ...pedido,
    id,
    status: 'Novo',
    cliente_solicitou: false,
    cliente: { nome },
    ...outros,
  });
  return id;
}

/** Gives the frame time that 19 of 20 frames keep, from the top of a full shift to its end, while orders change. */
async function measureScrolling(page: Page, cdp: CDPSession): Promise<number> {
  const missing = ORDERS_OF_A_FULL_SHIFT - ordersOfTheShift().length;
  documents.together(() => {
    for (let i = 0; i < missing; i++) placeOrder(`Pedido cheio ${i}`, { status: 'Em andamento' });
  });
  await page.getByText('Pedido cheio').first().waitFor();
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: TIMES_SLOWER });
  const ids = ordersOfTheShift();
  let changed = 0;
  const changes = setInterval(() => changeOrder(ids, changed++), 200);
  await page.evaluate(async () => {
    const list = await document.querySelector<HTMLIonContentElement>('page-pedidos ion-content')!.getScrollElement();
    let before = performance.now();
    while (document.querySelectorAll('cartao-pedido').length < 480) {
      list.scrollTop += 40;
      const now = await new Promise<number>(requestAnimationFrame);
      window.frameTimes.push(now - before);
      before = now;
    }
  });
  clearInterval(changes);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const sorted = (await page.evaluate(() => window.frameTimes)).sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length * 0.95)]!;
}

/** What is left in the page after a day, compared to its first minutes. */
async function measureDay(cdp: CDPSession): Promise<{ megabytes: number; listeners: number }> {
  const ids = ordersOfTheShift();
  await change(ids, CHANGES_OF_A_DAY / 10);
  const before = await weigh(cdp);
  await change(ids, CHANGES_OF_A_DAY);
  const after = await weigh(cdp);
  return {
    megabytes: (after['JSHeapUsedSize']! - before['JSHeapUsedSize']!) / 1e6,
    listeners: after['JSEventListeners']! - before['JSEventListeners']!,
  };
}

async function change(ids: string[], times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    changeOrder(ids, i);
    // Each reaches the page by itself.
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

/** Their ids. The shop has orders of other days as well. */
function ordersOfTheShift(): string[] {
  return documents.find(`${LOCAL}/pedidos`, { where: { data_hora: modelo!['data_hora'] } }).map(({ id }) => id);
}

function changeOrder(ids: string[], i: number): void {
  const status = i % 2 ? 'Em andamento' : 'Confirmado';
  documents.update(`${LOCAL}/pedidos/${ids[i % ids.length]!}`, { status, observacoes: `Mudança ${i}` });
}

async function weigh(cdp: CDPSession): Promise<Record<string, number>> {
  await new Promise((resolve) => setTimeout(resolve, 1000));
  await cdp.send('HeapProfiler.collectGarbage');
  await cdp.send('Performance.enable');
  const { metrics } = await cdp.send('Performance.getMetrics');
  return Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
}
