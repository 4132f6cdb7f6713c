import { FirebaseError } from 'firebase/app';
import { mensagemDaRecusa } from '../data/http';
import { Recusa } from '../recusa';

/** The code with which our server refuses a write. The database client never makes it up itself. */
const ESCRITA_RECUSADA = 'out-of-range';

/** What the database client says in a code alone. */
const TEXTOS: Record<string, string> = {
  // A page that was opened before an update may ask in a way that is no longer allowed.
  'permission-denied': 'Recarregue a página e tente novamente. Se continuar assim, você não tem permissão para isso.',
  unavailable: 'Verifique sua internet e tente novamente!',
};

/**
 * Why something was refused, in words for people: by a rule of the app, by the back end or by the database. Undefined for
 * a failure that nobody foresaw.
 */
export function textoDaRecusa(erro: unknown): string | undefined {
  if (erro instanceof FirebaseError) return erro.code === ESCRITA_RECUSADA ? erro.message : TEXTOS[erro.code];
  return erro instanceof Recusa ? erro.message : mensagemDaRecusa(erro);
}
