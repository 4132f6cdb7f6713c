import { Injectable } from '@angular/core';
import {
  collection,
  doc,
  orderBy,
  query,
  runTransaction,
  setDoc,
  updateDoc,
  where,
  type CollectionReference,
} from 'firebase/firestore';
import { map, type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo, documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { Nuvem } from '../core/data/nuvem';
import { lerUmaVez } from '../core/data/uma-vez';
import { adiar, lerDia, novaSemana, type DiaFuncionamento } from './dia-funcionamento';

/** The weekly schedule. The back end opens and closes the shop by it. */
@Injectable({ providedIn: 'root' })
export class FuncionamentoService {
  constructor(
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
  ) {}

  get collection(): CollectionReference {
    return this.localService.colecao('dias_funcionamento');
  }

  /** Gives a business its seven days, if it has none. Two devices that do so at once create the same ones. */
  async cadastrarSemana(): Promise<void> {
    const colecao = this.collection;
    // Only the server knows: a device without connection finds nothing.
    if ((await lerUmaVez(colecao)).length) return;
    await runTransaction(this.nuvem.firestore, async (transacao) => {
      const semana = novaSemana().map((dia) => ({ ...dia, id: `dia-${dia.numeroDaSemana}` }));
      const gravados = await Promise.all(semana.map(({ id }) => transacao.get(doc(colecao, id))));
      semana.forEach((dia, i) => gravados[i]!.exists() || transacao.set(doc(colecao, dia.id), dia));
    });
  }

  /** Stores a new day, which gets its `id` here. */
  async cadastrar(dia: Omit<DiaFuncionamento, 'id'>): Promise<void> {
    const { id } = Object.assign(dia, { id: this.novoId() });
    await setDoc(doc(this.collection, id), paraDocumento(dia));
  }

  /** Writes the given members and leaves the others as stored. New periods and slots get their ids here. */
  async atualizar(dia: Partial<DiaFuncionamento> & { id: string }): Promise<void> {
    for (const periodo of dia.horariosDia ?? []) {
      periodo.id ||= this.novoId();
      for (const venda of periodo.vendas ?? []) venda.id ||= this.novoId();
    }
    await updateDoc(doc(this.collection, dia.id), paraDocumento(dia));
  }

  /** Puts off the end of a period for one shift. False when there is no such period. */
  async adiarTermino(periodoId: string, termino: string): Promise<boolean> {
    const temPeriodo = (dia?: DiaFuncionamento) => dia?.horariosDia.some(({ id }) => id === periodoId);
    const encontrado = (await lerUmaVez<DiaFuncionamento>(this.collection)).find(temPeriodo);
    if (!encontrado) return false;
    const dia = doc(this.collection, encontrado.id);
    return runTransaction(this.nuvem.firestore, async (transacao) => {
      const atual = (await transacao.get(dia)).data() as DiaFuncionamento | undefined;
      if (!temPeriodo(atual)) return false;
      const horariosDia = atual!.horariosDia.map((periodo) =>
        periodo.id === periodoId ? adiar(periodo, termino) : periodo,
      );
      transacao.update(dia, { horariosDia });
      return true;
    });
  }

  /** Live; undefined while there is no such day. */
  buscarPorId(id: string): Observable<DiaFuncionamento | undefined> {
    return documentoAoVivo<DiaFuncionamento>(doc(this.collection, id)).pipe(map((dia) => dia && lerDia(dia)));
  }

  /** The days with that number, live; Sunday is 1. */
  buscarPorNumeroDia(numero: number): Observable<DiaFuncionamento[]> {
    return this.localService
      .consultar<DiaFuncionamento>('dias_funcionamento', where('numeroDaSemana', '==', numero))
      .pipe(map((dias) => dias.map(lerDia)));
  }

  /** The whole week of the current business or of another one, live, Sunday first. */
  buscarTodos(localId?: string): Observable<DiaFuncionamento[]> {
    const porDia = orderBy('numeroDaSemana');
    const dias$ = localId
      ? aoVivo<DiaFuncionamento>(query(collection(this.localService.docPorId(localId), 'dias_funcionamento'), porDia))
      : this.localService.consultar<DiaFuncionamento>('dias_funcionamento', porDia);
    return dias$.pipe(map((dias) => dias.map(lerDia)));
  }

  private novoId(): string {
    return doc(this.collection).id;
  }
}
