/**
 * The first screen comes in two parts: the frame, and what needs the database. The build leaves the second one in some
 * twenty files, for which a phone has to ask in several rounds. Here it becomes one, and the page asks for it before the
 * first part has run and would do so itself, but gives that one a head start on a slow connection.
 *
 * What the next screens share is put together in the same way, or opening one of them would ask for up to sixty files.
 */
import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { rolldown, type OutputChunk } from 'rolldown';
import { APP } from './new-build';

const PAGE = join(APP, 'index.html');
const STATS = join(APP, 'browser-stats.json');
const HEAD_START_MS = 400;
/** Of both parts together, as they travel. Beyond this the products come later than people wait for them. */
const LARGEST_KB = 240;
const SECOND_PART = ['app/shell/inicio.service.ts', 'app/storefront/home/conteudo-home.ts'];
/** In the order in which people come to them: what several screens need comes with the first of these. */
const NEXT_SCREENS = {
  product: 'app/storefront/produto-cliente/produto-cliente.page.ts',
  cart: 'app/checkout/carrinho/carrinho.page.ts',
  history: 'app/history/pedidos-cliente/pedidos-cliente.page.ts',
  signIn: 'app/accounts/sign-in/email/email.page.ts',
  dashboard: 'app/orders/dashboard/pedidos/pedidos.page.ts',
};
/** What a device of the staff begins with. */
const STAFF = [
  'app/core/data/sdk-de-contas.ts',
  'app/telas-da-equipe.ts',
  'app/orders/dashboard/pedidos/adiantar-painel.ts',
  NEXT_SCREENS.dashboard,
];
/** What opens for somebody who taps on a product before the app is there. */
const PRODUCT = [NEXT_SCREENS.product, 'app/core/messages/overlay-controllers.ts'];

interface Output {
  entryPoint?: string;
  imports: { path: string; kind: string }[];
}

const { outputs } = JSON.parse(await readFile(STATS, 'utf8')) as { outputs: Record<string, Output> };
const main = fileOf('app/main.ts');
const entries = Object.values(outputs).flatMap(({ entryPoint }) => entryPoint ?? []);
// Ionic asks one by one for what it needs beside the first screen, all of it small.
const ofIonic = entries.filter((source) => source.startsWith('node_modules/@ionic/core/'));
const secondPart = new Set([...SECOND_PART, ...ofIonic].flatMap((source) => [...filesFor(source)]));
const screens = entries.map(filesFor);
const shared = new Set(Object.keys(outputs).filter((file) => screens.filter((files) => files.has(file)).length > 1));

const chunks = await bundle();
const first = chunks.find(({ isEntry }) => isEntry)!;
const second = chunks.find(({ name }) => name === 'second')!;
checkSize(first.code + second.code);

for (const file of await readdir(APP)) if (/^(main|chunk)-.+\.js$/.test(file)) await rm(join(APP, file));
await Promise.all(chunks.map(({ fileName, code }) => writeFile(join(APP, fileName), code)));
// The service worker keeps for everybody what is named here alone and in double quotes.
const script = `<script>{
  const ask = (files) => Promise.all(files.split(' ').map((href) => new Promise((onload) =>
    document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href, onload })))));
  const second = new Promise((resolve) => setTimeout(() => {
    resolve(ask("${second.fileName}"));
    if (localStorage.getItem('empresa') === '1') ask('${filesBehind(STAFF)}');
  }, ${HEAD_START_MS}));
  addEventListener('click', ({ target }) => {
    const product = target.closest('#desenho :is(cartao-produto, page-produtos-destaque li)');
    if (product) second.then(() => ask('${filesBehind(PRODUCT)}'));
  });
}</script>`;
const page = await readFile(PAGE, 'utf8');
const [link, styles] = /<link rel="stylesheet" href="(.+?)">/.exec(page)!;
const [tag] = /<script src="main.+?<\/script>/.exec(page)!;
// The app is asked for before the rest of the page has arrived. The styles are short: to ask for them would take longer.
const look = `<style>${await readFile(join(APP, styles!), 'utf8')}</style>`;
await writeFile(
  PAGE,
  page.replace(tag, '').replace(link, () => tag.replace(main, first.fileName) + script + look),
);
await Promise.all([rm(STATS), rm(join(APP, styles!))]);

async function bundle(): Promise<OutputChunk[]> {
  const app = await rolldown({
    input: join(APP, main),
    preserveEntrySignatures: 'allow-extension',
    // The PDF writer would use them for pictures of web pages, which nobody makes.
    external: ['canvg', 'html2canvas'],
  });
  const { output } = await app.generate({
    entryFileNames: 'main-[hash].js',
    chunkFileNames: 'chunk-[hash].js',
    // The names are short already.
    minify: { mangle: false, compress: false },
    codeSplitting: {
      groups: [
        // A file goes into the first group that wants it.
        { name: 'first', tags: ['$initial'] },
        { name: 'second', test: (id) => secondPart.has(basename(id)) },
        ...Object.entries(NEXT_SCREENS).map(([name, source]) => {
          const files = filesFor(source);
          return { name, test: (id: string) => files.has(basename(id)) && shared.has(basename(id)) };
        }),
      ],
    },
  });
  await app.close();
  return output.filter((file) => file.type === 'chunk');
}

function fileOf(source: string): string {
  const file = Object.keys(outputs).find((name) => outputs[name]!.entryPoint === source);
  if (!file) throw new Error(`${source} is no longer loaded on its own.`);
  return file;
}

/** What these parts of the app need besides what everybody begins with. */
function filesBehind(sources: string[]): string {
  const files = new Set([first.fileName, second.fileName]);
  for (const source of sources)
    files.add(chunks.find(({ moduleIds }) => moduleIds.some((id) => basename(id) === fileOf(source)))!.fileName);
  for (const file of files)
    chunks.find(({ fileName }) => fileName === file)!.imports.forEach((needed) => files.add(needed));
  return [...files].slice(2).join(' ');
}

/** All that has to be there before this part of the app can run, besides the first part. */
function filesFor(source: string): Set<string> {
  const files = new Set([fileOf(source)]);
  for (const file of files) {
    for (const { path, kind } of outputs[file]!.imports) if (kind === 'import-statement') files.add(path);
  }
  files.delete(main);
  return files;
}

function checkSize(code: string): void {
  const kilobytes = Math.round(brotliCompressSync(code).length / 1000);
  console.log(`The first screen needs ${kilobytes} kB of JavaScript.`);
  if (kilobytes > LARGEST_KB) {
    throw new Error(`That is more than ${LARGEST_KB} kB. CONTRIBUTING.md says what the first visit may bring.`);
  }
}
