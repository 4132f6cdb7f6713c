/*
 * Carries out what the staff does with the open order: accept it, move it on, send it to payment,
 * reject, cancel or delete it. Each public method runs inside one AcaoEmCurso.executar, directly
 * or through perguntarEMover and desfazer; confirmar and mover are called within it and start none
 * of their own. Questions and the admin password, where needed, come before the write through
 * PedidoService, and the toast comes after it. The order is read live from PedidoAberto, so it may
 * change while a question is open.
 */
import { inject, Injectable } from '@angular/core';
import { SenhaAdmService } from '../../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../../core/business-document/local';
import { numero } from '../../../core/dinheiro';
import { LoadingService } from '../../../core/messages/loading.service';
import { MsgService } from '../../../core/messages/msg.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { BairroEscolhido } from '../../../delivery/bairro-escolhido';
import { ExigirCaixaFinanceiroService } from '../../../finance/exigir-caixa-financeiro.service';
import { PrintService } from '../../../printing/print.service';
import { exigeEstorno } from '../../guardas-pedido';
import { NotificacaoService } from '../../notificacao.service';
import { acoesAoCancelar, acoesAoExcluir, avisoAoExcluir } from '../../record/acoes-ao-excluir';
import type { Pedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';
import { AcaoEmCurso } from './acao-em-curso';
import { NotaDoPedido } from './nota-do-pedido';
import { PedidoAberto } from './pedido-aberto';
import { taxaDecidida } from './taxa-decidida';

const ESTORNO = 'Foi pago online. Vai estornar o valor para o cliente.';
const FALHA_DA_TAXA = 'Ocorreu um erro inesperado. Tente novamente ou nos avise!';

/**
 * These are also the names of the PedidoService methods that mover looks up, so a new step needs a
 * method of the same name there, which takes the order and tells whether it was done.
 */
type Passo = 'produzir' | 'retirar' | 'entregar' | 'rejeitar' | 'cancelar';

/** Takes the order through its day. Whether a step is still allowed is decided on the stored order, when it is made. */
@Injectable()
export class PassosDaEquipe {
  private readonly aberto = inject(PedidoAberto);
  private readonly emCurso = inject(AcaoEmCurso);
  private readonly nota = inject(NotaDoPedido);
  private readonly pedidoService = inject(PedidoService);
  private readonly notificacao = inject(NotificacaoService);
  private readonly printService = inject(PrintService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly exigirCaixaFinanceiro = inject(ExigirCaixaFinanceiroService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  confirmarPedido(): Promise<void> {
    return this.emCurso.executar(() => this.confirmar(this.pedido));
  }

  /** The neighbourhood has no fee yet: the staff names one and accepts the order with it. */
  cadastrarBairroTaxa(): Promise<void> {
    return this.emCurso.executar(async () => {
      // Held from before the modal opens, so what gets accepted is the order that the staff saw,
      // even if the live one changes meanwhile.
      const visto = this.pedido;
      const endereco = visto.endereco_entrega ?? undefined;
      const escolha = await this.navegacao.abrirModal<'BairrosPage', BairroEscolhido>('BairrosPage', {
        bairro: endereco?.bairro,
        endereco,
      });
      // Leaving the modal without a neighbourhood accepts nothing.
      if (!escolha?.bairro) return;
      const { bairro, gratis, valor } = escolha;
      // The callback builds on the stored order, not on visto: only the neighbourhood is replaced,
      // and the rest of the stored address stays. A free delivery is passed on as null rather than
      // as an amount, and an order without an address gets none.
      await this.confirmar(visto, (guardado) => ({
        ...taxaDecidida(guardado, gratis ? null : numero(valor)),
        endereco_entrega: guardado.endereco_entrega && { ...guardado.endereco_entrega, bairro },
      }));
    }, FALHA_DA_TAXA);
  }

  definirTaxaGratis(): Promise<void> {
    return this.emCurso.executar(() =>
      this.loadingService.durante(() => this.confirmar(this.pedido, (guardado) => taxaDecidida(guardado, null))),
    );
  }

  produzirPedido(): Promise<void> {
    return this.perguntarEMover('PRODUZIR', 'Iniciar produção do pedido?', () =>
      this.mover('produzir', 'Pedido em andamento!'),
    );
  }

  retirarPedido(): Promise<void> {
    return this.perguntarEMover('PEDIDO PRONTO!', 'Notificar o cliente para retirar o pedido?', () =>
      this.mover('retirar', 'Pedido pronto para retirar!'),
    );
  }

  entregarPedido(): Promise<void> {
    return this.perguntarEMover('ENTREGAR', 'Iniciar a entrega do pedido?', () =>
      this.mover('entregar', `O pedido ${this.pedido.numero} saiu para entrega!`),
    );
  }

  /** Payment is taken on a screen of its own, and needs an open cash register if the business has one. */
  finalizarPedido(): Promise<void> {
    return this.emCurso.executar(async () => {
      // Taken before the screen closes, as the payment screen is given just this id.
      const { id } = this.pedido;
      // This comes before closing, so that the order stays on screen when there is no register to
      // take the money.
      if (!(await this.exigirCaixaFinanceiro.exigir())) return;
      await this.aberto.fechar();
      // Not awaited: the action ends here and does not last as long as the payment screen.
      void this.navegacao.abrirModal('FinalizaPedidoPage', { id });
    });
  }

  /** Whether the deliverer has handed it over. */
  marcarEntregue(entregou: boolean): Promise<void> {
    return this.emCurso.executar(async () => {
      // The changed order goes first and the present one second. Passing false for entregou takes
      // the mark back.
      await this.pedidoService.atualizar({ ...this.pedido, entregou }, this.pedido);
      this.msgService.exibirToast('Atualizado!');
    }, 'Falha ao atualizar. Tente novamente.');
  }

  rejeitar(): Promise<void> {
    return this.desfazer('REJEITAR', () => this.mover('rejeitar', 'O pedido foi rejeitado com sucesso!'));
  }

  cancelarEmpresa(): Promise<void> {
    return this.desfazer('CANCELAR', () => this.mover('cancelar', 'O pedido foi cancelado com sucesso!'));
  }

  excluir(): Promise<void> {
    return this.emCurso.executar(async () => {
      // Unlike desfazer, which cancels an issued receipt on the way, deleting stops here before a
      // question is asked.
      if (this.pedido.notaFiscal?.emitida) {
        this.msgService.exibirAlert('Não foi possível excluir', 'A NFC-e já foi emitida!');
        return;
      }
      const texto = 'Deseja realmente excluir o pedido? Esta ação é irreversível';
      // Warnings that do not apply drop out. An order that needs a refund and has no other warning
      // shows the ESTORNO sentence alone; with neither, the subtitle is an empty string.
      const subtitulo = [this.avisoDeEstorno, avisoAoExcluir(this.pedido)].filter(Boolean).join(' ');
      if (!(await this.msgService.perguntar('CUIDADO', texto, { subtitulo }))) return;
      // Here the first one guards those of tables, too.
      const guardas = [AcaoSenhaAdm.excluirPedido, ...acoesAoExcluir(this.pedido)];
      await this.senhaAdmService.comSenhaAdm(guardas, async () => {
        await this.pedidoService.excluir(this.pedido);
        this.msgService.exibirToast('O pedido foi excluído com sucesso!');
      });
    });
  }

  /** `decidir` says what else is settled by accepting the order. */
  private async confirmar(visto: Pedido, decidir?: (guardado: Pedido) => Partial<Pedido>): Promise<void> {
    // The service gets a shallow copy, so a field set on it does not alter the object in the
    // signal. Printing, notice and toast then use this same copy.
    const pedido = { ...visto };
    if (!(await this.pedidoService.confirmar(pedido, decidir))) {
      this.jaEstava(pedido);
      return;
    }
    const configurar = () => void this.navegacao.abrirModal('ImpressaoPage');
    // The order is confirmed, whatever the printer says.
    this.printService.imprimirAutomatico(pedido, configurar).catch((erro) => {
      this.errorHandlerService.registrarErro(erro);
      this.msgService.exibirToast('Falha na impressão.');
    });
    this.contar(pedido, 'O pedido foi confirmado com sucesso!');
  }

  /**
   * The step comes as a callback, so nothing is moved before the answer is yes.
   */
  private perguntarEMover(titulo: string, texto: string, mover: () => Promise<void>): Promise<void> {
    return this.emCurso.executar(async () => {
      if (await this.msgService.perguntar(titulo, texto)) await mover();
    });
  }

  /** A receipt that was issued has to be taken back first. */
  private desfazer(oque: string, mover: () => Promise<void>): Promise<void> {
    return this.emCurso.executar(async () => {
      // With an issued receipt, rejecting asks "Deseja realmente REJEITAR o pedido? A NFC-e já foi
      // emitida!".
      const emitida = this.pedido.notaFiscal?.emitida ? ' A NFC-e já foi emitida!' : '';
      const texto = `Deseja realmente ${oque} o pedido?${emitida}`;
      if (!(await this.msgService.perguntar('CUIDADO', texto, { subtitulo: this.avisoDeEstorno }))) return;
      await this.senhaAdmService.comSenhaAdm(acoesAoCancelar(this.pedido), async () => {
        // The receipt is looked at again, as it may have been issued while the question was open.
        // It goes before the step: if it cannot be cancelled, the order keeps its status.
        if (this.pedido.notaFiscal?.emitida && !(await this.nota.cancelar())) {
          this.msgService.exibirToast('Não foi possível cancelar a NFC-e!');
          return;
        }
        await mover();
      });
    });
  }

  private async mover(passo: Passo, feito: string): Promise<void> {
    // jaEstava quotes the status from this copy, not from the live signal.
    const pedido = { ...this.pedido };
    if (await this.pedidoService[passo](pedido)) this.contar(pedido, feito);
    else this.jaEstava(pedido);
  }

  private contar(pedido: Pedido, texto: string): void {
    void this.notificacao.enviar('cliente', pedido);
    this.msgService.exibirToast(texto);
  }

  /** Two people have pressed the same button. */
  private jaEstava({ status }: Pedido): void {
    this.msgService.exibirToast(`Outra pessoa foi mais rápida: o pedido já está "${status}".`);
  }

  private get avisoDeEstorno(): string | undefined {
    return exigeEstorno(this.pedido) ? ESTORNO : undefined;
  }

  /**
   * The assertion holds only while PedidoAberto has an order, so no step may be called before
   * that.
   */
  private get pedido(): Pedido {
    return this.aberto.pedido()!;
  }
}
