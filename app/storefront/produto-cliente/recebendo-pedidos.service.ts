import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { LocalService } from '../../core/business-document/local.service';
import { NetworkService } from '../../core/device/network.service';
import { MsgService } from '../../core/messages/msg.service';
import { TimeService } from '../../core/time/time.service';
import { CaixaService } from '../../hours/caixa.service';
import { estadoDaLoja } from '../../hours/estado-da-loja';
import { TipoPedido } from '../../orders/record/pedido';
import { previsaoMinima } from './previsao-minima';

/** Whether somebody can order something now. Both questions say why, when the answer is no. */
@Injectable({ providedIn: 'root' })
export class RecebendoPedidosService {
  constructor(
    private readonly authService: AuthService,
    private readonly localService: LocalService,
    private readonly networkService: NetworkService,
    private readonly caixaService: CaixaService,
    private readonly timeService: TimeService,
    private readonly msgService: MsgService,
  ) {}

  /** The person is a customer, and connected. */
  exigirCliente(): boolean {
    if (!this.authService.isEquipe()) return this.networkService.exigirConexao();
    this.msgService.exibirAlert('Acesso cliente', 'Não é possível realizar o pedido.');
    return false;
  }

  /** The business takes orders, if only for later. */
  async exigirLojaAberta(): Promise<boolean> {
    const { situacao, naoRecebe } = estadoDaLoja(this.caixaService.horario, this.localService.podeRetirar());
    if (!naoRecebe || (await this.agenda())) return true;
    if (situacao === 'pausada') {
      this.msgService.exibirAlert(
        'Voltamos em breve',
        'Não estamos recebendo pedidos no momento. Tente novamente depois.',
      );
    } else {
      this.msgService.exibirAlert(
        'Estamos fechados',
        'Infelizmente não estamos recebendo pedidos. Tente novamente depois.',
      );
    }
    return false;
  }

  /** The order can at least be booked: for a slot of this shift that is still to come, or for another opening. */
  private async agenda(): Promise<boolean> {
    return (
      (this.caixaService.horario !== null && (await this.temVaga())) || this.caixaService.permiteAgendarCaixaFechado()
    );
  }

  private async temVaga(): Promise<boolean> {
    const agora = await this.timeService.getDate(this.localService.local?.timezone);
    const pronto = new Date(agora.getTime() + previsaoMinima(this.localService.config) * 60_000);
    const vagas = await firstValueFrom(
      this.caixaService.horariosAgendamento(TipoPedido.indefinido, false, this.timeService.convertToTimestamp(pronto)),
    );
    return vagas.some(({ inicio }) => inicio.toMillis() >= agora.getTime());
  }
}
