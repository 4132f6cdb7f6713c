/** After so long in the background a page may start anew: whoever comes back has finished what he was doing. */
const AUSENCIA_MS = 60 * 60 * 1000;
/** A page that has just begun anew and still lacks a file would lack it again after reloading. */
const CARENCIA_MS = 60 * 1000;
const RENOVADA = 'pagina-renovada';

/** Installs the service worker and keeps the open page from growing old. */
export async function ligarServiceWorker(guardarTelas: boolean): Promise<ServiceWorkerRegistration | undefined> {
  if (!('serviceWorker' in navigator)) return undefined;
  try {
    const registro = await navigator.serviceWorker.register('service-worker.js');
    console.log('Service worker registrado.');
    renovarPagina(registro);
    if (guardarTelas) await pedirTelas(registro);
    return registro;
  } catch (erro) {
    console.warn('Service worker não registrado.', erro);
    return undefined;
  }
}

/** Of the newest version, also when its worker waits until no page is open. */
async function pedirTelas(registro: ServiceWorkerRegistration): Promise<void> {
  const { waiting, active } = await navigator.serviceWorker.ready;
  (waiting ?? active)?.postMessage('guardar telas');
  registro.addEventListener('updatefound', () => registro.installing?.postMessage('guardar telas'));
}

function renovarPagina(registro: ServiceWorkerRegistration): void {
  const { serviceWorker } = navigator;
  let haNovaVersao = false;
  let saida = Infinity;

  // The first worker of a page brings nothing new.
  registro.addEventListener('updatefound', () => (haNovaVersao ||= !!serviceWorker.controller));
  // This page is older than the files on the server, and one of them is gone.
  serviceWorker.addEventListener('message', ({ data }) => {
    if (data !== 'versão antiga' || Date.now() - Number(sessionStorage.getItem(RENOVADA)) < CARENCIA_MS) return;
    sessionStorage.setItem(RENOVADA, String(Date.now()));
    location.reload();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'hidden') saida = Date.now();
    else if (haNovaVersao && Date.now() - saida > AUSENCIA_MS) location.reload();
    else void registro.update().catch(() => undefined);
  });
}
