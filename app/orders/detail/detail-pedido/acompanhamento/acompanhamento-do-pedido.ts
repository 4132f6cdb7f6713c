import { Component, computed, inject, input, model } from '@angular/core';
import { dataLegivel } from '../../../../core/time/calendario';
import { dataHora } from '../../../../core/time/data-hora';
import { diaEm } from '../../../../core/time/fuso';
import type { Agendamento } from '../../../agendamento';
import { exibeStatus } from '../../../guardas-pedido';
import { encerrado } from '../../../movimentos';
import { StatusPedido, TipoPedido } from '../../../record/pedido';
import { textoDoTempo } from '../../../record/tempo-estimado';
import { PedidoAberto } from '../pedido-aberto';
import { etapasDoPedido } from './etapas';

/** When the order is due, and the way it has come. */
@Component({
  selector: 'acompanhamento-do-pedido',
  templateUrl: './acompanhamento-do-pedido.html',
  styleUrl: './acompanhamento-do-pedido.scss',
})
export class AcompanhamentoDoPedido {
  readonly agendamento = input<Agendamento>();
  readonly popoverAcompanhar = model(false);

  private readonly aberto = inject(PedidoAberto);
  protected readonly pedido = computed(() => this.aberto.pedido()!);
  protected readonly dataHora = dataHora;

  protected readonly previsao = computed(() => {
    const { previsao, agendado, agendamento, tipo } = this.pedido();
    if (!previsao) return undefined;
    const dia = agendado && agendamento?.inicio ? diaEm(agendamento.inicio.toDate()) : undefined;
    return {
      // The hours alone would be taken for those of today.
      dia: dia && dia !== diaEm(new Date()) ? dataLegivel(dia) : undefined,
      rotulo: `${agendado ? 'Agendado' : 'Previsão'} ${tipo === TipoPedido.levar ? 'para retirar' : 'para entrega'}`,
      horario: `${previsao.min} - ${previsao.max}`,
    };
  });
  /** As long as his order is on its way, a customer wants to know where it is. */
  protected readonly sempreAberto = computed(() => !this.aberto.equipe() && !encerrado(this.pedido()));
  /** What he was told when he ordered. */
  protected readonly estimado = computed(() =>
    this.sempreAberto() ? textoDoTempo(this.pedido(), this.aberto.local()?.config) : undefined,
  );
  protected readonly interrompido = computed(() => {
    const { status } = this.pedido();
    if (status === StatusPedido.cancelado) return 'O pedido foi cancelado';
    return status === StatusPedido.rejeitado ? 'O pedido foi rejeitado' : undefined;
  });
  /** A draft has not set out yet. */
  protected readonly exibeStatus = computed(() => exibeStatus(this.pedido()));
  protected readonly etapas = computed(() =>
    etapasDoPedido(this.pedido(), { cliente: !this.aberto.equipe(), config: this.aberto.local()?.config }),
  );
}
