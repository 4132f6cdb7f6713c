import {
  deleteDoc,
  doc,
  query,
  setDoc,
  updateDoc,
  writeBatch,
  type DocumentReference,
  type QueryConstraint,
} from 'firebase/firestore';
import { defer, type Observable } from 'rxjs';
import type { LocalService } from '../business-document/local.service';
import { documentoAoVivo } from './ao-vivo';
import { paraDocumento } from './documento';
import { lerDocumentoUmaVez, lerUmaVez } from './uma-vez';

interface ComId {
  id: string;
}

interface Ordenavel extends ComId {
  ordem?: number | null;
}

/** The database takes no more in one go. */
const MAIS_GRAVACOES = 500;

/** A record that is not stored yet. */
export type Novo<T extends ComId> = Omit<T, 'id'>;

/** The members of a record that are to be written. */
export type Mudanca<T extends ComId> = Partial<T> & ComId;

/**
 * A collection of the current business, whose documents carry their own ids. A service holds it and offers what its
 * screens need: `readonly excluir = this.colecao.excluir`.
 */
export function colecaoDe<T extends ComId>(localService: LocalService, nome: string) {
  const documento = (id: string): DocumentReference => doc(localService.colecao(nome), id);
  const novoId = (): string => doc(localService.colecao(nome)).id;

  return {
    /** For a record that is stored later, together with others. */
    novoId,

    /** Stores a new record; answers it with its `id`. */
    async cadastrar(novo: Novo<T>): Promise<T> {
      const registro = { ...novo, id: novoId() } as T;
      await setDoc(documento(registro.id), paraDocumento(registro));
      return registro;
    },

    /** Writes the given members and leaves the others as stored. Fails when the record is gone. */
    async atualizar({ id, ...campos }: Mudanca<T>): Promise<void> {
      await updateDoc(documento(id), paraDocumento(campos));
    },

    /** Stores the records as they are given, all of them or none. After a lost answer it can be asked for again. */
    async salvarTodos(registros: T[]): Promise<void> {
      const gravacao = writeBatch(localService.colecao(nome).firestore);
      for (const registro of registros) gravacao.set(documento(registro.id), paraDocumento(registro));
      await gravacao.commit();
    },

    excluir: async (id: string): Promise<void> => deleteDoc(documento(id)),

    /** Live; undefined while there is no such record. */
    buscarPorId: (id: string): Observable<T | undefined> => defer(() => documentoAoVivo<T>(documento(id))),

    buscarPorIdUmaVez: async (id: string): Promise<T | undefined> => lerDocumentoUmaVez(documento(id)),

    /** What a query finds, live. */
    listar: (...filtros: QueryConstraint[]): Observable<T[]> => localService.consultar(nome, ...filtros),

    listarUmaVez: async (...filtros: QueryConstraint[]): Promise<T[]> =>
      lerUmaVez(query(localService.colecao(nome), ...filtros)),

    /** Stores the order in which the records are given: `ordem` counts from 0. Up to 500 move all together or not at all. */
    async ordenar(registros: Ordenavel[]): Promise<void> {
      const movidos = registros
        .map(({ id, ordem }, lugar) => ({ id, ordem, lugar }))
        .filter((r) => r.ordem !== r.lugar);
      for (let i = 0; i < movidos.length; i += MAIS_GRAVACOES) {
        const gravacao = writeBatch(localService.colecao(nome).firestore);
        for (const { id, lugar } of movidos.slice(i, i + MAIS_GRAVACOES))
          gravacao.update(documento(id), { ordem: lugar });
        await gravacao.commit();
      }
    },
  };
}
