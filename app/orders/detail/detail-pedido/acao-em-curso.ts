import { inject, Injectable, signal } from '@angular/core';
import { NetworkService } from '../../../core/device/network.service';
import { MsgService } from '../../../core/messages/msg.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { PedidoMudou } from '../../gravar-pedido';

/** Runs what is asked for on the screen of an order: one thing at a time, and a refusal says what has happened. */
@Injectable()
export class AcaoEmCurso {
  private readonly networkService = inject(NetworkService);
  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  readonly ocupado = signal(false);

  async executar(acao: () => Promise<void>, falha = 'Ocorreu um erro inesperado. Tente novamente!'): Promise<void> {
    if (this.ocupado() || !this.networkService.exigirConexao()) return;
    this.ocupado.set(true);
    try {
      await acao();
    } catch (erro) {
      this.contarFalha(erro, falha);
    } finally {
      this.ocupado.set(false);
    }
  }

  private contarFalha(erro: unknown, falha: string): void {
    if (erro instanceof PedidoMudou) {
      this.msgService.exibirAlert('O pedido mudou', erro.message);
      return;
    }
    this.errorHandlerService.registrarErro(erro);
    this.msgService.exibirToast(falha);
  }
}
