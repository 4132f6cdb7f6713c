/**
 * Opens every screen of the app on a small phone, a phone and a desktop, in both colours and with letters of twice the
 * size, and says where a word or an amount breaks, something leaves the window, two texts lie on each other, or a screen
 * asks whether to leave it though nothing was typed. The pictures stand in test-results/olhar. With names it opens only
 * those: npm run olhar -- DetailPedidoPage. With --como-esta it looks at the app as it was built the last time.
 */
import { spawnSync } from 'node:child_process';
import { globSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from '@playwright/test';
import type { NomeTela } from '../app/telas';
import { readConfig } from '../platform/config';
import { startPlatform } from '../platform/platform';
import { freePort } from '../test/free-port';
import { DEMO_PASSWORD, enterAsManager, enterCheckout } from '../test/browser/people';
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

/** Who sees which screens, and in how many windows at once they are opened. The staff sees all others. */
const PEOPLE = [
  {
    windows: 1,
    enter: (page: Page) => page.goto('/centro'),
    screens: `BemvindoPage CadastroPage CelularPage EmailPage EscolherLocalPage EsqueciSenhaPage LoginEmpresaPage`,
  },
  {
    windows: 2,
    enter: (page: Page) => enterCheckout(page, 'maria@cantina.com'),
    screens: `AvaliacaoPage CarrinhoPage CartoesPage ChatPage CompletarCadastroAutoPage ConfirmarUsuarioPage
      DetailNegocioPage DetailUsuarioPage EditCartaoPage EditDadosPage EditEnderecoPage EscolherPesoPage EscolherSaborProdutoPage ExibeAvaliacoesPage
      FidelidadePage HomePage ListaProdutosDestaquePage PedidoClientePage PedidosClientePage ProdutoClientePage
      ProdutosCategoriaPage ProdutosFidelidadePage PromocaoClientePage`,
  },
  { windows: 6, enter: (page: Page) => enterAsManager(page), screens: '' },
];

/**
 * With what a screen is opened; a list opens it several times. "@produtos" is the first document of that collection,
 * "@produtos.id" its id, and "@caixas?status=aberto" the first that is open. "()18:00" is a function that answers "18:00".
 */
const PARAMETERS: Partial<Record<NomeTela, object>> = {
  AdicionarItemOpcoesPage: { itemOpcao: '@itens_opcao' },
  AdicionarOpcaoProdutosPage: { opcao: '@opcoes_produto' },
  AlterarPrecoItemPage: { item: '@itens_opcao' },
  AvaliacaoPage: { idDoPedido: '@pedidos.id' },
  BotWhatsappPage: { id: 'resumoPedido' },
  ConfigImpressoraCategoriaPage: { id: '@categorias.id' },
  ConfigNfceCategoriaPage: { id: '@categorias.id' },
  ConfiguracoesPage: [
    { opcao: 'produtos' },
    { opcao: 'pedidos' },
    { opcao: 'avaliacoes' },
    { opcao: 'cadastros' },
    { opcao: 'notafiscal' },
    { opcao: 'facebook' },
    { opcao: 'seguranca' },
    { opcao: 'outros' },
  ],
  DetailClientePage: { id: '@usuarios.uid' },
  DetailCupomPage: { id: '@cupons_desconto.id' },
  DetailFidelidadePage: { id: '@usuarios.uid' },
  DetailMensagemEmpresaPage: { id: '@mensagens_empresa.id' },
  DetailPedidoConsumoPage: { id: '@pedidos.id' },
  DetailPedidoPage: { id: '@pedidos.id' },
  DetailProdutoPage: { produto: '@pedidos.produtos.0' },
  DetailUtilizacaoCupomPage: { id: '@cupons_desconto.id' },
  DetalhesHistoricoPage: {
    historico: {
      insumo: { nome: 'Açúcar', codigo: '12' },
      operacao: 'Entrada',
      tipo: 'Compra',
      data: '2026-12-01T12:00:00Z',
      dataCadastro: '2026-12-01T12:00:00Z',
      unidadeMedida: 'Kg',
      quantidade: 2.5,
      quantidadeAnterior: 1,
      quantidadeFinal: 3.5,
      precoCusto: 4.9,
    },
  },
  DetalhesInsumoPage: { insumoId: 'acucar' },
  DiaFluxoCaixaPage: { dia: new Date().toISOString().slice(0, 10) },
  EditAvaliacaoPage: { idDaAvaliacao: '@avaliacoes.id', idDoPedido: '@avaliacoes.idDoPedido' },
  EditCaixaHorarioPage: {
    horario: {
      inicio: '@pedidos.data_hora',
      termino: '@pedidos.data_hora',
      agendamento: true,
      maximo: { entregas: 5, retiradas: 5 },
      formatHorarioInicio: '()18:00',
      formatHorarioTermino: '()18:30',
    },
    titulo: 'Editar Horário',
  },
  EditCategoriaPage: { id: '@categorias.id' },
  EditClientePage: { id: '@usuarios.uid' },
  EditDescontoPage: { id: '@cupons_desconto.id' },
  EditDespesaPage: { id: '@despesas.id' },
  EditFornecedorPage: { id: '@fornecedores.id' },
  EditHorarioPage: { id: '@dias_funcionamento.id' },
  EditHorarioVendaPage: [
    { periodo: { inicio: '18:00', termino: '18:30', agendamento: true, maximo: { entregar: 10, retirar: 10 } } },
    {
      periodo: { inicio: '18:00', termino: '23:00', agendamento: true, maximo: { entregar: 10, retirar: 10 } },
      funcionamento: { inicio: '18:00', termino: '23:00', vendas: [] },
      configurar: true,
    },
  ],
  EditInsumosXmlPage: {
    produtos: [{ nome: 'Açúcar refinado', unidadeMedida: 'Kg', quantidade: 10, precoCusto: 4.9 }],
    arquivo: {},
    dataNotaFiscal: '2026-12-01T12:00:00Z',
  },
  EditItemOpcaoPage: { id: '@itens_opcao.id' },
  EditOpcoesProdutoPage: { id: '@opcoes_produto.id' },
  EditPedidoPage: [{ tipo: 'Entregar' }, { tipo: 'Consumir' }, { id: '@pedidos.id' }],
  EditProdutoPage: { id: '@produtos.id' },
  EscolhaIngredientePage: { produto: '@produtos' },
  EscolherInsumoPage: { insumos: [{ id: 'acucar', nome: 'Açúcar' }] },
  EscolherItensGlobaisPage: { itens: ['@itens_opcao'] },
  EscolherPesoPage: { produto: '@produtos' },
  EscolherSaborProdutoPage: {
    sabores: [{ id: 'sabor', nome: '1º sabor', qnt: 1, obrigatorio: true, sabor: true }],
    itens: [{ id: 'calabresa', nome: 'Calabresa', preco: 48, on: true }],
  },
  ExibeIframePage: { url: 'about:blank', title: 'Política de Privacidade' },
  FichaTecnicaPage: { produtoId: '@produtos.id' },
  FinalizaPedidoConsumoPage: { id: '@pedidos.id' },
  FinalizaPedidoPage: { id: '@pedidos.id' },
  FormaPagamentoPedidoPage: { total: 84.9 },
  ImagemChatPage: { imagem: 'assets/imgs/logo.png' },
  LancamentoCaixaPage: { caixa: '@caixas_financeiro?status=aberto' },
  ModalPedidosPage: { agendamento: { pedido: '@pedidos' }, formatar: '()18:00' },
  OrdenaItensOpcaoPage: { opcao: '@opcoes_produto.id' },
  OrdenaProdutosPage: { categoria: '@categorias' },
  PagarDespesaPage: { id: '@despesas.id' },
  PagarReceitaPage: { id: '@receitas.id' },
  PedidosPendentesPage: { id: '@clientes_prazo.id', titulo: 'Pedidos Pendentes', pagos: true },
  ProdutoClientePage: { id: '@produtos.id' },
  ProdutosCategoriaPage: { categoria: '@categorias' },
  RegistrarMovimentacaoInsumoPage: { insumoId: 'acucar' },
  VincularInsumoPage: { insumoId: 'acucar' },
};

/** The screens that the app opens above the others, with the style class that each then has. */
const MODAL = new Map([
  ['CompletarCadastroAutoPage', 'floating-completar-cadastro'],
  ['ConfirmarUsuarioPage', 'floating-confirmar-usuario'],
]);
for (const file of globSync('app/**/*.{ts,html}')) {
  for (const [, name, more] of readFileSync(file, 'utf8').matchAll(/abrirModal(?:<[^(]*>)?\(\s*'(\w+)'([^;"]*)/g)) {
    MODAL.set(name!, MODAL.get(name!) === '' ? '' : (/classe: '([^']*)'/.exec(more!)?.[1] ?? ''));
  }
}

const wanted = process.argv.slice(2).filter((name) => !name.startsWith('-'));
if (!process.argv.includes('--como-esta')) {
  const built = spawnSync(`ng build --configuration development --output-path ${APP}`, {
    shell: true,
    stdio: 'inherit',
  });
  if (built.status) process.exit(1);
}
mkdirSync(PICTURES, { recursive: true });
const dataDir = mkdtempSync(join(tmpdir(), 'olhar-'));
const settings = { PORT: `${await freePort(10)}`, DATA_DIR: dataDir, DEMO_PASSWORD, APP_DIR: join(APP, 'browser') };
const platform = await startPlatform(readConfig({ ...process.env, ...settings }));
const browser = await chromium.launch({ executablePath: await findChromium() });
const baseURL = `http://localhost:${settings.PORT}`;

// The lists of the screens need the app's compiler, so only their names are read.
const lists = ['app/telas.ts', 'app/telas-da-equipe.ts'].map((file) => readFileSync(file, 'utf8')).join('');
const all = Array.from(lists.matchAll(/^  (\w+Page)[:,]/gm), ([, name]) => name as NomeTela);
// This one goes away by itself.
const left = new Set(all.filter((name) => (wanted.length ? wanted.includes(name) : name !== 'PopUpPage')));
const count = left.size;
const faults: string[] = [];
const visits = PEOPLE.flatMap(({ windows, enter, screens }) => {
  const theirs = [...left].filter((name) => !screens || screens.split(/\s+/).includes(name));
  for (const name of theirs) left.delete(name);
  return theirs.length ? visit(theirs, enter, Math.min(windows, theirs.length)) : [];
});
await Promise.all(visits);

await browser.close();
await platform.stop();
rmSync(dataDir, { recursive: true });
for (const fault of faults.sort()) console.log(fault);
console.log(`${count} screens, ${faults.length} faults. The pictures are in ${PICTURES}.`);
process.exitCode = Number(faults.length > 0);

/** Signs in once, and opens the screens in so many windows. */
async function visit(screens: NomeTela[], enter: (page: Page) => Promise<unknown>, windows: number): Promise<void> {
  const context = await browser.newContext({
    baseURL,
    locale: 'pt-BR',
    timezoneId: 'America/Sao_Paulo',
    storageState: { cookies: [], origins: [{ origin: baseURL, localStorage: [{ name: 'local', value: 'centro' }] }] },
  });
  // The compiler marks functions with their names, also those that the page gets.
  await context.addInitScript('globalThis.__name = (named) => named');
  const first = await context.newPage();
  await first.setViewportSize(LOOKS[1]!);
  await enter(first);
  const others = Array.from({ length: windows - 1 }, async () => {
    const page = await context.newPage();
    await page.setViewportSize(LOOKS[1]!);
    await page.goto('/centro');
    await lookAt(page, screens);
  });
  await Promise.all([lookAt(first, screens), ...others]);
  await context.close();
}

/** Takes one screen after the other from the list, which several windows share. */
async function lookAt(page: Page, screens: NomeTela[]): Promise<void> {
  // What is far down is measured, too.
  await page.addStyleTag({ content: '* { content-visibility: visible !important; }' });
  let now = '';
  page.on('pageerror', ({ message }) => faults.push(`${now}: fails with "${message.slice(0, 200)}"`));
  for (let name; (name = screens.shift());) {
    const openings = [PARAMETERS[name] ?? {}].flat();
    for (const [i, parameters] of openings.entries()) {
      now = openings.length > 1 ? `${name}-${i + 1}` : name;
      await lookAtOne(page, name, parameters, now).catch((error: Error) => {
        faults.push(`${now}: ${error.message.slice(0, 300)}`);
      });
    }
  }
}

async function lookAtOne(page: Page, name: NomeTela, parameters: object, title: string): Promise<void> {
  await page.evaluate(openInApp, [name, parameters, MODAL.get(name)] as const);
  await page.evaluate(becomeQuiet);
  for (const notice of await page.evaluate(closeNotices)) faults.push(`${title}: says "${notice}"`);
  for (const look of LOOKS) {
    await change(page, look);
    await page.screenshot({ path: `${PICTURES}/${title}-${look.name}.png` });
    faults.push(...(await page.evaluate(findFaults)).map((fault) => `${title} ${look.name}: ${fault}`));
  }
  await change(page, LOOKS[1]!);
  if (!(await page.evaluate(isOpen, name))) return void faults.push(`${title}: does not stay open`);
  if (!(await close(page))) faults.push(`${title}: asks whether to leave, though nothing was typed`);
}

async function change(page: Page, { width, height, dark, letters = 16 }: Look): Promise<void> {
  await page.setViewportSize({ width, height });
  await page.emulateMedia({ colorScheme: dark ? 'dark' : 'light' });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Page.setFontSizes', { fontSizes: { standard: letters } });
  await page.evaluate(becomeQuiet);
}

/** Leaves the screen. Answers whether it went without a question: nothing was typed. */
async function close(page: Page): Promise<boolean> {
  const left = page.evaluate(async () => {
    const modal = [...document.querySelectorAll<HTMLElement & { dismiss(): Promise<boolean> }>('ion-modal')].at(-1);
    const { navegacao } = (globalThis as unknown as Debugged).ng.getComponent(document.querySelector('app-root')!);
    await (modal ? modal.dismiss() : navegacao!.voltar());
    return true;
  });
  const question = page.locator('ion-alert', { hasText: 'Sair sem salvar?' });
  const asked = question.waitFor({ timeout: 5000 }).then(
    () => false,
    () => true,
  );
  if (await Promise.race([left, asked])) return true;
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
        abrirModal(name: string, inputs: object, options: object): Promise<unknown>;
        voltar(): Promise<boolean>;
      };
      localService?: { consultar(collection: string): { subscribe(next: (found: object[]) => void): unknown } };
    };
  };
}

/** Runs in the browser. */
function isOpen(name: string): boolean {
  const { ng } = globalThis as unknown as Debugged;
  return [...document.querySelectorAll('.ion-page')].some(
    (page) => getComputedStyle(page).display !== 'none' && ng.getComponent(page)?.constructor.name.endsWith(name),
  );
}

/** What the app says on top of the screen. Runs in the browser. */
async function closeNotices(): Promise<string[]> {
  const notices = [...document.querySelectorAll<HTMLElement & { dismiss(): Promise<boolean> }>('ion-alert')];
  await Promise.all(notices.map((notice) => notice.dismiss()));
  return notices.map((notice) => notice.innerText.replace(/\s+/g, ' '));
}

/** Waits until the page no longer changes. Runs in the browser. */
async function becomeQuiet(): Promise<void> {
  await new Promise<void>((resolve) => {
    const end = setTimeout(finish, 4000);
    let pause = setTimeout(finish, 200);
    const watch = new MutationObserver(() => {
      clearTimeout(pause);
      pause = setTimeout(finish, 200);
    });
    watch.observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true });

    function finish(): void {
      watch.disconnect();
      clearTimeout(end);
      clearTimeout(pause);
      resolve();
    }
  });
}

/** Through the app's own navigation. Runs in the browser, where stored times are what the screens expect. */
async function openInApp([name, parameters, modal]: readonly [string, object, string?]): Promise<void> {
  const { ng } = globalThis as unknown as Debugged;
  const localService = await findLocalService();
  const { navegacao } = ng.getComponent(document.querySelector('app-root')!);
  const inputs = (await read(parameters)) as object;
  if (modal === undefined) return navegacao!.abrir(name, inputs);
  await new Promise<void>((resolve, reject) => {
    navegacao!.abrirModal(name, inputs, { classe: modal, aoAbrir: resolve }).catch(reject);
  });

  /** The first components that have it come a moment after the page. */
  async function findLocalService(): Promise<NonNullable<ReturnType<typeof ng.getComponent>['localService']>> {
    for (;;) {
      for (const element of document.querySelectorAll('*')) {
        const found = ng.getComponent(element)?.localService;
        if (found) return found;
      }
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }

  async function read(value: unknown): Promise<unknown> {
    if (Array.isArray(value)) return Promise.all(value.map(read));
    if (value && typeof value === 'object') {
      const members = Object.entries(value).map(async ([key, member]) => [key, await read(member)]);
      return Object.fromEntries((await Promise.all(members)) as [string, unknown][]);
    }
    if (typeof value === 'string' && value.startsWith('()')) return () => value.slice(2);
    if (typeof value !== 'string' || !value.startsWith('@')) return value;
    const [from, ...path] = value.slice(1).split('.');
    const [collection, member, wanted] = from!.split(/[?=]/);
    const found = await new Promise<object[]>((resolve, reject) => {
      localService.consultar(collection!).subscribe((documents) => documents.length && resolve(documents));
      setTimeout(reject, 30_000, new Error(`"${collection}" is empty`));
    });
    const first = found.find((one) => !member || (one as Record<string, unknown>)[member] === wanted);
    return path.reduce<unknown>((part, key) => (part as Record<string, unknown> | undefined)?.[key], first);
  }
}
