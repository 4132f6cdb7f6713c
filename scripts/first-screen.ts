/**
 * The first screen comes in two parts: the frame, and what needs the database. The build leaves the second one in some
 * twenty files, for which a phone has to ask in several rounds. Here it becomes one, and the page asks for it before the
 * first part has run and would do so itself, but gives that one a head start on a slow connection.
 */
import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { rolldown, type OutputChunk } from 'rolldown';

const APP = 'dist';
const PAGE = join(APP, 'index.html');
const STATS = join(APP, 'browser-stats.json');
const HEAD_START_MS = 400;
/** Of both parts together, as they travel. Beyond this the products come later than people wait for them. */
const LARGEST_KB = 240;
const SECOND_PART = ['app/shell/inicio.service.ts', 'app/storefront/home/conteudo-home.ts'];

interface Output {
  entryPoint?: string;
  imports: { path: string; kind: string }[];
}

const { outputs } = JSON.parse(await readFile(STATS, 'utf8')) as { outputs: Record<string, Output> };
const main = fileOf('app/main.ts');
const together = new Set<string>();
SECOND_PART.map(fileOf).forEach(collect);

const chunks = await bundle();
const first = chunks.find(({ isEntry }) => isEntry)!;
const second = chunks.find(({ name }) => name === 'second')!;
checkSize(first.code + second.code);

for (const file of await readdir(APP)) if (/^(main|chunk)-.+\.js$/.test(file)) await rm(join(APP, file));
await Promise.all(chunks.map(({ fileName, code }) => writeFile(join(APP, fileName), code)));
const script = `<script>setTimeout(() => document.head.append(Object.assign(document.createElement('link'),
  { rel: 'modulepreload', href: "${second.fileName}" })), ${HEAD_START_MS})</script>`;
const page = await readFile(PAGE, 'utf8');
const [link, styles] = /<link rel="stylesheet" href="(.+?)">/.exec(page)!;
const [tag] = /<script src="main.+?<\/script>/.exec(page)!;
// The app is asked for before the rest of the page has arrived. The styles are short: to ask for them would take longer.
const look = `<style>${await readFile(join(APP, styles!), 'utf8')}</style>`;
await writeFile(
  PAGE,
  page.replace(tag, '').replace(link, () => tag.replace(main, first.fileName) + script + look),
);
await rm(STATS);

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
        { name: 'first', tags: ['$initial'], priority: 2 },
        { name: 'second', test: (id) => together.has(basename(id)), priority: 1 },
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

function collect(file: string): void {
  if (file === main || together.has(file)) return;
  together.add(file);
  for (const { path, kind } of outputs[file]!.imports) if (kind === 'import-statement') collect(path);
}

function checkSize(code: string): void {
  const kilobytes = Math.round(brotliCompressSync(code).length / 1000);
  console.log(`The first screen needs ${kilobytes} kB of JavaScript.`);
  if (kilobytes > LARGEST_KB) {
    throw new Error(`That is more than ${LARGEST_KB} kB. CONTRIBUTING.md says what the first visit may bring.`);
  }
}
