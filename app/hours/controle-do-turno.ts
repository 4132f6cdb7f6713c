import { computed, inject, Injectable, InjectionToken } from '@angular/core';
import { LocalService } from '../core/business-document/local.service';
import { AcaoService } from '../core/messages/acao.service';
import { MsgService } from '../core/messages/msg.service';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { CaixaService } from './caixa.service';
import { estaPausado, recebePedidos, StatusHorario } from './horario';

/** What the person is asked before the shift opens or closes. It reads differently in different places. */
export interface TextosDoTurno {
  abrir: { titulo: string; aviso: string; sucesso: string; falha: string };
  fechar: { titulo: string; aviso: string };
}

export const TEXTOS_DO_TURNO = new InjectionToken<TextosDoTurno>('textos do turno', {
  factory: () => ({
    abrir: {
      titulo: 'Aviso sobre o caixa',
      aviso: 'Deseja abrir o caixa agora? Será necessário FECHAR MANUALMENTE.',
      sucesso: 'Aguarde! O caixa abrirá em instantes.',
      falha: 'Erro ao abrir caixa manualmente. Tente novamente ou solicite suporte.',
    },
    fechar: {
      titulo: 'Fechar caixa agora',
      aviso: 'Deseja realmente fechar? Em seguida, não vai aceitar novos pedidos.',
    },
  }),
});

const PEDIDOS = {
  titulo: 'Situação dos pedidos',
  pergunta: 'Finalizar todos os pedidos agora?',
  sim: 'Sim, finalizar todos',
};

/** Opens, pauses and closes the intake of orders. Its texts call the shift "caixa". */
@Injectable({ providedIn: 'root' })
export class ControleDoTurno {
  private readonly caixaService = inject(CaixaService);
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly textos = inject(TEXTOS_DO_TURNO);

  readonly isCaixaAberto = computed(() => recebePedidos(this.caixaService.horario));
  readonly isPausado = computed(() => estaPausado(this.caixaService.horario));
  readonly isCaixaFechado = computed(
    () => this.caixaService.horario?.status === StatusHorario.fechado && !this.isPausado(),
  );

  alterarCaixa(): Promise<void> {
    return this.isCaixaAberto() ? this.fecharCaixa() : this.abrirCaixaManual();
  }

  async abrirCaixaManual(): Promise<void> {
    const { titulo, aviso, sucesso, falha } = this.textos.abrir;
    if (!(await this.msgService.perguntar(titulo, aviso))) return;
    const finalizar = Boolean(this.localService.local?.finalizarPedidos);
    await this.executar(() => this.caixaService.abrirManualmente(finalizar), sucesso, falha);
  }

  async fecharCaixa(): Promise<void> {
    if (this.isPausado()) return;
    const escolha = await this.perguntarSeFecha();
    if (escolha === 'pause') await this.pausarCaixa();
    if (escolha !== 'close') return;
    const finalizarPedidos = await this.decidirSobreOsPedidos();
    if (finalizarPedidos !== undefined) await this.fecharAgora(finalizarPedidos);
  }

  /** Closes the shift without asking any further. */
  async fecharAgora(finalizarPedidos: boolean): Promise<void> {
    await this.executar(
      () => this.caixaService.fechar(finalizarPedidos),
      'Fechado! A partir de agora, não vai aceitar novos pedidos!',
    );
  }

  async pausarCaixa(): Promise<void> {
    await this.navegacao.abrirModal('PausarCaixaPage');
  }

  async retomarCaixa(): Promise<void> {
    if (!(await this.msgService.perguntar('Retomar', 'Deseja retomar os pedidos agora?'))) return;
    await this.executar(() => this.caixaService.retomar());
  }

  /** Lets the staff choose a later end for the opening period that is over. */
  async adiarFechamento(finalizarPedidos: boolean): Promise<void> {
    const guardou = await this.executar(() => this.caixaService.finalizarPedidosDepois(finalizarPedidos));
    if (guardou) await this.navegacao.abrirModal('EditHorarioTerminoPage');
  }

  /** Has the back end finish every order of the closed shift. */
  async finalizarTodosPedidos(): Promise<void> {
    if (!(await this.msgService.perguntar('Situação dos pedidos', 'Finalizar todos os pedidos?'))) return;
    // Meanwhile somebody may have opened it again.
    if (!this.isCaixaFechado()) return;
    await this.executar(() => this.caixaService.finalizarPedidosDepois(true), 'Todos os pedidos foram finalizados!');
  }

  /** Whether the orders of the shift are to be finished with it. Only some businesses want to be asked. */
  async avisoFinalizarPedidos(ate?: Promise<unknown>): Promise<boolean> {
    if (!this.localService.local?.finalizarPedidos) return false;
    return this.msgService.perguntar(PEDIDOS.titulo, PEDIDOS.pergunta, { sim: PEDIDOS.sim, fixa: true, ate });
  }

  /** The same for somebody who may still think better of closing: undefined then. */
  private async decidirSobreOsPedidos(): Promise<boolean | undefined> {
    if (!this.localService.local?.finalizarPedidos) return false;
    return this.msgService.decidir(
      PEDIDOS.titulo,
      PEDIDOS.pergunta,
      [
        { texto: 'Voltar', valor: undefined },
        { texto: 'Não', valor: false },
        { texto: PEDIDOS.sim, valor: true },
      ],
      { fixa: true },
    );
  }

  private async perguntarSeFecha(): Promise<'close' | 'pause' | undefined> {
    const { titulo, aviso } = this.textos.fechar;
    if (this.localService.local?.ocultarPausarCaixa) {
      return (await this.msgService.perguntar(titulo, aviso)) ? 'close' : undefined;
    }
    return this.msgService.perguntarComo(titulo, aviso, { close: 'Fechar agora', pause: 'Pausar pedidos' });
  }

  /** Says that it worked only once it has. */
  private async executar(acao: () => Promise<void>, sucesso?: string, falha?: string): Promise<boolean> {
    const aviso = { aviso: 'Ocorreu um erro inesperado. Tente novamente!' };
    const funcionou = await this.acaoService.executar(acao, falha ? 'Ocorreu um erro inesperado' : aviso, falha);
    if (funcionou && sucesso) this.msgService.exibirToast(sucesso);
    return funcionou;
  }
}
