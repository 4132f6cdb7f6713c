const CHAVE = 'impressoras';

/** Ids of the printers chosen on this device. */
export function impressorasDoAparelho(): string[] {
  const guardado = localStorage.getItem(CHAVE)?.trim();
  const escolhidas = guardado && guardado !== 'undefined' ? (JSON.parse(guardado) as string[]) : [];
  // Earlier versions knew one printer only.
  const anterior = localStorage.getItem('selectedPrinter');
  return escolhidas.length || !anterior ? escolhidas : [anterior];
}

export function guardarImpressoras(ids: string[]): void {
  localStorage.setItem(CHAVE, ids.length ? JSON.stringify(ids) : '');
  localStorage.removeItem('selectedPrinter');
}
