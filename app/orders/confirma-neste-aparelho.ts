const chave = (local: string) => `confirmarPedidosAuto_${local}`;

/** Whether this device confirms the new orders of a business by itself; null before anybody has decided. */
export function confirmaNesteAparelho(local: string): boolean | null {
  return JSON.parse(localStorage.getItem(chave(local)) || 'null') as boolean | null;
}

export function definirConfirmacaoNesteAparelho(local: string, confirma: boolean | null): void {
  localStorage.setItem(chave(local), JSON.stringify(confirma));
}
