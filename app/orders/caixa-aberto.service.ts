import { Injectable } from '@angular/core';
import { limit, orderBy, query } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { lerUmaVez } from '../core/data/uma-vez';
import { MsgService } from '../core/messages/msg.service';
import { NavegacaoService } from '../core/screens/navegacao.service';

/** A business that keeps a cash register takes money only while that is open. */
@Injectable({ providedIn: 'root' })
export class CaixaAbertoService {
  constructor(
    private readonly localService: LocalService,
    private readonly msgService: MsgService,
    private readonly navegacao: NavegacaoService,
  ) {}

  /** Whether money can be taken now; if not, offers to open the register. */
  async exigir(): Promise<boolean> {
    if (!this.localService.isUsarCaixaFinanceiro || (await this.estaAberto())) return true;
    const abrir = await this.msgService.perguntar('ATENÇÃO', 'Deseja abrir o caixa agora?');
    if (abrir) await this.navegacao.abrirModalSeExiste('AbrirFecharCaixaPage');
    return false;
  }

  private async estaAberto(): Promise<boolean> {
    const caixas = this.localService.colecao('caixas_financeiro');
    const [ultimo] = await lerUmaVez<{ status: string }>(query(caixas, orderBy('dataHora', 'desc'), limit(1)));
    return ultimo?.status === 'aberto';
  }
}
