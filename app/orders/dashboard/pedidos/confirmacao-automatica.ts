import { DestroyRef, inject, Injectable } from '@angular/core';
import { AuthService } from '../../../accounts/auth.service';
import { LocalService } from '../../../core/business-document/local.service';
import { iguais } from '../../../core/data/mesmo-conteudo';
import { MsgService } from '../../../core/messages/msg.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { PrintService } from '../../../printing/print.service';
import { confirmaNesteAparelho } from '../../confirma-neste-aparelho';
import { exibeConfirmarFooter } from '../../guardas-pedido';
import { NotificacaoService } from '../../notificacao.service';
import { StatusPedido, type Pedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';

/** Time for the customer to think again, and for somebody to look at the order first. */
const ESPERA_MS = 10_000;
/** What the kitchen makes, and what whoever brings it goes by. */
const DO_TICKET = ['produtos', 'valor_total', 'forma_pagamento', 'tipo', 'endereco_entrega'] as const;

/** On a device set up for it, confirms new orders by itself, each once its ticket is on paper. */
@Injectable()
export class ConfirmacaoAutomatica {
  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly pedidoService = inject(PedidoService);
  private readonly printService = inject(PrintService);
  private readonly notificacao = inject(NotificacaoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** Orders that wait for their turn, and those that this device is not to confirm. */
  private readonly filaConfirmacaoPedidos = new Set<string>();
  /** Each order as it was when its tickets were asked for. */
  private readonly impressos = new Map<string, Pedido>();
  private readonly esperas = new Set<ReturnType<typeof setTimeout>>();

  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    this.destroyRef.onDestroy(() => this.esperas.forEach(clearTimeout));
  }

  /** To be called with the orders on the dashboard, whenever they change. */
  confirmarPedidosAuto(pedidos: Pedido[]): void {
    if (!confirmaNesteAparelho(this.localService.id)) return;
    for (const { id, status } of pedidos) {
      if (status !== StatusPedido.novo || this.filaConfirmacaoPedidos.has(id!)) continue;
      this.filaConfirmacaoPedidos.add(id!);
      this.agendar(id!);
    }
  }

  private agendar(id: string): void {
    // Another dashboard is open by now, and looks after the order.
    if (this.destroyRef.destroyed) return;
    const espera = setTimeout(() => {
      this.esperas.delete(espera);
      void this.confirmarAuto(id);
    }, ESPERA_MS);
    this.esperas.add(espera);
  }

  private async confirmarAuto(id: string): Promise<void> {
    try {
      const pedido = await this.pedidoService.buscarPorIdUmaVez(id);
      if (!pedido || !this.isPedidoNovoValido(pedido)) return;
      // What has come out of a printer is not printed twice because another one had no paper.
      if (!this.printService.repetirPedido(id)) {
        await this.printService.imprimirAutomatico(pedido, () => void this.navegacao.abrir('ImpressaoPage'));
        // What its customer has changed just before is on them, and he changes nothing more.
        this.impressos.set(id, (await this.pedidoService.buscarAgora(id)) ?? pedido);
      }
      const imprimiu = await this.printService.verificarPedidoImpresso(id);
      // While the printer was at work, somebody may have confirmed the order, or the customer may have cancelled it.
      if (imprimiu && (await this.pedidoService.confirmar(pedido))) {
        void this.notificacao.enviar('cliente', pedido);
        this.msgService.exibirToast('Pedido confirmado!');
        await this.conferirTickets(id);
      }
      // Nobody says when a printer is back, so it is tried again for as long as the order waits.
      if (!imprimiu && this.printService.temTickets(id) && confirmaNesteAparelho(this.localService.id))
        this.agendar(id);
      else this.filaConfirmacaoPedidos.delete(id);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      // Most often the connection was lost for a moment. The order still waits.
      this.agendar(id);
    }
  }

  /** The customer may have changed his order since. */
  private async conferirTickets(id: string): Promise<void> {
    const confirmado = await this.pedidoService.buscarPorIdUmaVez(id);
    const impresso = this.impressos.get(id);
    this.impressos.delete(id);
    const mudou = impresso && confirmado && DO_TICKET.some((campo) => !iguais(impresso[campo], confirmado[campo]));
    if (mudou) await this.printService.imprimirSeAtivo(id);
  }

  /** What has to be decided about a delivery is decided by people. */
  private isPedidoNovoValido(pedido: Pedido): boolean {
    return exibeConfirmarFooter(pedido, { usuario: this.authService.usuario });
  }
}
