import { Timestamp, type CollectionReference } from 'firebase/firestore';
import { ambiente, urlBanco } from '../ambiente';
import type { Http } from './http';
import type { Nuvem } from './nuvem';

type Membros = Record<string, Valor>;
/** As it travels: one of these members says what it is. */
interface Valor {
  stringValue?: string;
  booleanValue?: boolean;
  integerValue?: string;
  doubleValue?: number | string;
  timestampValue?: string;
  mapValue?: { fields?: Membros };
  arrayValue?: { values?: Valor[] };
}

interface Resposta {
  document?: { fields?: Membros };
}

/**
 * The documents of a long list that have this text in a member, as they are stored now. The database client would be busy
 * with thousands of them for seconds, since it keeps what it reads. This takes a moment.
 */
export async function lerInteira<T>(
  { auth }: Nuvem,
  http: Http,
  colecao: CollectionReference,
  membro: string,
  texto: string,
): Promise<T[]> {
  const raiz = `v1/projects/${ambiente.firebase.projectId}/databases/(default)/documents`;
  const iguais = { fieldFilter: { field: { fieldPath: membro }, op: 'EQUAL', value: { stringValue: texto } } };
  const token = await auth.currentUser?.getIdToken();
  const respostas = await http.post<Resposta[]>(
    `${urlBanco}/${raiz}/${colecao.parent!.path}:runQuery`,
    { structuredQuery: { from: [{ collectionId: colecao.id }], where: iguais } },
    token && `Bearer ${token}`,
  );
  return respostas.flatMap(({ document }) => (document ? (lerMembros(document.fields) as T) : []));
}

function lerMembros(membros: Membros = {}): object {
  const lidos: Record<string, unknown> = {};
  for (const nome in membros) lidos[nome] = ler(membros[nome]!);
  return lidos;
}

function ler(valor: Valor): unknown {
  const { stringValue, booleanValue, timestampValue, mapValue, arrayValue } = valor;
  const simples = stringValue ?? booleanValue;
  if (simples !== undefined) return simples;
  if (timestampValue) return lerInstante(timestampValue);
  if (mapValue) return lerMembros(mapValue.fields);
  if (arrayValue) return (arrayValue.values ?? []).map(ler);
  const numero = valor.integerValue ?? valor.doubleValue;
  return numero === undefined ? null : Number(numero);
}

function lerInstante(texto: string): Timestamp {
  const [, fracao = ''] = /\.(\d+)/.exec(texto) ?? [];
  return new Timestamp(Math.floor(Date.parse(texto) / 1000), Number(fracao.padEnd(9, '0')));
}
