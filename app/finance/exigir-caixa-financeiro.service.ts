import { Injectable } from '@angular/core';
import { LocalService } from '../core/business-document/local.service';
import { MsgService } from '../core/messages/msg.service';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { CaixaFinanceiroService } from './caixa-financeiro.service';

/** A business that keeps a cash drawer takes money only while that is open. */
@Injectable({ providedIn: 'root' })
export class ExigirCaixaFinanceiroService {
  constructor(
    private readonly caixaFinanceiroService: CaixaFinanceiroService,
    private readonly localService: LocalService,
    private readonly msgService: MsgService,
    private readonly navegacao: NavegacaoService,
  ) {}

  /** Whether money can be taken now; if not, offers to open the drawer. */
  async exigir(pergunta = 'Deseja abrir o caixa agora?'): Promise<boolean> {
    if (!this.localService.isUsarCaixaFinanceiro) return true;
    const ultimo = await this.caixaFinanceiroService.buscarUltimoUmaVez();
    if (ultimo?.status === 'aberto') return true;
    const abrir = await this.msgService.perguntar('ATENÇÃO', pergunta);
    if (abrir) await this.navegacao.abrirModal('AbrirFecharCaixaPage');
    return false;
  }
}
