import { doc, runTransaction, type Transaction } from 'firebase/firestore';
import type { LocalService } from '../business-document/local.service';
import type { Mudanca } from './colecao';
import { paraDocumento } from './documento';

interface ComId {
  id: string;
}

/** Records of the current business as they are stored now, and what is to become of them: all of it or nothing. */
export class Transacao {
  constructor(
    private readonly localService: LocalService,
    private readonly transacao: Transaction,
  ) {}

  /** Undefined while there is no such record. Everything is read before the first change. */
  async ler<T extends ComId>(colecao: string, id: string): Promise<T | undefined> {
    return (await this.transacao.get(this.documento(colecao, id))).data() as T | undefined;
  }

  gravar<T extends ComId>(colecao: string, registro: T): void {
    this.transacao.set(this.documento(colecao, registro.id), paraDocumento(registro));
  }

  /** Writes the given members and leaves the others as stored. */
  atualizar<T extends ComId>(colecao: string, { id, ...campos }: Mudanca<T>): void {
    this.transacao.update(this.documento(colecao, id), paraDocumento(campos));
  }

  private documento(colecao: string, id: string) {
    return doc(this.localService.colecao(colecao), id);
  }
}

/** What is done may be done again when somebody else has changed one of the records meanwhile. */
export function emTransacao<R>(localService: LocalService, fazer: (transacao: Transacao) => Promise<R>): Promise<R> {
  const { firestore } = localService.colecao('produtos');
  return runTransaction(firestore, (transacao) => fazer(new Transacao(localService, transacao)));
}
