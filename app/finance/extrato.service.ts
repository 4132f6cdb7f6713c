import { Injectable } from '@angular/core';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';

/** Asks the back end for what it has added up. */
@Injectable({ providedIn: 'root' })
export class ExtratoService {
  constructor(
    private readonly http: Http,
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
  ) {}

  /** Of the month or year in which the day lies. */
  async pedir<T>(extrato: string, dia: Date): Promise<T> {
    const token = await this.nuvem.identidade();
    return this.http.post(`${urlApi}/financeiro/${extrato}`, { dia, localId: this.localService.id }, token);
  }
}
