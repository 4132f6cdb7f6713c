import { Injectable } from '@angular/core';
import {
  collection,
  deleteDoc,
  doc,
  limit,
  orderBy,
  query,
  setDoc,
  updateDoc,
  where,
  type CollectionReference,
  type QueryConstraint,
} from 'firebase/firestore';
import { defer, type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo, documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { lerDocumentoUmaVez, lerUmaVez } from '../core/data/uma-vez';
import { numero } from '../core/dinheiro';
import { diaEm } from '../core/time/fuso';
import { TipoCupom, type Cupom, type UtilizacaoCupom } from './cupom';
import { mensagemDoCupom } from './mensagem-do-cupom';

/** The business's discount coupons. */
@Injectable({ providedIn: 'root' })
export class DescontoService {
  constructor(private readonly localService: LocalService) {}

  /** Brings what was typed into the form in which it is stored, in the coupon itself, and stores it. */
  async salvar(cupom: Cupom): Promise<void> {
    Object.assign(cupom, {
      valorDesconto: numero(cupom.valorDesconto),
      valorMinimo: numero(cupom.valorMinimo),
      validade: cupom.validade ?? null,
      limiteUso: inteiro(cupom.limiteUso),
      limiteUsoCliente: inteiro(cupom.limiteUsoCliente),
      msgNotificacao: cupom.msgNotificacao ?? null,
      codigo: cupom.tipo === TipoCupom.auto ? null : cupom.codigo,
    });
    await (cupom.id ? this.atualizar(cupom) : this.cadastrar(cupom));
  }

  /** The coupon gets its `id` once it is stored, so that a failed attempt can be repeated. */
  async cadastrar(cupom: Cupom): Promise<void> {
    const { id } = doc(this.colecao);
    await setDoc(doc(this.colecao, id), paraDocumento({ ...cupom, id }));
    cupom.id = id;
  }

  /** Leaves what the back end counts and stamps as it is. */
  async atualizar({ qntUtilizado, cadastro, notificarDenovo, ...cupom }: Cupom): Promise<void> {
    await updateDoc(doc(this.colecao, cupom.id!), paraDocumento(cupom));
  }

  async alterarStatus(id: string, on: boolean): Promise<void> {
    await updateDoc(doc(this.colecao, id), { on });
  }

  /** Has the back end tell the customers about the coupon. */
  async notificarClientes(id: string): Promise<void> {
    await updateDoc(doc(this.colecao, id), { notificarDenovo: true });
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(doc(this.colecao, id));
  }

  /** The newest first, live. */
  buscarTodos(): Observable<Cupom[]> {
    return this.localService.consultar('cupons_desconto', orderBy('cadastro', 'desc'));
  }

  buscarTodosAtivos(): Observable<Cupom[]> {
    return this.localService.consultar('cupons_desconto', where('on', '==', true));
  }

  /** Live; undefined once it is deleted. */
  buscarPorId(id: string): Observable<Cupom | undefined> {
    return defer(() => documentoAoVivo<Cupom>(doc(this.colecao, id)));
  }

  buscarUmaVezPorId(id: string): Promise<Cupom | undefined> {
    return lerDocumentoUmaVez(doc(this.colecao, id));
  }

  /** The active coupon that needs no code, if there is one. */
  buscarAutomatico(): Observable<Cupom | null> {
    return defer(() => this.primeiro(where('on', '==', true), where('tipo', '==', TipoCupom.auto)));
  }

  /** Only a code written exactly so. */
  buscarPorCodigo(codigo: string): Promise<Cupom | null> {
    return this.primeiro(where('codigo', '==', codigo));
  }

  /** Every use of the coupon, the latest first, live. */
  buscarClientesCupom(id: string): Observable<UtilizacaoCupom[]> {
    return defer(() => aoVivo<UtilizacaoCupom>(query(this.usos(id), orderBy('uso', 'desc'))));
  }

  async buscarUsoDoCupomPorCliente(id: string, uid: string): Promise<number> {
    return (await lerUmaVez(query(this.usos(id), where('uid', '==', uid)))).length;
  }

  msgExemplo(cupom: Cupom): string {
    return mensagemDoCupom(cupom, diaEm(new Date()));
  }

  private async primeiro(...filtros: QueryConstraint[]): Promise<Cupom | null> {
    const [cupom] = await lerUmaVez<Cupom>(query(this.colecao, ...filtros, limit(1)));
    return cupom ?? null;
  }

  private usos(id: string): CollectionReference {
    return collection(doc(this.colecao, id), 'clientes');
  }

  private get colecao(): CollectionReference {
    return this.localService.colecao('cupons_desconto');
  }
}

function inteiro(valor: number | string | null | undefined): number | null {
  return valor === null || valor === undefined || valor === '' ? null : Number(valor);
}
