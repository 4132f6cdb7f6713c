import { Component, computed, input } from '@angular/core';
import { StatusPedido } from './pedido';

const CORES: Record<string, string> = {
  [StatusPedido.emCadastro]: 'cadastro',
  [StatusPedido.agendado]: 'agendado',
  [StatusPedido.novo]: 'novo',
  [StatusPedido.confirmado]: 'confirmado',
  [StatusPedido.andamento]: 'andamento',
  [StatusPedido.entregando]: 'entregando',
  [StatusPedido.prontoRetirar]: 'pronto',
  [StatusPedido.finalizadoCliente]: 'chamando',
  [StatusPedido.finalizado]: 'finalizado',
  [StatusPedido.cancelado]: 'cancelado',
  [StatusPedido.rejeitado]: 'rejeitado',
};

/** The colour of a status, as a style value. What waits for a payment is quiet. */
export function corDoStatus(status: StatusPedido | null): string {
  return `var(--status-${CORES[status ?? ''] ?? 'quieto'})`;
}

/** Where an order stands, in the colour that it has on every screen. */
@Component({
  selector: 'status-do-pedido',
  template: '{{ status() }}',
  styles: `
    :host {
      display: inline-block;
      padding: 0.25em 0.7em;
      border-radius: 99px;
      font-weight: 750;
      line-height: 1.3;
      color: #fff;
    }
  `,
  host: { '[style.background]': 'cor()' },
})
export class StatusDoPedido {
  readonly status = input.required<StatusPedido | null>();
  protected readonly cor = computed(() => corDoStatus(this.status()));
}
