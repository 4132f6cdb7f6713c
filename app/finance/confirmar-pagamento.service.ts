import { Injectable } from '@angular/core';
import { FormaPagamentoTipo } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { MsgService } from '../core/messages/msg.service';
import { ExigirCaixaFinanceiroService } from './exigir-caixa-financeiro.service';

const { dinheiro, pix, maquininha } = FormaPagamentoTipo;
const FORMAS = { [dinheiro]: dinheiro, [pix]: pix, [maquininha]: maquininha };

/**
 * Asks whether a customer has paid what he owes. A business that keeps a cash register has to know in which way, too, and
 * takes cash only while it is open.
 */
@Injectable({ providedIn: 'root' })
export class ConfirmarPagamentoService {
  constructor(
    private readonly localService: LocalService,
    private readonly msgService: MsgService,
    private readonly exigirCaixaFinanceiro: ExigirCaixaFinanceiroService,
  ) {}

  /** Undefined is a no. */
  async perguntar(titulo: string, texto: string): Promise<{ fp?: FormaPagamentoTipo } | undefined> {
    if (!this.localService.isUsarCaixaFinanceiro) {
      return (await this.msgService.perguntar(titulo, texto)) ? {} : undefined;
    }
    const fp = await this.msgService.perguntarComo(titulo, texto, FORMAS);
    const podeReceber = fp && (fp !== dinheiro || (await this.exigirCaixaFinanceiro.exigir()));
    return podeReceber ? { fp } : undefined;
  }
}
