import { Injectable } from '@angular/core';
import { doc } from 'firebase/firestore';
import { urlApi } from '../core/ambiente';
import type { DefNotaFiscal } from '../core/business-document/def-nota-fiscal';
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

  /** Registers the business at the fiscal provider. Nobody keeps the certificate (as Base64) and its password. */
  async configurarEmpresa(
    def: Partial<DefNotaFiscal>,
    certificado: string | undefined,
    senha: string | undefined,
    plano: string | undefined,
  ): Promise<void> {
    await this.pedir('/nfce/empresa', { def, certificado, senha, plano: plano || null });
  }

  /** Has the provider tell the back end what becomes of each NF-e. */
  async criarHookNFe(localId: string): Promise<void> {
    await this.http.post(`${urlApi}/nfce/webhook/nfe/criar/${localId}`, {}, await this.nuvem.identidade());
  }

  buscarUmaVezPorId(id: string): Promise<NotaFiscal | undefined> {
    return lerDocumentoUmaVez(doc(this.localService.colecao('notas_fiscais'), id));
  }

  private async pedir(caminho: string, corpo: object): Promise<RespostaNotaFiscal> {
    const localId = this.localService.local?.id;
    return this.http.post(urlApi + caminho, { ...corpo, localId }, await this.nuvem.identidade());
  }
}
