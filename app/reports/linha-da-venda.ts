/*
 * Draws one order as a row of a report: customer or table, time, discounts and total, leaving out
 * a name, table or discount that is missing or zero. The order comes in through an input, and the
 * template formats it with two functions held as fields. A tap hands the order's id to
 * NavegacaoService, which opens the details.
 */
import { booleanAttribute, Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { dinheiro } from '../core/dinheiro';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { dataHora } from '../core/time/data-hora';
import type { Pedido } from '../orders/record/pedido';
import type { PedidoEntregue } from './entregas';

/** An order in a report. A tap opens it. */
@Component({
  selector: 'linha-da-venda',
  imports: [IonItem, IonLabel],
  // The list looks for its items right inside.
  host: { role: 'none' },
  template: `
    <ion-item button detail="false" (click)="abrirPedido()">
      <ion-label>
        @if (pedido().cliente?.nome; as nome) {
          <h2>{{ nome }}</h2>
        }
        @if (pedido().numero_mesa; as mesa) {
          <h2>MESA {{ mesa }}</h2>
        }
        <p>{{ dataHora(pedido().data_insercao) }}</p>
        @if (comEntrega()) {
          <p>Entrega {{ dinheiro(pedido().valor_entrega) }}</p>
        }
        @if (pedido().desc; as desconto) {
          <p class="desconto">Desconto fidelidade {{ dinheiro(desconto) }}</p>
        }
        @if (pedido().cupom; as desconto) {
          <p class="desconto">Desconto cupom {{ dinheiro(desconto) }}</p>
        }
        @if (pedido().aReceber) {
          <p>Recebimento não confirmado</p>
        }
      </ion-label>
      <p slot="end">
        Total <b>{{ dinheiro(pedido().valor_total) }}</b>
      </p>
    </ion-item>
  `,
  styles: `
    :host {
      display: block;
    }

    :host(:not(:last-child)) ion-item:last-child {
      --inner-border-width: 0 0 1px;
    }

    .desconto {
      color: var(--certo);
    }

    [slot='end'] {
      white-space: nowrap;
    }
  `,
})
export class LinhaDaVenda {
  /**
   * Takes delivered orders as well as fuller ones: table and aReceber may be missing, and the
   * template then leaves out their lines.
   */
  readonly pedido = input.required<
    Omit<PedidoEntregue, 'id'> & Partial<Pick<Pedido, 'id' | 'numero_mesa' | 'aReceber'>>
  >();
  /** Tells the delivery fee, too. */
  readonly comEntrega = input(false, { transform: booleanAttribute });

  private readonly navegacao = inject(NavegacaoService);

  /**
   * A template reaches only members of its class, so the imported functions have to be fields as
   * well.
   */
  protected readonly dinheiro = dinheiro;
  protected readonly dataHora = dataHora;

  protected async abrirPedido(): Promise<void> {
    // The page is asked for by its name and gets just the id, not the order held here.
    await this.navegacao.abrirModal('DetailPedidoPage', { id: this.pedido().id });
  }
}
