import { Injectable } from '@angular/core';
import { getDocs, limit, orderBy, query, startAfter, where, type QueryDocumentSnapshot } from 'firebase/firestore';
import { ambiente } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import type { BalancoProdutos } from './balanco-produtos';

@Injectable({ providedIn: 'root' })
export class BalancoProdutosService {
  constructor(private readonly localService: LocalService) {}

  /** A page of days, the newest first: `cursor` is the last document of the page before. */
  async buscarEntreDatasUmaVez(
    inicio: Date,
    termino: Date,
    cursor?: QueryDocumentSnapshot,
  ): Promise<QueryDocumentSnapshot[]> {
    const doPeriodo = [where('dia', '>=', inicio), where('dia', '<=', termino), orderBy('dia', 'desc')];
    const pagina = [...(cursor ? [startAfter(cursor)] : []), limit(ambiente.limitFirebase)];
    return (await getDocs(query(this.localService.colecao('balancos_produtos'), ...doPeriodo, ...pagina))).docs;
  }

  /** Every day of the period that had sales, the newest first. */
  async listar(inicio: Date, termino: Date): Promise<BalancoProdutos[]> {
    const dias: QueryDocumentSnapshot[] = [];
    let pagina: QueryDocumentSnapshot[];
    do {
      pagina = await this.buscarEntreDatasUmaVez(inicio, termino, dias.at(-1));
      dias.push(...pagina);
    } while (pagina.length === ambiente.limitFirebase);
    return dias.map((dia) => dia.data() as BalancoProdutos);
  }
}
