import { Injectable } from '@angular/core';
import { urlApi } from '../../../core/ambiente';
import { LocalService } from '../../../core/business-document/local.service';
import { Http } from '../../../core/data/http';
import { Nuvem } from '../../../core/data/nuvem';

/** Brings along the menu that a business has elsewhere. The back end reads and stores it. */
@Injectable({ providedIn: 'root' })
export class ImportacaoCardapioService {
  constructor(
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly localService: LocalService,
  ) {}

  async importar(link: string): Promise<void> {
    const corpo = { link, localId: this.localService.local?.id };
    await this.http.post(`${urlApi}/ifood/importar`, corpo, await this.nuvem.identidade());
  }
}
