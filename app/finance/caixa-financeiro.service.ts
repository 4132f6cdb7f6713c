import { Injectable } from '@angular/core';
import { limit, orderBy } from 'firebase/firestore';
import { distinctUntilChanged, map, of, switchMap, type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
import type { CaixaFinanceiro } from './caixa-financeiro';

const ULTIMO = [orderBy('dataHora', 'desc'), limit(1)];

/** The cash drawer of a business that keeps one. The last one opened counts. */
@Injectable({ providedIn: 'root' })
export class CaixaFinanceiroService {
  private readonly colecao = colecaoDe<CaixaFinanceiro>(this.localService, 'caixas_financeiro');

  /** Live, as a list of at most one. */
  readonly buscarUltimo = () => this.colecao.listar(...ULTIMO);
  readonly buscarUltimoUmaVez = async () => (await this.colecao.listarUmaVez(...ULTIMO)).at(0);

  constructor(private readonly localService: LocalService) {}

  /** The drawer that takes money now, live; undefined while none does. */
  buscarAberto(): Observable<CaixaFinanceiro | undefined> {
    return this.localService.local$.pipe(
      map(() => this.localService.isUsarCaixaFinanceiro),
      distinctUntilChanged(),
      switchMap((usa) => (usa ? this.buscarUltimo() : of([]))),
      map((ultimo) => ultimo.find(({ status }) => status === 'aberto')),
    );
  }
}
