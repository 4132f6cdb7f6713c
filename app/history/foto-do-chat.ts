import { ambiente } from '../core/ambiente';

const NUVEM = 'https://firebasestorage.googleapis.com';

/** Whether that is the address of a picture from a chat of the business, and not of one that lies somewhere else. */
export function ehFotoDoChat(endereco: string, localId: string): boolean {
  const pasta = `/v0/b/${ambiente.firebase.storageBucket}/o/${encodeURIComponent(`locais/${localId}/chats/`)}`;
  return endereco.startsWith(pasta) || endereco.startsWith(NUVEM + pasta);
}
