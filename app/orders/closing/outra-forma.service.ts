import { Injectable } from '@angular/core';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { MsgService } from '../../core/messages/msg.service';
import { mudaPagamento } from '../record/muda-pagamento';
import type { Pedido } from '../record/pedido';

const ACAO = AcaoSenhaAdm.alterarFormaPagamentoPedido;

/** Another way to pay than was agreed on may need the password. */
@Injectable({ providedIn: 'root' })
export class OutraForma {
  constructor(
    private readonly senhaAdmService: SenhaAdmService,
    private readonly msgService: MsgService,
  ) {}

  /** Whether the order may be stored with its new payment. */
  async permitir(guardado: Pedido, novo: Pedido): Promise<boolean> {
    if (!mudaPagamento(guardado, novo) || !this.senhaAdmService.isUsarSenha(ACAO)) return true;
    this.msgService.exibirToast('Para alterar a forma de pagamento do pedido informe a senha master.', 6000);
    return this.senhaAdmService.permitir(ACAO);
  }
}
