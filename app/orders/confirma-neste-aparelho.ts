const chave = (local: string) => `confirmarPedidosAuto_${local}`;

/** Whether this device confirms the new orders of a business by itself. */
export function confirmaNesteAparelho(local: string): boolean {
  return localStorage.getItem(chave(local)) === 'true';
}

export function definirConfirmacaoNesteAparelho(local: string, confirma: boolean): void {
  localStorage.setItem(chave(local), String(confirma));
}
