/*
 * Lets the staff choose who takes the order out and settle what the delivery costs. The deliverers
 * come from a service and are combined with the one on the stored order. The switch for a free
 * delivery and the typed fee both go to TaxaDaEntrega, which changes the order and discards a
 * calculation still under way.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import type { InputCustomEvent, ToggleCustomEvent } from '@ionic/angular';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { insistir } from '../../../../core/data/insistir';
import { Campo } from '../../../../core/forms/campo';
import { Mascara } from '../../../../core/forms/mascara';
import { mesmoId } from '../../../../core/forms/mesmo-id';
import { distanciaLegivel } from '../../../../delivery/distancia-legivel';
import type { Entregador } from '../../../deliverers/entregador';
import { EntregadorService } from '../../../deliverers/entregador.service';
import { entregadoresDoPedido } from '../../../deliverers/entregadores-do-pedido';
import { PedidoEmEdicao } from '../pedido-em-edicao';
import { TaxaDaEntrega } from '../taxa-da-entrega';

/** Who takes the order out, and what that costs. */
@Component({
  selector: 'secao-entrega',
  imports: [Campo, IonInput, IonSelect, IonSelectOption, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './secao-entrega.html',
  styleUrl: '../secao.scss',
})
export class SecaoEntrega {
  protected readonly edicao = inject(PedidoEmEdicao);
  protected readonly taxa = inject(TaxaDaEntrega);
  protected readonly compareEntregador = mesmoId;

  private readonly todos = toSignal(inject(EntregadorService).listar().pipe(insistir()));
  /**
   * Computed again when the list arrives or the stored order changes. Either argument may be
   * undefined: the list before its first answer, the deliverer when the stored order has none.
   */
  protected readonly entregadores = computed(() =>
    entregadoresDoPedido(this.todos(), this.edicao.leitura()?.entregador),
  );
  /** Nothing for an address that was not measured. */
  protected readonly distancia = computed(() => {
    // A distance of 0 is treated like a missing one and gives undefined.
    const distancia = this.edicao.pedido()?.endereco_entrega?.distancia;
    return distancia ? distanciaLegivel(distancia) : undefined;
  });

  /**
   * A codigo of 7 and the nome Ana give "7 - Ana"; without a codigo the name stands alone.
   */
  protected rotulo({ codigo, nome }: Entregador): string {
    return codigo ? `${codigo} - ${nome}` : nome;
  }

  protected async alterarStEntrega({ detail }: ToggleCustomEvent): Promise<void> {
    // taxaGratis is also set by calculations and when an order is read, and the switch may report
    // that value back. Such an echo must stop here, because alterarStEntrega drops the calculation
    // under way and may begin another.
    if (detail.checked !== this.taxa.taxaGratis()) await this.taxa.alterarStEntrega(detail.checked);
  }

  protected alterarValorEntrega({ detail }: InputCustomEvent): void {
    // A missing value is passed on as null. The call also outdates a calculation in progress, so a
    // late answer does not overwrite what was typed.
    this.taxa.alterarValorEntrega(detail.value ?? null);
  }
}
