import { Injectable } from '@angular/core';
import { doc } from 'firebase/firestore';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { lerDocumentoUmaVez } from '../core/data/uma-vez';
import type { Pedido } from '../orders/pedido';
import type { NotaFiscal, RespostaNotaFiscal } from './nota-fiscal';

/** Fiscal receipts of consumer sales. */
@Injectable({ providedIn: 'root' })
export class NotaFiscalService {
  constructor(
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly localService: LocalService,
  ) {}

  /** The back end issues the receipt and tells the order about it. */
  emitir(pedidoId: string): Promise<RespostaNotaFiscal> {
    return this.pedir('/nfce/emitir', { pedidoId });
  }

  cancelarPorPedido({ notaFiscal }: Pedido): Promise<RespostaNotaFiscal> {
    return this.pedir('/nfce/cancelar', { nfId: notaFiscal?.id });
  }

  buscarUmaVezPorId(id: string): Promise<NotaFiscal | undefined> {
    return lerDocumentoUmaVez(doc(this.localService.colecao('notas_fiscais'), id));
  }

  private async pedir(caminho: string, corpo: object): Promise<RespostaNotaFiscal> {
    const localId = this.localService.local?.id;
    return this.http.post(urlApi + caminho, { ...corpo, localId }, await this.nuvem.identidade());
  }
}
