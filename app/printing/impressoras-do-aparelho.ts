import { TipoImpressao } from './impressao';

/** The printers chosen on this device, by what it prints on them; the key of each list in the device's storage. */
export const ListaDoAparelho = {
  /** Prints everything, unless one of the other two is in use. */
  geral: 'impressoras',
  pedidos: 'impressoras-pedidos',
  notasFiscais: 'impressoras-nf',
} as const;
export type ListaDoAparelho = (typeof ListaDoAparelho)[keyof typeof ListaDoAparelho];

/** Ids of the printers chosen on this device. */
export function impressorasDoAparelho(lista: ListaDoAparelho = ListaDoAparelho.geral): string[] {
  const guardado = localStorage.getItem(lista)?.trim();
  const escolhidas = guardado && guardado !== 'undefined' ? (JSON.parse(guardado) as string[]) : [];
  if (lista !== ListaDoAparelho.geral || escolhidas.length) return escolhidas;
  // Earlier versions knew one printer only.
  const anterior = localStorage.getItem('selectedPrinter');
  return anterior ? [anterior] : [];
}

/** Where this device prints such a ticket. */
export function impressorasPara(tipo?: TipoImpressao): string[] {
  const { geral, pedidos, notasFiscais } = ListaDoAparelho;
  const separadas = [pedidos, notasFiscais].some((lista) => impressorasDoAparelho(lista).length);
  if (!separadas) return impressorasDoAparelho(geral);
  return impressorasDoAparelho(tipo === TipoImpressao.nfce ? notasFiscais : pedidos);
}

export function guardarImpressoras(ids: string[], lista: ListaDoAparelho = ListaDoAparelho.geral): void {
  localStorage.setItem(lista, ids.length ? JSON.stringify(ids) : '');
  if (lista === ListaDoAparelho.geral) localStorage.removeItem('selectedPrinter');
}
