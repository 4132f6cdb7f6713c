import { Injectable } from '@angular/core';
import { MsgService } from '../../core/messages/msg.service';
import { ContatoFiscal } from '../../fiscal/contato-fiscal.service';
import { mesmaConta } from '../gravar-pedido';
import type { Pedido } from '../record/pedido';

const AVISO = 'A NFC-e deste pedido já foi emitida e não muda com ele.';

/** A receipt that was issued goes on naming the old bill. */
@Injectable({ providedIn: 'root' })
export class NotaEmitida {
  constructor(
    private readonly contatoFiscal: ContatoFiscal,
    private readonly msgService: MsgService,
  ) {}

  /** Whether the order may be stored with its new bill. Offers to cancel the receipt first. */
  async permitir(guardado: Pedido | undefined, novo: Pedido): Promise<boolean> {
    if (!guardado?.notaFiscal?.emitida || mesmaConta(guardado, novo)) return true;
    const resposta = await this.msgService.perguntarComo(
      'A conta mudou',
      AVISO,
      { cancelar: 'Cancelar a NFC-e e salvar', manter: 'Salvar assim mesmo' },
      { nao: 'Voltar', sim: 'Continuar' },
    );
    return resposta === 'cancelar' ? this.contatoFiscal.cancelar(guardado.notaFiscal) : resposta === 'manter';
  }
}
