import { Injectable } from '@angular/core';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http, ouSemResposta } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import type { Janela } from '../core/time/janela';
import type { Periodo } from '../core/time/periodos';
import type { ProdutosVendidos } from './produtos-vendidos';
import { RelatoriosNoAparelho } from './relatorios-no-aparelho';

/** What was sold of each product. The back end keeps it for every day, and adds the days up: a year of them is long. */
@Injectable({ providedIn: 'root' })
export class BalancoProdutosService {
  constructor(
    private readonly http: Http,
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
    private readonly relatoriosNoAparelho: RelatoriosNoAparelho,
  ) {}

  /** With a window, only what was sold in that part of each day. */
  async somar(periodo: Periodo, janela?: Janela): Promise<ProdutosVendidos> {
    const corpo = { ...periodo, ...janela, localId: this.localService.id };
    const token = await this.nuvem.identidade();
    return ouSemResposta(
      this.http.post<ProdutosVendidos>(`${urlApi}/financeiro/relatorios/produtos`, corpo, token),
      () => this.relatoriosNoAparelho.produtos(periodo, janela),
    );
  }
}
