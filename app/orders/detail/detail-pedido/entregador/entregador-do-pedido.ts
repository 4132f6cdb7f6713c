/*
 * Lets the staff assign a deliverer to an open delivery, and shows the name to those who cannot
 * choose. The list of deliverers and the order's own one are merged into the options; escolhe and
 * exibeNome then decide between select and name. A choice is saved through PedidoService, and if
 * that does not work the select goes back to what the order says.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { SelectCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { EMPTY } from 'rxjs';
import { insistir } from '../../../../core/data/insistir';
import { NetworkService } from '../../../../core/device/network.service';
import { mesmoId } from '../../../../core/forms/mesmo-id';
import { ErrorHandlerService } from '../../../../core/reporting/error-handler.service';
import type { Entregador } from '../../../deliverers/entregador';
import { EntregadorService } from '../../../deliverers/entregador.service';
import { entregadoresDoPedido } from '../../../deliverers/entregadores-do-pedido';
import { encerrado } from '../../../movimentos';
import { SEM_VENDA, StatusPedido, TipoPedido } from '../../../record/pedido';
import { PedidoService } from '../../../pedido.service';
import { PassosDaEquipe } from '../passos-da-equipe';
import { PedidoAberto } from '../pedido-aberto';

/** Who takes the order out: chosen at the counter, and told by the deliverer himself when it has arrived. */
@Component({
  selector: 'entregador-do-pedido',
  imports: [IonButton, IonSelect, IonSelectOption],
  templateUrl: './entregador-do-pedido.html',
  styleUrl: './entregador-do-pedido.scss',
})
export class EntregadorDoPedido {
  protected readonly aberto = inject(PedidoAberto);
  protected readonly passos = inject(PassosDaEquipe);
  private readonly pedidoService = inject(PedidoService);
  private readonly networkService = inject(NetworkService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  protected readonly compareEntregador = mesmoId;
  protected readonly pedido = computed(() => this.aberto.pedido()!);
  /**
   * Decided once, when the component is created: only those who serve orders load the list. For
   * the others EMPTY never emits, and the signal stays undefined.
   */
  private readonly todos = toSignal(this.aberto.atende() ? inject(EntregadorService).listar().pipe(insistir()) : EMPTY);
  /**
   * Takes the order's own deliverer along, and has to cope with a list that has not arrived yet.
   */
  protected readonly entregadores = computed(() => entregadoresDoPedido(this.todos(), this.pedido().entregador));

  private readonly entrega = computed(() => this.pedido().tipo === TipoPedido.entregar);
  protected readonly escolhe = computed(() => {
    // An order still being put together is not closed, but has no deliverer to choose yet either.
    const emAberto = !encerrado(this.pedido()) && this.pedido().status !== StatusPedido.emCadastro;
    return this.aberto.atende() && this.entrega() && emAberto && this.entregadores().length > 0;
  });
  /** Whoever does not choose him reads who it is. */
  protected readonly exibeNome = computed(() => {
    // With a deliverer, the name stands wherever the select does not. Without one, the place is
    // shown only to those who serve, and only if the order came to no sale.
    const { entregador, status } = this.pedido();
    return this.entrega() && (entregador ? !this.escolhe() : this.aberto.atende() && SEM_VENDA.includes(status));
  });

  /**
   * Code 7 and name Ana give '7 - Ana'; without a code the name stands alone.
   */
  protected rotulo({ codigo, nome }: Entregador): string {
    return codigo ? `${codigo} - ${nome}` : nome;
  }

  protected async escolherEntregador({ target, detail }: SelectCustomEvent<Entregador | null>): Promise<void> {
    try {
      if (this.networkService.exigirConexao()) {
        // Saves a copy of the order with the new choice; null takes the deliverer off again.
        await this.pedidoService.associarEntregador({ ...this.pedido(), entregador: detail.value });
        // Leaves before the reset below, which is meant for a choice that was not saved.
        return;
      }
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
    // Reached when offline or after an error. The select already shows the new choice and has to
    // be set back by hand, since the order did not change.
    target.value = this.pedido().entregador ?? null;
  }
}
