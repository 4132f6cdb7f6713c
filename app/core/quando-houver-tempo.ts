/** Does work that nobody is waiting for while the page has nothing else to do. */
export function quandoHouverTempo(trabalho: () => unknown): void {
  if ('requestIdleCallback' in window) requestIdleCallback(trabalho, { timeout: 2000 });
  else setTimeout(trabalho, 50);
}
