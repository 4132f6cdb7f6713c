import { Injectable, signal } from '@angular/core';
import { EtapaPedido } from '../pendencias-do-pedido';

/** Which step of the checkout is open, and which the customer has seen. At most one is open. */
@Injectable()
export class EtapasDoCheckout {
  readonly etapa = signal<EtapaPedido | null>(EtapaPedido.tipo);
  private readonly clicadas = signal<ReadonlySet<EtapaPedido>>(new Set());

  /** Opens the step, or closes it when it is open. */
  alterarEtapa(etapa: EtapaPedido): void {
    if (this.etapa() === etapa) this.etapa.set(null);
    else this.abrirEtapa(etapa);
  }

  abrirEtapa(etapa: EtapaPedido): void {
    this.etapa.set(etapa);
    this.clicarEtapa(etapa);
  }

  clicarEtapa(etapa: EtapaPedido): void {
    this.clicadas.update((antes) => new Set([...antes, etapa]));
  }

  clicarTodasEtapas(): void {
    this.clicadas.set(new Set(Object.values(EtapaPedido)));
  }

  isClicouEtapa(etapa: EtapaPedido): boolean {
    return this.clicadas().has(etapa);
  }
}
