/*
 * Decides where an order opens: the checkout if it is the customer's unfinished one, otherwise a
 * modal with its details and booking. Loading and navigating are two steps, joined by a function
 * that the first prepares and the second calls.
 */
import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../accounts/auth.service';
import { AcaoService } from '../core/messages/acao.service';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { AgendamentoService } from '../orders/agendamento.service';
import { PedidoService } from '../orders/pedido.service';

/** Opens an order of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class MeusPedidos {
  constructor(
    private readonly authService: AuthService,
    private readonly pedidoService: PedidoService,
    private readonly agendamentoService: AgendamentoService,
    private readonly acaoService: AcaoService,
    private readonly navegacao: NavegacaoService,
  ) {}

  /** One that is still being put together goes on in the checkout. */
  async abrir(id: string): Promise<void> {
    // Stays undefined when loading fails, and the optional call at the end then does nothing.
    // Navigating after `executar` has finished keeps it outside the action that reports "Falha ao
    // carregar".
    let abrir: (() => Promise<unknown>) | undefined;
    await this.acaoService.executar(async () => {
      // Both lookups run side by side, and if either fails nothing opens. `firstValueFrom` takes
      // one value from the live query and then unsubscribes.
      const [emCadastro, agendamento] = await Promise.all([
        firstValueFrom(this.pedidoService.buscarEmCadastro(this.authService.uid!)),
        this.agendamentoService.buscarAgendamentoPorPedido(id),
      ]);
      // Without a booking the spread adds nothing, so the modal receives no `agendamento` key at
      // all.
      abrir = () =>
        emCadastro?.id === id
          ? this.navegacao.abrir('PedidoClientePage')
          : this.navegacao.abrirModal('DetailPedidoPage', { id, ...(agendamento && { agendamento }) });
    }, 'Falha ao carregar');
    await abrir?.();
  }
}
