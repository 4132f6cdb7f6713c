import { Injectable } from '@angular/core';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { logosDasBandeiras } from './logos-das-bandeiras';

/** Payments made in the app. The back end deals with the acquirers. */
@Injectable({ providedIn: 'root' })
export class PagamentoOnlineService {
  readonly bandeiras = logosDasBandeiras;

  constructor(
    private readonly http: Http,
    private readonly localService: LocalService,
  ) {}

  /** The card brands that are accepted. */
  buscarBandeiras(tipo: 'credito' | 'debito'): Promise<{ bandeiras: string[] }> {
    return this.http.get(`${urlApi}/pagamento-online/buscar-bandeiras/${this.localService.local!.id}/${tipo}`);
  }
}
