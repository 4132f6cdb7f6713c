import { computed, effect, inject, Injectable, untracked } from '@angular/core';
import { operaCaixa } from '../../accounts/acesso';
import { MsgService } from '../../core/messages/msg.service';
import { CaixaService } from '../../hours/caixa.service';
import { ControleDoTurno } from '../../hours/controle-do-turno';
import { recebePedidos } from '../../hours/horario';
import { SituacaoService } from './situacao.service';

/** Asks the counter what to do when an opening period is over and the shift still open. */
@Injectable()
export class FimDoPeriodo {
  private readonly caixaService = inject(CaixaService);
  private readonly turno = inject(ControleDoTurno);
  private readonly msgService = inject(MsgService);
  private readonly situacao = inject(SituacaoService);

  /** Whoever may answer is asked, until somebody has, here or on another device. */
  readonly chegou = computed(() => {
    const { horario } = this.caixaService;
    return operaCaixa(this.situacao.usuario()) && recebePedidos(horario) && Boolean(horario.exibeAlerta);
  });
  private perguntou = false;
  private dispensar = () => {};

  constructor() {
    effect(() => {
      if (!this.chegou()) {
        this.perguntou = false;
        this.dispensar();
      } else if (!this.perguntou) {
        untracked(() => void this.perguntar());
      }
    });
  }

  async perguntar(): Promise<void> {
    this.perguntou = true;
    const ate = new Promise<void>((resolver) => (this.dispensar = resolver));
    const finalizarPedidos = await this.turno.avisoFinalizarPedidos(ate);
    if (!this.chegou()) return;
    const adiar = await this.msgService.decidir(
      'Aviso do Caixa',
      'Fim do horário de funcionamento. Deseja fechar mais tarde?',
      [
        { texto: 'Não, fechar agora', valor: false },
        { texto: 'Sim', valor: true },
      ],
      { fixa: true, ate },
    );
    if (adiar === undefined) return;
    if (!this.chegou()) {
      this.msgService.exibirToast('Já está fechado!');
      return;
    }
    // With the next change the stored shift will say, too, that the question has been answered.
    this.caixaService.horario!.exibeAlerta = false;
    await (adiar ? this.turno.adiarFechamento(finalizarPedidos) : this.turno.fecharAgora(finalizarPedidos));
  }
}
