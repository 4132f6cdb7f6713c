import { plataforma } from './aparelho';

/** Opens an address outside the app: a page of somebody else, a phone number, a chat. */
export function abrirLinkExterno(endereco: string): void {
  // The installed app hands other addresses to the system; on iOS only the page itself may do so.
  const destino = { ios: '_self', android: '_system' }[plataforma()] ?? '_blank';
  window.open(endereco, destino, 'noopener');
}
