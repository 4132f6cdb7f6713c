/**
 * Opens every screen of the app on a small phone, a phone and a desktop, in both colours and with letters of twice the
 * size, and says where a word or an amount breaks, something leaves the window, or two texts lie on each other. The
 * pictures stand in test-results/olhar. With names it opens only those: npm run olhar -- DetailPedidoPage
 */
import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from '@playwright/test';
import type { NomeTela } from '../app/telas';
import { readConfig } from '../platform/config';
import { startPlatform } from '../platform/platform';
import { freePort } from '../test/free-port';
import { DEMO_PASSWORD, enterAsCustomer, enterAsManager } from '../test/browser/people';
import { findChromium } from './chromium';
import { findFaults } from './look-at-page';

const PICTURES = 'test-results/olhar';
/** Not optimised, since only then the page tells which component stands where. */
const APP = '.angular/olhar';

const LOOKS = [
  { name: '320', width: 320, height: 568 },
  { name: '390', width: 390, height: 844 },
  { name: '390-dark', width: 390, height: 844, dark: true },
  { name: '390-large', width: 390, height: 844, letters: 32 },
  { name: '1366', width: 1366, height: 768 },
  { name: '1366-dark', width: 1366, height: 768, dark: true },
];
type Look = (typeof LOOKS)[number];

/** Seen by customers; the others by the staff. */
const OF_CUSTOMERS = new Set<string>(
  `HomePage BemvindoPage CarrinhoPage CartoesPage ChatPage EditCartaoPage
  DetailNegocioPage EditAvaliacaoPage AvaliacaoPage FidelidadePage PedidosClientePage PedidoClientePage
  PesquisarProdutosPage ProdutoClientePage ProdutosCategoriaPage ProdutosClientePage ProdutosFidelidadePage
  PromocaoClientePage DetailUsuarioPage EditDadosPage EditEnderecoPage`.split(/\s+/),
);

/** With what a screen is opened. "@produtos" is the first document of that collection, "@produtos.id" its id. */
const PARAMETERS: Partial<Record<NomeTela, object>> = {
  AdicionarItemOpcoesPage: { itemOpcao: '@itens_opcao' },
  AdicionarOpcaoProdutosPage: { opcao: '@opcoes_produto' },
  AlterarPrecoItemPage: { item: '@itens_opcao' },
  AvaliacaoPage: { idDoPedido: '@pedidos.id' },
  BotWhatsappPage: { id: '@bot_whatsapp.id' },
  ConfiguracoesPage: { opcao: 'pedidos' },
  DetailClientePage: { id: '@usuarios.uid' },
  DetailCupomPage: { id: '@cupons_desconto.id' },
  DetailFidelidadePage: { id: '@usuarios.uid' },
  DetailMensagemEmpresaPage: { id: '@mensagens_empresa.id' },
  DetailPedidoPage: { id: '@pedidos.id' },
  DetailProdutoPage: { produto: '@pedidos.produtos.0' },
  DetailUtilizacaoCupomPage: { id: '@cupons_desconto.id' },
  DiaFluxoCaixaPage: { dia: new Date().toISOString().slice(0, 10) },
  EditAvaliacaoPage: { idDaAvaliacao: '@avaliacoes.id', idDoPedido: '@avaliacoes.pedidoId' },
  EditCategoriaPage: { id: '@categorias.id' },
  EditClientePage: { id: '@usuarios.uid' },
  EditHorarioPage: { id: '@dias_funcionamento.id' },
  EditItemOpcaoPage: { id: '@itens_opcao.id' },
  EditOpcoesProdutoPage: { id: '@opcoes_produto.id' },
  EditProdutoPage: { id: '@produtos.id' },
  EscolhaIngredientePage: { produto: '@produtos' },
  EscolherItensGlobaisPage: { itens: ['@itens_opcao'] },
  EscolherPesoPage: { produto: '@produtos' },
  ExibeIframePage: { url: 'about:blank', title: 'Política de Privacidade' },
  FinalizaPedidoPage: { id: '@pedidos.id' },
  ImagemChatPage: { imagem: 'assets/imgs/logo.png' },
  OrdenaItensOpcaoPage: { opcao: '@opcoes_produto.id' },
  OrdenaProdutosPage: { categoria: '@categorias' },
  PagarDespesaPage: { id: '@despesas.id' },
  PagarReceitaPage: { id: '@receitas.id' },
  PedidosPendentesPage: { id: '@usuarios.uid' },
  ProdutoClientePage: { id: '@produtos.id' },
  ProdutosCategoriaPage: { id: '@categorias.id' },
};

const built = spawnSync(`ng build --configuration development --output-path ${APP}`, { shell: true, stdio: 'inherit' });
if (built.status) process.exit(1);
mkdirSync(PICTURES, { recursive: true });
const dataDir = mkdtempSync(join(tmpdir(), 'olhar-'));
const settings = { PORT: `${await freePort(10)}`, DATA_DIR: dataDir, DEMO_PASSWORD, APP_DIR: join(APP, 'browser') };
const platform = await startPlatform(readConfig({ ...process.env, ...settings }));
const browser = await chromium.launch({ executablePath: await findChromium() });
const baseURL = `http://localhost:${settings.PORT}`;

const wanted = process.argv.slice(2);
// The lists of the screens need the app's compiler, so only their names are read.
const lists = ['app/telas.ts', 'app/telas-da-equipe.ts'].map((file) => readFileSync(file, 'utf8')).join('');
const all = Array.from(lists.matchAll(/^  (\w+Page)[:,]/gm), ([, name]) => name as NomeTela);
const names = all.filter((name) => !wanted.length || wanted.includes(name));
const isOfCustomers = (name: string) => OF_CUSTOMERS.has(name);
const faults = [
  ...(await lookAt(
    names.filter((name) => !isOfCustomers(name)),
    (page) => enterAsManager(page),
  )),
  ...(await lookAt(names.filter(isOfCustomers), (page) => enterAsCustomer(page, 'maria@cantina.com'))),
];

await browser.close();
await platform.stop();
rmSync(dataDir, { recursive: true });
for (const fault of faults) console.log(fault);
console.log(`${names.length} screens, ${faults.length} faults. The pictures are in ${PICTURES}.`);
process.exitCode = Number(faults.length > 0);

async function lookAt(screens: NomeTela[], enter: (page: Page) => Promise<void>): Promise<string[]> {
  if (!screens.length) return [];
  const context = await browser.newContext({
    baseURL,
    locale: 'pt-BR',
    timezoneId: 'America/Sao_Paulo',
    storageState: { cookies: [], origins: [{ origin: baseURL, localStorage: [{ name: 'local', value: 'centro' }] }] },
  });
  // The compiler marks functions with their names, also those that the page gets.
  await context.addInitScript('globalThis.__name = (named) => named');
  const page = await context.newPage();
  await page.setViewportSize(LOOKS[1]!);
  await enter(page);
  const found: string[] = [];
  for (const name of screens) {
    const opened = await open(page, name);
    if (!opened) {
      found.push(`${name}: did not open`);
      continue;
    }
    for (const look of LOOKS) {
      await change(page, look);
      await page.screenshot({ path: `${PICTURES}/${name}-${look.name}.png` });
      found.push(...(await page.evaluate(findFaults)).map((fault) => `${name} ${look.name}: ${fault}`));
    }
    await change(page, LOOKS[1]!);
    if (!(await close(page))) found.push(`${name}: asks whether to leave, though nothing was typed`);
  }
  await context.close();
  return found;
}

async function change(page: Page, { width, height, dark, letters = 16 }: Look): Promise<void> {
  await page.setViewportSize({ width, height });
  await page.emulateMedia({ colorScheme: dark ? 'dark' : 'light' });
  await page.addStyleTag({ content: `html { font-size: ${letters}px !important; }` });
  await page.waitForTimeout(250);
}

/** Through the app's own navigation. Answers whether the screen is there. */
async function open(page: Page, name: NomeTela): Promise<boolean> {
  const before = await page.locator('.ion-page').count();
  await page.evaluate(openInApp, [name, PARAMETERS[name] ?? {}] as const);
  await page.waitForTimeout(900);
  return (await page.locator('.ion-page').count()) > before;
}

/** Leaves the screen. Answers whether it went without a question: nothing was typed. */
async function close(page: Page): Promise<boolean> {
  const left = page.evaluate(async () => {
    const { navegacao } = (globalThis as unknown as Debugged).ng.getComponent(document.querySelector('app-root')!);
    await navegacao!.fecharModais();
    await navegacao!.voltar();
    return true;
  });
  const question = page.locator('ion-alert', { hasText: 'Sair sem salvar?' });
  if (
    await Promise.race([
      left,
      question.waitFor({ timeout: 3000 }).then(
        () => false,
        () => true,
      ),
    ])
  )
    return true;
  await question.getByRole('button', { name: 'Sim' }).click();
  await left;
  return false;
}

/** What a page that is not optimised tells of itself, as far as this needs it. */
interface Debugged {
  ng: {
    getComponent(element: Element): {
      navegacao?: {
        abrir(name: string, inputs: object): Promise<void>;
        fecharModais(): Promise<void>;
        voltar(): Promise<boolean>;
      };
      localService?: { consultar(collection: string): { subscribe(next: (found: object[]) => void): unknown } };
    };
  };
}

/** Runs in the browser, where stored times are what the screens expect. */
async function openInApp([name, parameters]: readonly [string, object]): Promise<void> {
  const { ng } = globalThis as unknown as Debugged;
  const components = [...document.querySelectorAll('*')].map((element) => ng.getComponent(element));
  const localService = components.find((component) => component?.localService)!.localService!;

  const entries = Object.entries(parameters).map(async ([key, value]) => [key, await read(value)]);
  const inputs = Object.fromEntries((await Promise.all(entries)) as [string, unknown][]) as object;
  await ng.getComponent(document.querySelector('app-root')!).navegacao!.abrir(name, inputs);

  async function read(value: unknown): Promise<unknown> {
    if (Array.isArray(value)) return Promise.all(value.map(read));
    if (typeof value !== 'string' || !value.startsWith('@')) return value;
    const [collection, ...path] = value.slice(1).split('.');
    const found = await new Promise<object[]>((resolve) => {
      localService.consultar(collection!).subscribe((documents) => documents.length && resolve(documents));
      setTimeout(resolve, 1500, []);
    });
    return path.reduce<unknown>((part, key) => (part as Record<string, unknown> | undefined)?.[key], found[0]);
  }
}
