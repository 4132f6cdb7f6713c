/*
 * Runs requests about receipts against the back end and turns their outcome into a toast, an alert
 * or a failure message. Both emitir and cancelar go through pedir, which checks the connection,
 * shows the loading state and reports errors. They then judge the status in the answer, since an
 * answer that arrives is not yet a success.
 */
import { Injectable } from '@angular/core';
import { SenhaAdmService } from '../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../core/business-document/local';
import { NetworkService } from '../core/device/network.service';
import { AcaoService } from '../core/messages/acao.service';
import { LoadingService } from '../core/messages/loading.service';
import { MsgService } from '../core/messages/msg.service';
import { textoDaRecusa } from '../core/messages/texto-da-recusa';
import { emAndamento, StatusNotaFiscal, type NotaFiscal, type RespostaNotaFiscal } from './nota-fiscal';
import { NotaFiscalService } from './nota-fiscal.service';

const FALHA_AO_EMITIR = 'Não foi possível emitir a NFC-e';

/** Asks the back end for something about a receipt, and tells the person what came of it. */
@Injectable({ providedIn: 'root' })
export class ContatoFiscal {
  constructor(
    private readonly networkService: NetworkService,
    private readonly acaoService: AcaoService,
    private readonly loadingService: LoadingService,
    private readonly msgService: MsgService,
    private readonly senhaAdmService: SenhaAdmService,
    private readonly notaFiscalService: NotaFiscalService,
  ) {}

  /** Answers whether the receipt is issued, or on its way. */
  async emitir(pedir: () => Promise<RespostaNotaFiscal>): Promise<boolean> {
    const resposta = await this.pedir(pedir, FALHA_AO_EMITIR);
    // No answer means that pedir has dealt with the failure already, so a second message would be
    // too much.
    if (!resposta) return false;
    const status = resposta.notaFiscal?.status;
    // A receipt still being processed counts as issued, so the caller does not ask for it again.
    const emitida = status === StatusNotaFiscal.autorizado || emAndamento(status);
    if (emitida) this.msgService.exibirToast(resposta.msg ?? 'Nota fiscal emitida.');
    else if (resposta.msg) this.msgService.exibirAlert(FALHA_AO_EMITIR, resposta.msg);
    else this.msgService.exibirAlert('ATENÇÃO !', `${FALHA_AO_EMITIR}, verifique os dados e tente novamente!`);
    return emitida;
  }

  /** Takes a receipt back, which the business may guard with its password. False when it still stands. */
  async cancelar(nota: Pick<NotaFiscal, 'id'>): Promise<boolean> {
    // The permission comes first, so a refusal sends no request.
    if (!(await this.senhaAdmService.aindaPermitir(AcaoSenhaAdm.cancelarNotaFiscal))) return false;
    const resposta = await this.pedir(() => this.notaFiscalService.cancelar(nota), 'Não foi possível cancelar a NFC-e');
    if (resposta?.msg) this.msgService.exibirToast(resposta.msg);
    // Only the status decides. A failed request or an answer with another status gives false, even
    // if its message was shown.
    return resposta?.notaFiscal?.status === StatusNotaFiscal.cancelado;
  }

  /** Undefined when it failed, which the person then knows. */
  async pedir(pedir: () => Promise<RespostaNotaFiscal>, falha: string): Promise<RespostaNotaFiscal | undefined> {
    // Without a connection the request is not even started.
    if (!this.networkService.exigirConexao()) return undefined;
    try {
      // The await is needed: returning the bare promise would let a rejection get past the catch
      // below.
      return await this.loadingService.durante(pedir);
    } catch (erro) {
      // When the error carries a refusal text, the title is neutral; otherwise it names what
      // failed.
      const titulo = textoDaRecusa(erro) ? 'Atenção' : falha;
      this.acaoService.contarFalha(erro, titulo, 'Ocorreu um erro inesperado. Tente novamente!');
      return undefined;
    }
  }
}
