/*
 * Carries out what the user decides about the shift: most changes are confirmed in a dialog, then
 * handed to CaixaService. The computed signals derive open, paused and closed from the one shift
 * that service holds, and the methods branch on them instead of keeping state here. Opening,
 * closing, resuming and finishing orders go through executar, which requires a connection, shows
 * the loading indicator and reports failures; pausing just opens a modal. As executar catches what
 * an action throws, a promise that resolves does not tell the caller that anything was changed.
 */
import { computed, inject, Injectable } from '@angular/core';
import { LocalService } from '../../core/business-document/local.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { NetworkService } from '../../core/network.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { CaixaService } from '../../hours/caixa.service';
import { estaPausado, recebePedidos, StatusHorario } from '../../hours/horario';
import { NavegacaoService } from '../../shell/navegacao.service';

/** Opens, pauses and closes the intake of orders. Its texts call the shift "caixa". */
@Injectable()
export class ControleDoCaixa {
  private readonly caixaService = inject(CaixaService);
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly networkService = inject(NetworkService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly navegacao = inject(NavegacaoService);

  readonly isCaixaAberto = computed(() => recebePedidos(this.caixaService.horario));
  readonly isPausado = computed(() => estaPausado(this.caixaService.horario));
  /**
   * Without a shift this is false, because undefined is not fechado. A shift that counts as paused
   * is not closed either, even if its status says fechado.
   */
  readonly isCaixaFechado = computed(
    () => this.caixaService.horario?.status === StatusHorario.fechado && !this.isPausado(),
  );

  alterarCaixa(): Promise<void> {
    return this.isCaixaAberto() ? this.fecharCaixa() : this.abrirCaixaManual();
  }

  async abrirCaixaManual(): Promise<void> {
    const aviso = 'Deseja abrir agora? Pode ser necessário FECHAR MANUALMENTE.';
    if (!(await this.msgService.perguntar('Receber pedidos', aviso))) return;
    // Read after the answer, so it reflects the setting at that moment. A business document that
    // is not there counts as false.
    const finalizar = Boolean(this.localService.local?.finalizarPedidos);
    await this.executar(
      () => this.caixaService.abrirManualmente(finalizar),
      'Aguarde! Vai abrir em instantes!',
      () =>
        this.msgService.exibirAlert(
          'Ocorreu um erro inesperado',
          'Erro ao abrir. Tente novamente ou solicite suporte!',
        ),
    );
  }

  async fecharCaixa(): Promise<void> {
    // A paused shift gets no questions and stays as it is; retomarCaixa is the way out of a pause.
    if (this.isPausado()) return;
    // Asked before the choice between closing and pausing, and only if the business has the
    // setting on. The answer takes effect in fechar alone: after a yes here, choosing to pause or
    // backing out finishes no orders.
    const finalizarPedidos = Boolean(this.localService.local?.finalizarPedidos) && (await this.avisoFinalizarPedidos());
    const escolha = await this.perguntarSeFecha();
    if (escolha === 'pause') await this.pausarCaixa();
    if (escolha === 'close') {
      await this.executar(
        () => this.caixaService.fechar(finalizarPedidos),
        'Fechado! A partir de agora, não vai aceitar novos pedidos!',
      );
    }
  }

  async pausarCaixa(): Promise<void> {
    await this.navegacao.abrirModal('PausarCaixaPage');
  }

  async retomarCaixa(): Promise<void> {
    if (!(await this.msgService.perguntar('Retomar', 'Deseja retomar os pedidos agora?'))) return;
    await this.executar(() => this.caixaService.retomar());
  }

  /** Has the back end finish every order of the closed shift. */
  async finalizarTodosPedidos(): Promise<void> {
    if (!(await this.msgService.perguntar('Situação dos pedidos', 'Finalizar todos os pedidos?'))) return;
    // Meanwhile somebody may have opened it again.
    if (!this.isCaixaFechado()) return;
    await this.executar(() => this.caixaService.finalizarPedidosDepois(true), 'Todos os pedidos foram finalizados!');
  }

  private avisoFinalizarPedidos(): Promise<boolean> {
    return this.msgService.perguntar('Situação dos pedidos', 'Finalizar todos os pedidos agora?', {
      sim: 'Sim, finalizar todos',
      fixa: true,
    });
  }

  private async perguntarSeFecha(): Promise<'close' | 'pause' | undefined> {
    const titulo = 'Fechar agora';
    const texto = 'Deseja realmente fechar? Em seguida, não vai aceitar novos pedidos!';
    // With pausing hidden, a plain yes or no is mapped to the same values as the three-way
    // question, so fecharCaixa need not know which one was asked. Undefined matches neither of its
    // branches and leaves the shift open.
    if (this.localService.local?.ocultarPausarCaixa) {
      return (await this.msgService.perguntar(titulo, texto)) ? 'close' : undefined;
    }
    return this.msgService.perguntarComo(titulo, texto, { close: 'Fechar agora', pause: 'Pausar pedidos' });
  }

  /** Says that it worked only once it has. */
  private async executar(acao: () => Promise<void>, sucesso?: string, aoFalhar?: () => void): Promise<void> {
    // Comes before the loading indicator is shown, since this return skips the finally that closes
    // it.
    if (!this.networkService.exigirConexao()) return;
    this.loadingService.exibir();
    try {
      // Without this await a rejection would bypass the catch, and the indicator would close while
      // the action is still running.
      await acao();
      if (sucesso) this.msgService.exibirToast(sucesso);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      // A caller's own failure message replaces the general one, so the user never gets both.
      if (aoFalhar) aoFalhar();
      else this.msgService.exibirToast('Ocorreu um erro inesperado. Tente novamente!');
    } finally {
      this.loadingService.fechar();
    }
  }
}
