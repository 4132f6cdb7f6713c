/*
 * Maps the name of an action to the code that carries it out, for the order held by PedidoAberto.
 * Steps of the staff, fiscal notes and the customer's withdrawal are passed on to their own
 * services; the rest is done here. Editing, repeating, paying and printing go through AcaoEmCurso,
 * which drops a request while another is running or the device is offline, and reports what fails.
 * Chat and rating just open a screen and do without it.
 */
import { inject, Injectable } from '@angular/core';
import { CarrinhoService } from '../../../checkout/carrinho.service';
import { dinheiroDigitado } from '../../../core/dinheiro';
import { LoadingService } from '../../../core/messages/loading.service';
import { MsgService } from '../../../core/messages/msg.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { ConfirmarPagamentoService } from '../../../finance/confirmar-pagamento.service';
import { VendaPrazoService } from '../../../finance/venda-prazo.service';
import { PrintService } from '../../../printing/print.service';
import { faltaPagar } from '../../record/partes-pagas';
import type { Pedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';
import { AcaoEmCurso } from './acao-em-curso';
import type { Acao } from './acoes-possiveis';
import { Desistencia } from './desistencia';
import { NotaDoPedido } from './nota-do-pedido';
import { PassosDaEquipe } from './passos-da-equipe';
import { PedidoAberto } from './pedido-aberto';

/**
 * Takes the place of the general failure text of AcaoEmCurso when a repetition throws.
 */
const FALHA_DA_REPETICAO = 'Ocorreu um erro inesperado. Tente novamente ou nos avise!';

/** Does what a button of the screen stands for. */
@Injectable()
export class AcoesDoPedido {
  private readonly aberto = inject(PedidoAberto);
  private readonly emCurso = inject(AcaoEmCurso);
  private readonly passos = inject(PassosDaEquipe);
  private readonly nota = inject(NotaDoPedido);
  private readonly desistencia = inject(Desistencia);
  private readonly pedidoService = inject(PedidoService);
  private readonly carrinhoService = inject(CarrinhoService);
  private readonly vendaPrazoService = inject(VendaPrazoService);
  private readonly confirmarPagamento = inject(ConfirmarPagamentoService);
  private readonly printService = inject(PrintService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);

  /** What the counter editor leaves out. */
  ocultarNaEdicao = { ocultaTipo: false, ocultaMesa: false };

  /**
   * The Record type makes the compiler demand an entry for each Acao, so a new action cannot be
   * forgotten. The entries are functions, so the order is looked up when a button is pressed and
   * not when this service is created, when there may be none yet.
   */
  private readonly acoes: Record<Acao, () => Promise<void>> = {
    confirmarPedido: () => this.passos.confirmarPedido(),
    cadastrarBairroTaxa: () => this.passos.cadastrarBairroTaxa(),
    definirTaxaGratis: () => this.passos.definirTaxaGratis(),
    produzirPedido: () => this.passos.produzirPedido(),
    retirarPedido: () => this.passos.retirarPedido(),
    entregarPedido: () => this.passos.entregarPedido(),
    entregue: () => this.passos.marcarEntregue(true),
    finalizarPedido: () => this.passos.finalizarPedido(),
    rejeitar: () => this.passos.rejeitar(),
    cancelarEmpresa: () => this.passos.cancelarEmpresa(),
    excluir: () => this.passos.excluir(),
    emitirNfce: () => this.nota.emitirNfce(),
    cancelarNfce: () => this.nota.cancelarNfce(),
    cancelar: () => this.desistencia.cancelar(),
    editar: () => this.emCurso.executar(() => (this.aberto.equipe() ? this.editar() : this.editarNoCarrinho())),
    repetirPedido: () => this.emCurso.executar(() => this.repetirPedido(), FALHA_DA_REPETICAO),
    pagarPedido: () => this.emCurso.executar(() => this.pagarPedido()),
    imprimir: () => this.emCurso.executar(() => this.imprimir()),
    abrirChat: () => this.abrirChat(),
    avaliar: () => this.navegacao.abrirModal('AvaliacaoPage', { idDoPedido: this.pedido.id }),
  };

  /**
   * Nobody waits for the result. An action that is added without AcaoEmCurso has to deal with its
   * own failures, or they end as unhandled rejections.
   */
  fazer(acao: Acao): void {
    void this.acoes[acao]();
  }

  /**
   * The id is taken before the screen closes, and the editor opens only after that. The opening is
   * not awaited, so it does not keep AcaoEmCurso busy.
   */
  private async editar(): Promise<void> {
    const { id } = this.pedido;
    await this.aberto.fechar();
    void this.navegacao.abrirModal('EditPedidoPage', { id, ...this.ocultarNaEdicao });
  }

  /** The customer changes what he has ordered in a cart of its own. */
  private async editarNoCarrinho(): Promise<void> {
    // The cart is emptied first, or the lines of the order would join what was already in it. They
    // are added one after another, which keeps their order, and as shallow copies, so that
    // replacing a member of a cart line leaves the order on screen as it is.
    const { id, produtos } = this.pedido;
    await this.carrinhoService.excluirCarrinho(true);
    for (const linha of produtos) await this.carrinhoService.adicionarProduto({ ...linha }, true);
    await this.aberto.fechar();
    void this.navegacao.abrirModal('CarrinhoPage', { isEdit: true, id });
  }

  /**
   * Answering no ends it before anything is sent.
   */
  private async repetirPedido(): Promise<void> {
    if (!(await this.msgService.perguntar('Deseja repetir o pedido?'))) return;
    // Held on to, because the getter asks for the open order anew at each use, and the id is still
    // needed after the screen has closed.
    const { pedido } = this;
    await this.loadingService.durante(async () => {
      const resposta = await this.pedidoService.clonarPedido(pedido);
      // A refusal comes as an answer, not as an exception; an answer without pedido counts as one
      // too. The order then stays on screen.
      if (!resposta.pedido?.sucesso) {
        this.msgService.exibirToast('Não foi possível repetir seu pedido!');
        return;
      }
      await this.aberto.fechar();
      await this.navegacao.abrir('PedidoClientePage', { clone: pedido.id });
    });
  }

  /** A customer who buys on credit has come to pay. */
  private async pagarPedido(): Promise<void> {
    // Both id and amount are fixed before the question, so the payment goes to the order that was
    // asked about even if the live one changes meanwhile. The amount is what is still missing, not
    // the total.
    const { id } = this.pedido;
    const valor = dinheiroDigitado(faltaPagar(this.pedido));
    const texto = `Confirma o pagamento do pedido, no valor de R$ ${valor}?`;
    const pagamento = await this.confirmarPagamento.perguntar('Pagar pedido', texto);
    // Without an answer nothing is paid; otherwise the chosen form of payment goes along.
    if (pagamento) await this.vendaPrazoService.pagarPedido(id!, pagamento.fp);
  }

  /**
   * The print service gets a way to open the printing screen and decides itself whether to use it.
   */
  private async imprimir(): Promise<void> {
    const configurar = () => void this.navegacao.abrirModal('ImpressaoPage');
    await this.printService.imprimir(this.pedido.id!, configurar);
  }

  /**
   * The order goes along so that the conversation can be linked to it; an order without a customer
   * gives an undefined uid.
   */
  private abrirChat(): Promise<void> {
    const { pedido } = this;
    return this.navegacao.abrirModal('ChatPage', { uid: pedido.cliente?.uid, pedidoAVincular: pedido });
  }

  /**
   * May be used only once an order has been read: the assertion hides a missing one from the
   * compiler, and the access to its members would throw.
   */
  private get pedido(): Pedido {
    return this.aberto.pedido()!;
  }
}
