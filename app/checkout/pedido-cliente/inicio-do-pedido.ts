/*
 * Settles which order the checkout works on and puts it into `PedidoEmMontagem`, where the other
 * services find it. `iniciar` runs `definirPedido`, which tries the sources in a fixed order: a
 * repeat, an edit, an order already placed with this cart, a stored draft, an order that can still
 * grow, and last a new one. A path either ends in `configurarPedido`, which takes the lines from
 * the cart, or leaves the screen through `SaidaDoCheckout`. The flags `isEdicao` and `rascunho` on
 * that service decide which cart is read, so they are set before `configurarPedido` runs.
 */
import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { CaixaService } from '../../hours/caixa.service';
import { pagoOnline } from '../../orders/record/pago-online';
import { novoPedido, StatusPedido, type Pedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { FacebookService } from '../../analytics/facebook.service';
import { aindaDoCliente, aindaNaoAceito } from '../../orders/movimentos';
import { CarrinhoService } from '../carrinho.service';
import { aoColocar } from '../destino-do-pedido';
import { reducaoGuardada } from '../total-do-pedido';
import { AgendaDoPedido } from './agenda-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { EntregaDoPedido } from './entrega-do-pedido';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { SaidaDoCheckout } from './saida-do-checkout';
import { TaxaDoPedido } from './taxa-do-pedido';

/** What the checkout was opened for. */
export interface Abertura {
  /**
   * Looked up only when `isEdicao` is true.
   */
  id?: string;
  isEdicao: boolean;
  /**
   * Wins over the other two: with it set, neither `id` nor `isEdicao` is read.
   */
  clone?: string;
}

/** Finds the order that the customer goes on with, or begins a new one, and fills it from the cart. */
@Injectable()
export class InicioDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly agenda = inject(AgendaDoPedido);
  private readonly entrega = inject(EntregaDoPedido);
  private readonly taxa = inject(TaxaDoPedido);
  private readonly cupom = inject(CupomDoPedido);
  private readonly fidelidade = inject(FidelidadeDoPedido);
  private readonly saida = inject(SaidaDoCheckout);
  private readonly authService = inject(AuthService);
  private readonly carrinhoService = inject(CarrinhoService);
  private readonly caixaService = inject(CaixaService);
  private readonly pedidoService = inject(PedidoService);
  private readonly facebookService = inject(FacebookService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** Text of the button that places the order; empty until there is one. */
  readonly textoBtn = signal('');
  /** There is something to show. */
  readonly pronto = signal(false);

  /**
   * A failure while the order is being prepared ends here with a toast, a report and the way back
   * to the cart, and `pronto` stays false.
   */
  async iniciar(abertura: Abertura): Promise<void> {
    try {
      await this.loadingService.durante(async () => {
        // Comes before `definirPedido`, because `configurarPedido` already asks this service for
        // the discount.
        this.fidelidade.iniciar();
        await this.definirPedido(abertura);
      });
      // Also reached when `definirPedido` has left the checkout, since those paths return
      // normally.
      this.pronto.set(true);
      // The customer is asked about it, which may take a while.
      if (this.taxa.semPosicao()) void this.taxa.buscarTaxaEntrega();
    } catch (erro) {
      this.msgService.exibirToast('Não foi possível iniciar seu pedido. Tente novamente!');
      this.errorHandlerService.adicionarEvento({
        mensagem: 'Cliente não conseguiu realizar o pedido',
        tipo: 'error',
        categoria: 'error',
        level: 'fatal',
        data: { pedido: { ...this.montagem.pedido() } },
      });
      this.errorHandlerService.registrarErro(erro);
      await this.saida.voltarAoCarrinho();
    }
  }

  private async definirPedido({ id, isEdicao, clone }: Abertura): Promise<void> {
    if (clone) return this.repetir(clone);
    this.saida.isEdicao.set(isEdicao);
    const { uid } = this.authService;
    // Stays undefined without an id or when nothing is found, and the search below then goes on.
    const editado = isEdicao && id ? await this.pedidoService.buscarPorIdUmaVez(id) : undefined;
    if (editado) return this.editar(editado);
    // Neither read needs the other, so they run together. The placed order is still judged first:
    // resuming a draft while it exists could place the same cart twice.
    const [feito, rascunho] = await Promise.all([
      this.buscarFeito(uid!),
      firstValueFrom(this.pedidoService.buscarEmCadastro(uid!)),
    ]);
    if (feito) {
      this.montagem.trocar(feito, reducaoGuardada(feito));
      return this.saida.fechar();
    }
    if (rascunho) return this.retomar(rascunho);
    // Asked last, as it may put a question to the customer. With `true` the cart joins the lines
    // of that order instead of replacing them.
    const novo = await this.oferecerNovo(uid!);
    return novo ? this.retomar(novo, true) : this.configurarPedido(novoPedido());
  }

  /** The order that was placed with this very cart, when the app was closed before the cart was emptied. */
  private async buscarFeito(uid: string): Promise<Pedido | undefined> {
    const [{ produtos }, ultimo] = await Promise.all([
      this.carrinhoService.buscarCarrinho(),
      firstValueFrom(this.pedidoService.buscarUltimoPedidoCliente(uid)),
    ]);
    // The check for an empty cart is needed because `every` is true for an empty list, which would
    // make the last order match.
    if (!ultimo || ultimo.status === StatusPedido.emCadastro || !produtos.length) return undefined;
    const pedidas = new Set(ultimo.produtos.map(({ id }) => id));
    // Compares line ids, not quantities. A cart with a and b matches an order with a, b and c; a
    // cart with a and d does not.
    return produtos.every(({ id }) => pedidas.has(id)) ? ultimo : undefined;
  }

  /** The order as the back end has prepared it: with what is still sold, at today's prices. */
  private async repetir(id: string): Promise<void> {
    // Turned into null so that a failed call ends in the alert below and not in the `catch` of
    // `iniciar`, which goes back to the cart.
    const resposta = await this.pedidoService.clonarPedido({ id }).catch((erro: unknown) => {
      this.errorHandlerService.registrarErro(erro);
      return null;
    });
    // The answer wraps the order in an object that is itself called `pedido`. The empty object
    // lets a null answer fall into the same check as a refusal.
    const { sucesso, pedido, desativados = [] } = resposta?.pedido ?? {};
    if (!sucesso || !pedido) {
      this.msgService.exibirAlert('Erro', 'Não foi possivel repetir seu pedido!');
      return this.saida.sair();
    }
    // Emptied first, so that the repeated lines do not join what was in the cart before.
    await this.carrinhoService.excluirCarrinho();
    if (desativados.length && !(await this.aceitarSem(desativados.map(({ produto }) => produto.nome)))) {
      return this.saida.sair();
    }
    // `configurarPedido` takes its lines from the cart and not from the order it is given, so they
    // have to be there first. Waiting for each one keeps their order.
    for (const linha of pedido.produtos) await this.carrinhoService.adicionarProduto(linha);
    return this.configurarPedido(pedido);
  }

  private aceitarSem(nomes: string[]): Promise<boolean> {
    const lista = nomes.map((nome) => `• ${nome}`).join('\n');
    const texto =
      nomes.length > 1
        ? `Esses itens não estão mais disponíveis para venda. Deseja continuar?\n\n${lista}`
        : `O produto ${nomes[0]} não está disponivel para venda. Deseja continuar?`;
    return this.perguntar('Aviso', texto);
  }

  /**
   * An order that was accepted or paid online is not opened for changes; the customer is told and
   * sent to the start.
   */
  private async editar(pedido: Pedido): Promise<void> {
    if (aindaNaoAceito(pedido) && !pagoOnline(pedido)) return this.retomar(pedido);
    this.saida.explicarPerda(pedido);
    return this.saida.voltarAoInicio();
  }

  /** An order of the running shift that the business has not taken on can still grow. */
  private async oferecerNovo(uid: string): Promise<Pedido | undefined> {
    // Falsy while the business is closed or has no start time, and then no order is searched for.
    const inicio = this.caixaService.aberto$.value && this.caixaService.horario?.inicio;
    const novo = inicio ? await firstValueFrom(this.pedidoService.buscarNovoDoCliente(uid, inicio)) : null;
    if (!novo || !podeCrescer(novo)) return undefined;
    const texto = 'Você tem um pedido não confirmado.\n\nAdicione os produtos em apenas um pedido.';
    if (!(await this.perguntar('Deseja continuar no mesmo pedido?', texto))) return undefined;
    // Read again, because the business may have accepted the order while the question was open.
    const atual = await this.pedidoService.buscarPorIdUmaVez(novo.id!);
    if (atual && podeCrescer(atual)) return atual;
    this.msgService.exibirToast('O pedido anterior foi confirmado.');
    return undefined;
  }

  /**
   * Sets `rascunho` and hands the order to `gravacao` before anything is configured or saved.
   */
  private async retomar(pedido: Pedido, somarCarrinho = false): Promise<void> {
    this.saida.rascunho = pedido.status === StatusPedido.emCadastro;
    this.gravacao.retomar(pedido);
    // A draft that is already paid skips the cart, so later changes there cannot alter what was
    // paid for.
    if (pagoOnline(pedido) && this.saida.rascunho) return this.colocarPago(pedido);
    return this.configurarPedido(pedido, somarCarrinho);
  }

  /** The app was closed between the payment and the order. */
  private async colocarPago(pedido: Pedido): Promise<void> {
    this.montagem.trocar(pedido, reducaoGuardada(pedido));
    // Awaited before closing, so that a failed save reaches the `catch` of `iniciar` while the
    // checkout is still open.
    await this.gravacao.salvar(aoColocar(pedido));
    await this.saida.fechar();
  }

  /** `somarCarrinho` adds the cart to the lines that the order has. */
  private async configurarPedido(pedido: Pedido, somarCarrinho = false): Promise<void> {
    // Has to come before the cart is read below, since it may fill it.
    if (this.saida.rascunho && !this.saida.isEdicao()) await this.recuperarCarrinho(pedido);
    const { carrinho, carrinhoEdicaoBkp } = this.carrinhoService;
    const linhas = (this.saida.isEdicao() ? carrinhoEdicaoBkp : carrinho)?.produtos ?? [];
    // An order without an id becomes a draft here. With two lines in the order and one in the
    // cart, `somarCarrinho` gives three lines; without it, only the one from the cart stays. The
    // stored `cupom` counts as a reduction only together with `cupomId`: a `cupom` of 5 without it
    // gives 0.
    this.montagem.trocar(
      {
        ...pedido,
        ...(!pedido.id && { cliente_solicitou: true, status: StatusPedido.emCadastro }),
        produtos: somarCarrinho ? [...pedido.produtos, ...linhas] : linhas,
      },
      pedido.cupomId ? (pedido.cupom ?? 0) : 0,
    );
    this.gravacao.definirClienteNoPedido();
    this.fidelidade.inserirDescontoFidelidade();
    this.entrega.escolherPadrao();
    // Without a position the fee is left to `iniciar`, which starts it after the loading is over
    // and does not wait for it.
    if (!this.taxa.semPosicao()) await this.taxa.buscarTaxaEntrega();
    await this.cupom.buscarCupons();
    this.fidelidade.atualizarFidelidade();
    await this.agenda.retomar();
    // Read from the signal, because `trocar` has stored another object and the parameter may lack
    // the draft status given above.
    const { status } = this.montagem.pedido();
    // From here on the page may store drafts too: its `guardarRascunho` does nothing while this
    // text is empty.
    this.textoBtn.set(status === StatusPedido.emCadastro ? 'Fazer pedido' : 'Salvar pedido');
    // An order that was placed before is not written here, only a draft.
    if (status === StatusPedido.emCadastro) await this.gravacao.salvar();
    this.errorHandlerService.informarDadosExtra({ pedido: { ...this.montagem.pedido() } });
    this.facebookService.eventoIniciouFinalizarPedido(this.montagem.pedido());
  }

  /** A draft that is opened where its cart is not, as on another device, brings its lines along. */
  private async recuperarCarrinho({ produtos }: Pedido): Promise<void> {
    // A cart that has lines is left alone, otherwise they would be doubled.
    if (this.carrinhoService.carrinho?.produtos.length) return;
    for (const linha of produtos) await this.carrinhoService.adicionarProduto(linha);
  }

  private perguntar(titulo: string, texto: string): Promise<boolean> {
    return this.msgService.perguntar(titulo, texto, { fixa: true });
  }
}

/** What was paid in the app was paid for exactly as it is. */
function podeCrescer(pedido: Pedido): boolean {
  // `oferecerNovo` asks this twice, before the question and again on the fresh copy.
  return aindaDoCliente(pedido) && !pagoOnline(pedido);
}
