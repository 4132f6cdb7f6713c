import { FirebaseError } from 'firebase/app';
import { mensagemDaRecusa } from '../data/http';
import { Recusa } from '../recusa';

/** The code with which our server refuses a write. The database client never makes it up itself. */
const ESCRITA_RECUSADA = 'out-of-range';

/**
 * Why something was refused, in words for people: by a rule of the app, by the back end or by the database. Undefined for
 * a failure that nobody foresaw.
 */
export function textoDaRecusa(erro: unknown): string | undefined {
  if (erro instanceof FirebaseError && erro.code === 'permission-denied') return 'Você não tem permissão para isso.';
  const escritaRecusada = erro instanceof FirebaseError && erro.code === ESCRITA_RECUSADA;
  return erro instanceof Recusa || escritaRecusada ? erro.message : mensagemDaRecusa(erro);
}
