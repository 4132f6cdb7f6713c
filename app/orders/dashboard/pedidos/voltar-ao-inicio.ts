const PARADO_MS = 20_000;
const PERTO_DO_TOPO_PX = 2500;

/**
 * What a list does when orders come in while somebody has scrolled down in it: after a while without use it goes back
 * to its top, and near the top it only becomes short again.
 */
export function voltarAoInicio(pagina: number, semUsoMs: number, rolagemPx: number): 'fica' | 'encurta' | 'volta' {
  const parado = semUsoMs > PARADO_MS;
  const pertoDoTopo = rolagemPx > 0 && rolagemPx < PERTO_DO_TOPO_PX;
  if (pagina <= 2 || (!parado && !pertoDoTopo)) return 'fica';
  return parado ? 'volta' : 'encurta';
}
