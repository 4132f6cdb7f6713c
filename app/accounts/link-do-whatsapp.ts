/** What the device remembers of a link that the business sent to a customer by WhatsApp. */

/** So often a customer is asked whether the account that a late link opened is his. */
const CONFIRMACOES = 3;

const PRAZO_EXCEDIDO = 'prazoLoginAutomaticoExpirado';
const CONFIRMADAS = 'qntLoginAutomatico';

export function tokenDoLink(): string | null {
  return localStorage.getItem('tokenWhatsApp') || null;
}

export function esquecerLink(): void {
  for (const chave of ['tokenWhatsApp', 'whatsapp', PRAZO_EXCEDIDO, CONFIRMADAS]) localStorage.removeItem(chave);
}

/** The back end says that the link was opened later than it should. */
export function marcarPrazoExcedido(): void {
  localStorage.setItem(PRAZO_EXCEDIDO, 'true');
}

export function faltaConfirmar(): boolean {
  return Boolean(tokenDoLink()) && localStorage.getItem(PRAZO_EXCEDIDO) === 'true' && confirmadas() < CONFIRMACOES;
}

export function contarConfirmacao(): void {
  localStorage.setItem(CONFIRMADAS, `${confirmadas() + 1}`);
}

/** The address of the page without the link's token, so that opening it again signs nobody in. */
export function enderecoSemToken(endereco: string, token: string): string {
  const { origin } = new URL(endereco);
  const caminho = endereco.slice(origin.length).replace(token, '');
  return caminho.startsWith('/') ? caminho : `/${caminho}`;
}

function confirmadas(): number {
  return Number(localStorage.getItem(CONFIRMADAS)) || 0;
}
