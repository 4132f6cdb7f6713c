/** Shows how the server lives with 200,000 orders and 20,000 customers. */
import { spawnSync } from 'node:child_process';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { diaEm } from '../app/core/time/fuso';
import { limitesDe } from '../app/core/time/periodos';
import { toValue, type Data } from '../platform/business/frame/plain-values';
import { addManager } from '../platform/test/people';
import { TestPlatform } from '../platform/test/test-platform';
import { longOrder } from './long-order';
import { median, showResults, type Figure } from './results';

const LOCAL = 'locais/centro';
/** With 150 orders each. */
const DAYS = 1334;
const DAYS_OF_YOUTH = 20;
const DAY_MS = 24 * 60 * 60 * 1000;
const BUSY_MS = 60_000;

interface Search {
  who: string;
  collection: string;
  where: Data;
  /** The newest first. */
  orderBy?: string;
  since?: Date;
  limit?: number;
}

/** The first page of the month's report. */
const reportPage: Search = {
  who: 'ana',
  collection: 'pedidos',
  where: { pago: true, status: 'Finalizado' },
  orderBy: 'data_hora',
  since: daysAgo(30),
  limit: 240,
};
const customers: Search = { who: 'ana', collection: 'usuarios', where: { tipo: 'Cliente' } };
/** What the app asks all day and often in vain. */
const rui = { who: 'cliente-1', collection: 'pedidos' };
const ana = { who: 'ana', collection: 'pedidos', orderBy: 'data_insercao' };
const searches: Search[] = [
  { ...rui, where: { 'cliente.uid': 'cliente-1', status: 'Em cadastro' } },
  { ...rui, where: { 'cliente.uid': 'cliente-1' }, orderBy: 'data_insercao', limit: 1 },
  { ...ana, where: { caixaFinanceiroId: 'nenhum' } },
  { ...ana, where: { data_hora: new Date(0) } },
  { ...ana, collection: 'pagamentos', where: { pedido: 'nenhum' }, orderBy: 'dataPagamento', limit: 1 },
];

/** What the staff reads about a period, and what each is asked for besides. */
const REPORTS: Record<string, Data> = {
  faturamento: {},
  produtos: {},
  clientes: { menosCompram: false },
  entregas: {},
  dadosnegocio: {},
};

const dataDir = mkdtempSync(join(tmpdir(), 'medir-'));
let server = await open();
addManager(server, 'centro', 'ana');
const order = longOrder(server.platform.documents, LOCAL);
fillStock();
await server.platform.stop();

console.log('Four years pass …');
live(DAYS, DAYS - DAYS_OF_YOUTH);
server = await open();
// Searches get their indexes while there is little to search, a moment after the first of them.
for (const search of [reportPage, customers, ...searches]) await ask(search);
await placeOrder();
await readReports(DAYS);
await new Promise((resolve) => setTimeout(resolve, 2000));
await server.platform.stop();
live(DAYS - DAYS_OF_YOUTH, 0);

const opening = await time(async () => (server = await open()));
const storing = await repeat(300, placeOrder);
const searching: number[] = [];
for (const search of searches) searching.push(await repeat(30, () => ask(search)));
const page = await repeat(30, () => ask(reportPage));
const reports: Figure[] = [];
for (const report of Object.keys(REPORTS)) {
  const month = await repeat(10, () => readReport(report, 30));
  const year = await repeat(5, () => readReport(report, 365));
  reports.push([`The report "${report}" on a month (median)`, month, 300, 'ms']);
  reports.push([`The report "${report}" on a year (median)`, year, 1500, 'ms']);
}
const pause = await measureBusyTime();

showResults([
  ['The server starts', opening, 1000, 'ms'],
  ['It stores an order (median)', storing, 5, 'ms'],
  ['It answers a search of the app (median of the slowest)', Math.max(...searching), 10, 'ms'],
  ["It gives a page of the month's report (median)", page, 100, 'ms'],
  ...reports,
  ['Its longest pause in a busy minute', pause, 50, 'ms'],
  ['Its memory after that', process.memoryUsage().rss / 1e6, 300, 'MB'],
]);
await server.stop();
process.exit();

function open(): Promise<TestPlatform> {
  return TestPlatform.start({ dataDir, demo: true });
}

function live(from: number, to: number): void {
  const script = join(import.meta.dirname, 'years-of-orders.ts');
  const life = [...process.execArgv, script, dataDir, `${from}`, `${to}`];
  if (spawnSync(process.execPath, life, { stdio: 'inherit' }).status) process.exit(1);
}

function daysAgo(days: number): Date {
  return new Date(Date.now() - days * DAY_MS);
}

/** Each order takes some, and none finds it empty. */
function fillStock(): void {
  const { clock, insumos, movimentos } = server.platform;
  const data = clock.now();
  for (const insumo of insumos.listar('centro')) {
    movimentos.registrar('centro', insumo, { operacao: 'Entrada', tipo: 'Compra', quantidade: 10_000, data }, data);
  }
}

/** At the counter, with everything that the back end does for an order. */
async function placeOrder(): Promise<void> {
  const id = server.platform.documents.newId();
  const answer = await server.set('ana', `${LOCAL}/pedidos/${id}`, { ...order, id });
  if (answer !== 'ok') throw new Error(answer);
}

/** As the app does. The way to a phone and its screen take some time, too. */
async function readReport(report: string, days: number): Promise<void> {
  const period = { inicio: diaEm(daysAgo(days)), termino: diaEm(new Date()) };
  const byDays = report === 'produtos' || report === 'dadosnegocio';
  const body = { ...REPORTS[report], ...(byDays ? period : limitesDe(period)), localId: 'centro' };
  const { status, answer } = await server.call('POST', `/api/financeiro/relatorios/${report}`, body, 'ana');
  if (status !== 200) throw new Error(`${report}: ${JSON.stringify(answer)}`);
}

async function readReports(days: number): Promise<void> {
  for (const report of Object.keys(REPORTS)) await readReport(report, days);
}

async function ask({ who, collection, where, orderBy, since, limit }: Search): Promise<void> {
  const filter = (fieldPath: string, op: string, value: unknown) => {
    return { fieldFilter: { field: { fieldPath }, op, value: toValue(value) } };
  };
  const filters = Object.entries(where).map(([field, value]) => filter(field, 'EQUAL', value));
  if (orderBy && since) filters.push(filter(orderBy, 'GREATER_THAN_OR_EQUAL', since));
  const structuredQuery = {
    from: [{ collectionId: collection }],
    where: { compositeFilter: { op: 'AND', filters } },
    orderBy: orderBy ? [{ field: { fieldPath: orderBy }, direction: 'DESCENDING' }] : [],
    limit,
  };
  const response = await fetch(`${server.url}/v1/projects/local/databases/(default)/documents/${LOCAL}:runQuery`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${server.token(who)}` },
    body: JSON.stringify({ structuredQuery }),
  });
  if (!response.ok) throw new Error(await response.text());
  // A long answer is not put together here: that would be a pause of the server, which runs in the same process.
  await response.body!.pipeTo(new WritableStream());
}

/** Gives the longest pause while orders come in, somebody looks through all customers and another reads every report on a year. */
async function measureBusyTime(): Promise<number> {
  const delay = monitorEventLoopDelay({ resolution: 5 });
  delay.enable();
  const orders = setInterval(() => void placeOrder(), 300);
  for (const end = Date.now() + BUSY_MS; Date.now() < end;) {
    await Promise.all([ask(customers), readReports(365)]);
    await new Promise((resolve) => setTimeout(resolve, 1000));
  }
  clearInterval(orders);
  delay.disable();
  return delay.max / 1e6;
}

/** Gives the median time. */
async function repeat(times: number, work: () => Promise<unknown>): Promise<number> {
  const measured: number[] = [];
  for (let i = 0; i < times; i++) measured.push(await time(work));
  return median(measured);
}

async function time(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}
