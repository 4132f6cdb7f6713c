import { primeiraTela, telas, versao } from './construcao';

declare const self: ServiceWorkerGlobalScope;

const PAGINA = './';
const ATUAL = `app-${versao}`;
/** Holds the page of the newest version alone, which may be that of a worker that still waits. */
const ABERTURA = 'abertura';
/** On a connection that hardly works, the stored page opens after this time. */
const ESPERA_MS = 4000;

/** The build puts a hash of the content into these names, so what was stored once stays right. */
const COM_HASH = /\/(media\/.+|(main|chunk|styles|polyfills)-[\w-]{8}\.\w+)$/;

// The worker before this one stays until no page is open. Chromium loses what is asked of a worker while it is being
// replaced, and a reload would wait for its page for ever.
self.addEventListener('install', (evento) => {
  // Without the files the worker is still good for pushes.
  evento.waitUntil(guardarAbertura().catch(console.error));
});

self.addEventListener('activate', (evento) => {
  evento.waitUntil(
    Promise.all([self.clients.claim(), esquecerVersoes(), self.registration.navigationPreload?.enable()]),
  );
});

self.addEventListener('message', (evento) => {
  // A device of the staff stays on one page for days. It must find every screen of its version, also after an update.
  if (evento.data === 'guardar telas') evento.waitUntil(guardar(telas).catch(console.error));
});

self.addEventListener('fetch', (evento) => {
  const { method, mode, url } = evento.request;
  const { origin, pathname } = new URL(url);
  if (method !== 'GET' || origin !== self.location.origin) return;
  if (mode === 'navigate') evento.respondWith(abrirPagina(evento));
  else if (COM_HASH.test(pathname) || primeiraTela.includes(pathname.slice(1))) evento.respondWith(lerArquivo(evento));
});

/** The newest page, so that nobody is left on an old version; the stored one when the server does not answer. */
async function abrirPagina({ request, preloadResponse }: FetchEvent): Promise<Response> {
  const daRede = Promise.resolve(preloadResponse as Promise<Response | undefined>).then((pagina) =>
    // Without a connection Firefox does not fail here, but hands over a page that is an error.
    pagina && pagina.type !== 'error' ? pagina : fetch(request),
  );
  const guardada = () => caches.match(PAGINA, { cacheName: ABERTURA });
  const demora = new Promise((resolver) => setTimeout(resolver, ESPERA_MS)).then(guardada);
  try {
    const pagina = (await Promise.race([daRede, demora])) ?? (await daRede);
    return pagina.status < 500 ? pagina : ((await guardada()) ?? pagina);
  } catch {
    return (await guardada()) ?? Response.error();
  }
}

/** Pages opened before an update go on with the files of their version. */
async function lerArquivo(evento: FetchEvent): Promise<Response> {
  const { request, clientId } = evento;
  const guardado = await procurar(request.url);
  if (guardado) return guardado;
  const arquivo = await fetch(request);
  if (arquivo.ok) {
    const copia = arquivo.clone();
    evento.waitUntil(caches.open(ATUAL).then((cache) => cache.put(request, copia)));
  }
  if (arquivo.status === 404) (await self.clients.get(clientId))?.postMessage('versão antiga');
  return arquivo;
}

async function procurar(endereco: string): Promise<Response | undefined> {
  const sempre = { ignoreVary: true };
  return (await caches.match(endereco, { ...sempre, cacheName: ATUAL })) ?? caches.match(endereco, sempre);
}

/** The page comes last: it is of use only with all its files. */
async function guardarAbertura(): Promise<void> {
  await guardar(primeiraTela);
  await (await caches.open(ABERTURA)).add(new Request(PAGINA, { cache: 'no-cache' }));
}

/** Takes over what an earlier version or the browser already has, and asks the server for the rest. */
async function guardar(arquivos: string[]): Promise<void> {
  const cache = await caches.open(ATUAL);
  for (const arquivo of arquivos) {
    if (await cache.match(arquivo, { ignoreVary: true })) continue;
    const duradouro = COM_HASH.test(`/${arquivo}`);
    const anterior = duradouro ? await caches.match(arquivo, { ignoreVary: true }) : undefined;
    if (anterior) await cache.put(arquivo, anterior);
    else await cache.add(new Request(arquivo, { cache: duradouro ? 'default' : 'no-cache' }));
  }
}

/** Keeps the version before this one: what both have in common need not be loaded again. */
async function esquecerVersoes(): Promise<void> {
  const anteriores = (await caches.keys()).filter((nome) => nome.startsWith('app-') && nome !== ATUAL);
  await Promise.all(anteriores.slice(0, -1).map((nome) => caches.delete(nome)));
}
