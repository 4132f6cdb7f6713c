const carregando = new Map<string, Promise<void>>();

/** Adds a script from outside to the page, once. One that failed to load is tried again the next time. */
export function carregarScript(url: string): Promise<void> {
  const anterior = carregando.get(url);
  if (anterior) return anterior;
  const promessa = new Promise<void>((resolver, rejeitar) => {
    const script = document.createElement('script');
    script.src = url;
    script.addEventListener('load', () => resolver());
    script.addEventListener('error', () => {
      script.remove();
      carregando.delete(url);
      rejeitar(new Error(`O script ${url} não carregou.`));
    });
    document.head.append(script);
  });
  carregando.set(url, promessa);
  return promessa;
}
