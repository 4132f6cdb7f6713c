import { Injectable } from '@angular/core';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import type { Periodo } from '../core/time/periodos';
import type { DadosNegocio } from './dados-negocio/dados-negocio';
import type { RespostaFaturamento } from './faturamento';

/** What the back end adds up for the reports. */
@Injectable({ providedIn: 'root' })
export class RelatorioFinanceiroService {
  constructor(
    private readonly http: Http,
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
  ) {}

  async faturamento(inicio: Date, termino: Date): Promise<RespostaFaturamento> {
    const corpo = { inicio, termino, localId: this.localService.id };
    return this.http.post(`${urlApi}/financeiro/relatorios/faturamento`, corpo, await this.nuvem.identidade());
  }

  /** Nothing for a period in which nothing was sold, came or went. */
  async dadosNegocio({ inicio, termino }: Periodo): Promise<DadosNegocio | null> {
    const corpo = { inicio: `${inicio} 00:00:00`, termino: `${termino} 23:59:59`, localId: this.localService.id };
    return this.http.post(`${urlApi}/financeiro/relatorios/dadosnegocio`, corpo, await this.nuvem.identidade());
  }
}
