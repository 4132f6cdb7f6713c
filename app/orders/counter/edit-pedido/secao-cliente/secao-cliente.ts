/*
 * Shows one of three views for the customer of the order, as edicao.vista() decides: the register,
 * the form or the summary. The register is subscribed to here and not in the views, so it stays
 * loaded while they replace one another. For a delivery it is filtered before the list and the
 * form receive it.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AuthService } from '../../../../accounts/auth.service';
import { insistir } from '../../../../core/data/insistir';
import { clienteConhecido } from '../../../../customers/cliente-conhecido';
import { ClienteService } from '../../../../customers/cliente.service';
import { AnalyticsService } from '../../../../analytics/analytics.service';
import { EventoAnalytics } from '../../../../analytics/eventos-analytics';
import { PedidoEmEdicao } from '../pedido-em-edicao';
import { FormularioDoCliente } from './formulario-do-cliente';
import { ListaDeClientes } from './lista-de-clientes';
import { ResumoDoCliente } from './resumo-do-cliente';

/** For whom the order is. */
@Component({
  selector: 'secao-cliente',
  imports: [FormularioDoCliente, ListaDeClientes, ResumoDoCliente],
  template: `
    @switch (edicao.vista()) {
      @case ('lista') {
        <lista-de-clientes [clientes]="clientes()" />
      }
      @case ('formulario') {
        <formulario-do-cliente [clientes]="clientes() ?? []" />
      }
      @case ('resumo') {
        <resumo-do-cliente />
      }
    }
  `,
})
export class SecaoCliente {
  protected readonly edicao = inject(PedidoEmEdicao);
  /**
   * Undefined unless the view is 'lista', because the switch creates the list for that case only.
   */
  private readonly lista = viewChild(ListaDeClientes);

  /**
   * Undefined until the first answer. An error that got past insistir would be thrown again by
   * each read of this signal.
   */
  private readonly todos = toSignal(inject(ClienteService).clientes$.pipe(insistir()));
  /**
   * Who orders a delivery is only heard. Somebody who has put the caller's name and phone into his own account would be taken
   * for her, and read where she lives.
   */
  protected readonly clientes = computed(() => {
    // The optional call keeps undefined as it is, so the list can tell a register still on its way
    // from an empty one.
    return this.edicao.isEntregar() ? this.todos()?.filter(clienteConhecido) : this.todos();
  });

  /**
   * Reported once for each time the section is created, not for each return to the list. Without a
   * user, uid is sent as null.
   */
  constructor() {
    const uid = inject(AuthService).usuario?.uid ?? null;
    inject(AnalyticsService).enviarEvento(EventoAnalytics.listarClientesPedido, { uid });
  }

  focarBusca(): void {
    this.lista()?.focarBusca();
  }
}
