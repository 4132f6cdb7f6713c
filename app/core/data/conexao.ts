import { disableNetwork, enableNetwork, getDocFromServer, type DocumentReference } from 'firebase/firestore';
import {
  catchError,
  defer,
  distinctUntilChanged,
  first,
  fromEvent,
  map,
  merge,
  of,
  race,
  repeat,
  tap,
  timeout,
  timer,
  type Observable,
} from 'rxjs';
import { chegadas } from './reconexao';

const INTERVALO_MS = 10_000;
const PACIENCIA_MS = 4000;
const NOVA_TENTATIVA_MS = 2000;

/**
 * Whether the database answers, asked for a document again and again. The database client alone can take minutes to
 * notice a dead connection, and a minute more to try again; here a lost connection is back as soon as it can be had.
 * It is asked at once when something `mudou`, which the screen should show soon.
 */
export function vigiarConexao(documento: DocumentReference, mudou: Observable<unknown>): Observable<boolean> {
  let conectado = true;
  return defer(() => merge(getDocFromServer(documento), chegadas)).pipe(
    // The answer waits behind a long list that is on its way. Begun anew, that would never arrive on a slow connection.
    timeout(PACIENCIA_MS),
    first(Boolean),
    map(() => true),
    catchError(() => of(false)),
    tap((respondeu) => {
      conectado = respondeu;
      if (!respondeu) void recomecar(documento);
    }),
    repeat({
      delay: () => race(fromEvent(window, 'offline'), mudou, timer(conectado ? INTERVALO_MS : NOVA_TENTATIVA_MS)),
    }),
    distinctUntilChanged(),
  );
}

async function recomecar({ firestore }: DocumentReference): Promise<void> {
  await disableNetwork(firestore);
  await enableNetwork(firestore);
}
