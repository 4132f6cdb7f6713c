/*
 * Takes a customer's cancellation from the tap to the closed screen. It waits a moment, checks
 * whether the order may still be cancelled, asks the customer, checks again and only then writes.
 * The order is read anew from PedidoAberto at each of these steps, because it may change in the
 * meantime. Whatever fails on the way ends in contarFalha.
 */
import { inject, Injectable } from '@angular/core';
import { NetworkService } from '../../../core/device/network.service';
import { AcaoService } from '../../../core/messages/acao.service';
import { LoadingService } from '../../../core/messages/loading.service';
import { MsgService } from '../../../core/messages/msg.service';
import { AnalyticsService } from '../../../analytics/analytics.service';
import { EventoAnalytics } from '../../../analytics/eventos-analytics';
import { PedidoMudou } from '../../gravar-pedido';
import { exigeEstorno } from '../../guardas-pedido';
import { permiteMover } from '../../movimentos';
import { NotificacaoService } from '../../notificacao.service';
import { PedidoService } from '../../pedido.service';
import { StatusPedido, type Pedido } from '../../record/pedido';
import { PedidoAberto } from './pedido-aberto';

/** A confirmation that is on its way from the business arrives in this time. */
const ESPERA_MS = 3000;

/** The customer thinks better of his order, as long as the business has not taken it on. */
@Injectable()
export class Desistencia {
  private readonly aberto = inject(PedidoAberto);
  private readonly pedidoService = inject(PedidoService);
  private readonly notificacao = inject(NotificacaoService);
  private readonly networkService = inject(NetworkService);
  private readonly loadingService = inject(LoadingService);
  private readonly msgService = inject(MsgService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly acaoService = inject(AcaoService);

  /**
   * True from the tap until the end of the attempt, so that a second tap does not start another
   * one.
   */
  private clicouCancelar = false;

  async cancelar(): Promise<void> {
    if (this.clicouCancelar || !this.networkService.exigirConexao()) return;
    this.clicouCancelar = true;
    try {
      // Holds the customer back behind the loading sign, so that the check after it sees a
      // confirmation that came in meanwhile.
      await this.loadingService.durante(() => new Promise((pronto) => setTimeout(pronto, ESPERA_MS)));
      // The first check spares the customer a question that is already settled; the second is
      // needed because the order may move on while the dialog stands open.
      if (this.recusa() || !(await this.perguntar()) || this.recusa()) return;
      await this.loadingService.durante(() => this.desistir());
    } catch (erro) {
      this.contarFalha(erro);
    } finally {
      // Runs after an early return too, so that the customer can try again after saying no.
      this.clicouCancelar = false;
    }
  }

  /**
   * Tells of the refund only if the order calls for one.
   */
  private perguntar(): Promise<boolean> {
    const estorna = exigeEstorno(this.aberto.pedido()!);
    const subtitulo = estorna ? 'Vamos estornar o valor pago automaticamente.' : undefined;
    return this.msgService.perguntar('Cancelamento', 'Deseja realmente cancelar o seu pedido?', { subtitulo });
  }

  private async desistir(): Promise<void> {
    // A copy, so the order on the screen stays as it is until the change has been saved. The flag
    // is what later tells the timeline who cancelled.
    const pedido = { ...this.aberto.pedido()!, cli_cancelou: true };
    // Has to come first: if it throws, nobody is notified, no event is counted and the screen
    // stays open.
    await this.pedidoService.cancelar(pedido);
    // Not waited for, so the customer's answer does not hang on the notification.
    void this.notificacao.enviar('equipe', pedido);
    this.analyticsService.enviarEvento(EventoAnalytics.cancelouPedido);
    this.msgService.exibirToast('O pedido foi cancelado com sucesso.');
    await this.aberto.fechar();
  }

  /**
   * Not a mere question: when it returns true, it has already told the customer why.
   */
  private recusa(): boolean {
    const pedido = this.aberto.pedido();
    if (!pedido || !permiteMover(pedido, 'desistir')) {
      this.msgService.exibirToast(tardeDemais(pedido));
      return true;
    }
    if (pedido.notaFiscal?.emitida) {
      this.msgService.exibirToast('Não é possível cancelar, pois já emitimos a NFC-e!');
      return true;
    }
    return false;
  }

  private contarFalha(erro: unknown): void {
    // The order changed before it could be written. The error carries the order, so the message
    // can name its status.
    if (erro instanceof PedidoMudou) {
      this.msgService.exibirToast(tardeDemais(erro.pedido));
      return;
    }
    this.acaoService.contarFalha(erro, 'Erro ao cancelar', 'Ocorreu um erro inesperado. Tente novamente!');
  }
}

/** The business was faster. */
function tardeDemais(pedido: Pedido | undefined): string {
  // A rejected order gives 'O pedido já foi rejeitado!'. Any other status, and a missing order,
  // falls back to the text about the confirmation.
  const { rejeitado, cancelado } = StatusPedido;
  const fim = [rejeitado, cancelado].find((status) => status === pedido?.status);
  return fim ? `O pedido já foi ${fim.toLowerCase()}!` : 'Pedido já foi confirmado!';
}
