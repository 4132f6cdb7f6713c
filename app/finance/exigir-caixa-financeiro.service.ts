/*
 * Decides whether money may be taken at this moment, for businesses that use the cash drawer. It
 * reads the latest drawer record once and, if that isn't open, either tells the person to ask
 * someone else or offers the screen that opens it.
 */
import { Injectable } from '@angular/core';
import { operaCaixa } from '../accounts/acesso';
import { AuthService } from '../accounts/auth.service';
import { LocalService } from '../core/business-document/local.service';
import { AcaoService } from '../core/messages/acao.service';
import { MsgService } from '../core/messages/msg.service';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { StatusCaixa } from './caixa-financeiro';
import { CaixaFinanceiroService } from './caixa-financeiro.service';

/** A business that keeps a cash drawer takes money only while that is open. */
@Injectable({ providedIn: 'root' })
export class ExigirCaixaFinanceiroService {
  constructor(
    private readonly caixaFinanceiroService: CaixaFinanceiroService,
    private readonly localService: LocalService,
    private readonly msgService: MsgService,
    private readonly navegacao: NavegacaoService,
    private readonly acaoService: AcaoService,
    private readonly authService: AuthService,
  ) {}

  /** Whether money can be taken now; if not, or where nobody can say, the person is told what to do. */
  async exigir(pergunta = 'Deseja abrir o caixa agora?'): Promise<boolean> {
    // Without a cash drawer there is nothing to check, and no record is read.
    if (!this.localService.isUsarCaixaFinanceiro) return true;
    let aberto = false;
    const soube = await this.acaoService.executar(async () => {
      // A business without any drawer record yet counts as closed.
      aberto = (await this.caixaFinanceiroService.buscarUltimoUmaVez())?.status === StatusCaixa.aberto;
    }, 'Falha ao verificar o caixa');
    // After a failed reading `aberto` is still false, so the answer is no, without the message
    // that the drawer is closed.
    if (!soube || aberto) return aberto;
    if (!operaCaixa(this.authService.usuario)) {
      this.msgService.exibirAlert('ATENÇÃO', 'O caixa está fechado. Peça para a gerência ou o atendimento abrir.');
      return false;
    }
    const abrir = await this.msgService.perguntar('ATENÇÃO', pergunta);
    if (abrir) await this.navegacao.abrirModal('AbrirFecharCaixaPage');
    // False even after the screen was opened: the outcome isn't read here, so the caller has to
    // ask again.
    return false;
  }
}
