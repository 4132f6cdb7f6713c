import { Component, input } from '@angular/core';
import type { Usuario } from '../../accounts/usuario';
import type { Pedido, TipoPedido } from '../../core/pedido';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** What the editor hands back when it was opened as a modal screen. */
export interface PedidoEditado {
  pedido?: Pedido;
}

/** The staff's order editor: a new order at the counter or on the telephone, or changes to one that is there. */
@Component({
  selector: 'page-edit-pedido',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela [titulo]="id() ? 'Editar Pedido' : 'Cadastrar Pedido'" />`,
})
export class EditPedidoPage {
  /** The order to edit; without it a new one begins. */
  readonly id = input<string>();
  /** Reads the order once instead of following it. */
  readonly estatico = input(false);

  // For a new order.
  readonly tipo = input<TipoPedido>();
  /** Pickup known by a name only, without a registered customer. */
  readonly levarSimples = input<boolean>();
  readonly cliente = input<Usuario>();
  readonly numeroMesa = input<number | string>();

  readonly ocultaTipo = input(false);
  readonly ocultaMesa = input(false);
  /** Opens the product picker at once. */
  readonly abrirProdutos = input(false);
  /** The products are those of the tables, at their prices. */
  readonly consumo = input(false);
}
