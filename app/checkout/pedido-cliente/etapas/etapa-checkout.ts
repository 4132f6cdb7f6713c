import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowDown, arrowForward } from 'ionicons/icons';
import type { EtapaPedido } from '../../pendencias-do-pedido';
import { ConferenciaDoPedido } from '../conferencia-do-pedido';
import { EtapasDoCheckout } from '../etapas-do-checkout';

addIcons({ arrowDown, arrowForward });

/** A step of the checkout: its title opens and closes it, and tells what was chosen while it is closed. */
@Component({
  selector: 'etapa-checkout',
  imports: [IonIcon],
  templateUrl: './etapa-checkout.html',
  styleUrl: './etapa-checkout.scss',
  host: { '[class.invalido]': 'invalida()' },
})
export class EtapaCheckout {
  readonly etapa = input.required<EtapaPedido>();
  readonly titulo = input.required<string>();
  readonly escolha = input<string | null>();
  /** There is nothing to choose, so it stays as it is. */
  readonly fixa = input(false);
  /** Where the customer goes on from here. */
  readonly seguinte = input<EtapaPedido>();

  protected readonly etapas = inject(EtapasDoCheckout);
  private readonly conferencia = inject(ConferenciaDoPedido);

  protected readonly aberta = computed(() => this.etapas.etapa() === this.etapa());
  protected readonly invalida = computed(() => !this.aberta() && this.conferencia.isEtapaErro(this.etapa()));
  protected readonly exibeEditar = computed(
    () => !this.aberta() && !this.fixa() && this.etapas.isClicouEtapa(this.etapa()),
  );

  protected continuar(proxima: EtapaPedido): void {
    if (this.conferencia.podeSeguir(this.etapa())) this.etapas.abrirEtapa(proxima);
  }
}
