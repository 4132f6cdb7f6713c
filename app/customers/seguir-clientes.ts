import {
  doc,
  documentId,
  endBefore,
  orderBy,
  query,
  startAt,
  where,
  type CollectionReference,
} from 'firebase/firestore';
import {
  catchError,
  combineLatest,
  concatMap,
  connect,
  EMPTY,
  from,
  map,
  merge,
  of,
  ReplaySubject,
  scan,
  startWith,
  switchMap,
  take,
  takeUntil,
  tap,
  type Observable,
} from 'rxjs';
import { TipoUsuario, type Usuario } from '../accounts/usuario';
import { aoVivo } from '../core/data/ao-vivo';
import { lerDocumentoUmaVez } from '../core/data/uma-vez';
import { chaveDo } from './chave-do-cliente';

/**
 * So many customers are followed by one query. The database client is busy for a tenth of a second until it knows them,
 * and for some seconds with a whole register: in between, the screen moves.
 */
const SEGUIDOS = 300;

/**
 * All customers, live. `lidos` are those that have been read already: they come first. Until all of them are followed,
 * the ones that this device changes, `gravados`, are read again.
 */
export function seguirClientes(
  colecao: CollectionReference,
  lidos: Usuario[],
  gravados: Observable<string>,
): Observable<Usuario[]> {
  const chaves = lidos.map(chaveDo).sort();
  const inicios = [undefined, ...chaves.filter((_, i) => i % SEGUIDOS === SEGUIDOS - 1)];
  const partes = inicios.map((inicio, i) => seguirParte(colecao, inicio, inicios[i + 1]));
  const aoVivo$ = combineLatest(umaAposOutra(partes)).pipe(map((clientes) => clientes.flat()));
  if (!lidos.length) return aoVivo$;
  const ateLa$ = relerGravados(colecao, lidos, gravados);
  return aoVivo$.pipe(connect((aoVivo$) => merge(ateLa$.pipe(takeUntil(aoVivo$)), aoVivo$)));
}

function seguirParte(colecao: CollectionReference, inicio?: string, fim?: string): Observable<Usuario[]> {
  const parte = [...(inicio ? [startAt(inicio)] : []), ...(fim ? [endBefore(fim)] : [])];
  return aoVivo(query(colecao, where('tipo', '==', TipoUsuario.cliente), orderBy(documentId()), ...parte));
}

function relerGravados(
  colecao: CollectionReference,
  lidos: Usuario[],
  gravados: Observable<string>,
): Observable<Usuario[]> {
  return gravados.pipe(
    concatMap((chave) =>
      from(lerDocumentoUmaVez<Usuario>(doc(colecao, chave))).pipe(
        map((cliente) => ({ chave, agora: cliente ? [cliente] : [] })),
        catchError(() => EMPTY),
      ),
    ),
    scan((todos, { chave, agora }) => [...todos.filter((cliente) => chaveDo(cliente) !== chave), ...agora], lidos),
    startWith(lidos),
  );
}

/** Each begins once the one before has answered. */
function umaAposOutra<T>(consultas: Observable<T>[]): Observable<T>[] {
  let anterior: Observable<unknown> = of(undefined);
  return consultas.map((consulta) => {
    const respondeu = new ReplaySubject<void>(1);
    const aVez = anterior.pipe(take(1));
    anterior = respondeu;
    return aVez.pipe(
      switchMap(() => consulta),
      tap(() => respondeu.next()),
    );
  });
}
