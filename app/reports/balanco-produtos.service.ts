import { Injectable } from '@angular/core';
import {
  getDocsFromServer,
  limit,
  orderBy,
  query,
  startAfter,
  where,
  type DocumentSnapshot,
  type QuerySnapshot,
} from 'firebase/firestore';
import { ambiente, urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http, ouSemResposta } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { dentroDaJanela, type Janela } from '../core/time/janela';
import { limitesDe, type Periodo } from '../core/time/periodos';
import { lerBalanco, type BalancoGuardado } from './balanco-do-produto';
import { ProdutosDoPeriodo } from './produtos-do-periodo';
import type { ProdutosVendidos } from './produtos-vendidos';

/** What was sold of each product. The back end keeps it for every day, and adds the days up: a year of them is long. */
@Injectable({ providedIn: 'root' })
export class BalancoProdutosService {
  constructor(
    private readonly http: Http,
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
  ) {}

  /** With a window, only what was sold in that part of each day. */
  async somar(periodo: Periodo, janela?: Janela): Promise<ProdutosVendidos> {
    const corpo = { ...periodo, ...janela, localId: this.localService.id };
    const token = await this.nuvem.identidade();
    return ouSemResposta(
      this.http.post<ProdutosVendidos>(`${urlApi}/financeiro/relatorios/produtos`, corpo, token),
      () => this.somarNoAparelho(periodo, janela),
    );
  }

  /** The stored days, the newest first, a page at a time: `cursor` is the last document of the page before. */
  buscarEntreDatasUmaVez(inicio: Date, termino: Date, cursor?: DocumentSnapshot): Promise<QuerySnapshot> {
    return getDocsFromServer(
      query(
        this.localService.colecao('balancos_produtos'),
        where('dia', '>=', inicio),
        where('dia', '<=', termino),
        orderBy('dia', 'desc'),
        ...(cursor ? [startAfter(cursor)] : []),
        limit(ambiente.limitFirebase),
      ),
    );
  }

  private async somarNoAparelho(periodo: Periodo, janela: Janela | undefined): Promise<ProdutosVendidos> {
    const { inicio, termino } = limitesDe(periodo);
    const dias: BalancoGuardado[] = [];
    let cursor: DocumentSnapshot | undefined;
    do {
      const { docs } = await this.buscarEntreDatasUmaVez(inicio, termino, cursor);
      dias.push(...docs.map((documento) => documento.data() as BalancoGuardado));
      cursor = docs[ambiente.limitFirebase - 1];
    } while (cursor);
    const soma = new ProdutosDoPeriodo(janela && ((momento) => dentroDaJanela(momento, janela)));
    for (const dia of dias.reverse()) soma.somar(lerBalanco(dia));
    return soma.resposta();
  }
}
