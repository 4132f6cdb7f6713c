import { effect, inject, Injectable, signal, untracked } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { ErroHttp, mensagemDaRecusa } from '../../core/data/http';
import { copiarTexto } from '../../core/device/copiar-texto';
import { NetworkService } from '../../core/device/network.service';
import { dinheiro } from '../../core/dinheiro';
import { AcaoService } from '../../core/messages/acao.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { textoDaRecusa } from '../../core/messages/texto-da-recusa';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { aindaNaoAceito } from '../../orders/movimentos';
import { StatusPedido, type Pedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { AdquirenteService } from '../../payment/adquirente.service';
import { aoColocar, destinoDepoisDoPix, vagaReservada } from '../destino-do-pedido';
import { pedidoGratis } from '../total-do-pedido';
import { AgendaDoPedido } from './agenda-do-pedido';
import { CobrancaDoPedido } from './cobranca-do-pedido';
import { ConferenciaDoPedido } from './conferencia-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PagamentoDoPedido } from './pagamento-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { SaidaDoCheckout } from './saida-do-checkout';

const TENTATIVAS = 3;

/**
 * The way from the button to a placed order. It ends with one order and at most one charge, or with neither, also when
 * answers are lost: what was really stored decides.
 */
@Injectable()
export class FazerPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly conferencia = inject(ConferenciaDoPedido);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly agenda = inject(AgendaDoPedido);
  private readonly cupom = inject(CupomDoPedido);
  private readonly fidelidade = inject(FidelidadeDoPedido);
  private readonly pagamento = inject(PagamentoDoPedido);
  private readonly cobranca = inject(CobrancaDoPedido);
  private readonly saida = inject(SaidaDoCheckout);
  private readonly pedidoService = inject(PedidoService);
  private readonly adquirenteService = inject(AdquirenteService);
  private readonly networkService = inject(NetworkService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly acaoService = inject(AcaoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** From the press of the button until it is decided. A second press does nothing. */
  readonly ocupado = signal(false);
  /** What happens to the stored order now is our own doing. */
  readonly gravando = signal(false);
  private readonly interrompido = new Subject<void>();

  constructor() {
    effect(() => {
      const guardado = this.gravacao.guardado();
      if (guardado === undefined || this.gravando()) return;
      untracked(() => this.acompanhar(guardado));
    });
    effect(() => {
      if (this.agenda.fechado() && !this.gravando()) untracked(() => this.fecharLoja());
    });
  }

  /** The customer has pressed the button. */
  async pedir(): Promise<void> {
    if (this.ocupado()) return;
    this.ocupado.set(true);
    const visto = this.montagem.pedido().valor_total;
    try {
      if (!(await this.conferencia.preparar())) return;
      // An order that loses its coupon may be too small.
      await this.cupom.configurarCupom();
      if (!(await this.conferencia.terminar())) return;
      if (await this.escolherConfirmar(visto)) await this.fazerPedido();
    } catch (erro) {
      this.acaoService.contarFalha(erro, 'Ocorreu um erro inesperado', 'Por favor, tente fazer o pedido novamente!');
    } finally {
      this.ocupado.set(false);
    }
  }

  /** `visto` is what the customer has read so far: prices, the fee or the coupon may have changed since. */
  private escolherConfirmar(visto: number): Promise<boolean> {
    const pergunta = this.saida.isEdicao() ? 'Confirmar alterações?' : 'Confirmar o pedido?';
    const { valor_total } = this.montagem.pedido();
    const subtitulo = `${valor_total === visto ? 'Total' : 'Novo total'}: ${dinheiro(valor_total)}`;
    const ate = firstValueFrom(this.interrompido, { defaultValue: undefined });
    return this.msgService.perguntar('Está quase', pergunta, { subtitulo, ate });
  }

  private async fazerPedido(): Promise<void> {
    if (!this.networkService.exigirConexao()) return;
    const { chavePix } = this.montagem.pedido();
    if (chavePix) void copiarTexto(chavePix);
    this.gravando.set(true);
    try {
      await this.loadingService.durante(() => this.gravar().catch((erro) => this.resolverFalha(erro)));
    } finally {
      this.gravando.set(false);
    }
  }

  private async gravar(): Promise<void> {
    if (!this.montagem.pedido().id) await this.gravacao.salvar();
    if (await this.colocar()) await this.concluir();
  }

  /** Takes the payment and stores the order as placed; false when the customer has been told why not. */
  private async colocar(): Promise<boolean> {
    const gratis = pedidoGratis(this.montagem.pedido());
    if (!gratis && this.pagamento.isPixOnline()) return this.esperarPix();
    if (!gratis && this.pagamento.isOnline() && !(await this.cobranca.pagar())) return false;
    const pedido = this.montagem.pedido();
    // Once it is paid, a short loss of the connection is no reason to give up.
    await this.insistir(() => this.gravacao.salvar(aoColocar(pedido)), pedido.pago ? TENTATIVAS : 1);
    return true;
  }

  /** The back end places the order as soon as its PIX is paid. */
  private async esperarPix(): Promise<boolean> {
    const { adquirentePix } = this.adquirenteService;
    if (!adquirentePix) throw new Error('Nenhuma adquirente recebe PIX.');
    if (!(await this.cobranca.pagarPix())) return false;
    const pedido = this.montagem.pedido();
    await this.gravacao.salvar({
      adquirentePix: adquirentePix.id,
      agendamento: vagaReservada(pedido),
      ...destinoDepoisDoPix(pedido),
    });
    return true;
  }

  private async concluir(): Promise<void> {
    this.cobranca.contarVenda();
    await this.saida.fechar();
  }

  /** An answer may have been lost, and not the order. */
  private async resolverFalha(erro: unknown): Promise<void> {
    this.errorHandlerService.adicionarEvento({
      mensagem: this.pagamento.isOnline()
        ? 'Cliente não conseguiu realizar o pagamento online'
        : 'Cliente não conseguiu fazer o pedido',
      tipo: 'error',
      level: 'fatal',
      data: { pedido: { ...this.montagem.pedido() } },
    });
    this.errorHandlerService.registrarErro(erro);
    const guardado = await this.lerGuardado();
    if (guardado && this.saida.rascunho && guardado.status !== StatusPedido.emCadastro) {
      this.montagem.mudar({ status: guardado.status, pago: guardado.pago });
      await this.concluir();
      return;
    }
    // The customer hears from `acompanhar` what has become of it.
    if (guardado && !aindaNaoAceito(guardado)) return;
    this.cupom.aceitarRecusa(textoDaRecusa(erro));
    // The points may be gone, and with the same discount every further attempt would fail, too.
    if (!recusaDoPagamento(erro) && textoDaRecusa(erro)) this.fidelidade.inserirDescontoFidelidade();
    this.explicarFalha(erro);
  }

  private explicarFalha(erro: unknown): void {
    const { isOnline, isPixOnline } = this.pagamento;
    const msg = isOnline() || isPixOnline() ? recusaDoPagamento(erro) : undefined;
    if (!msg) {
      const motivo = textoDaRecusa(erro) ?? 'Tente novamente ou entre em contato conosco!';
      this.msgService.exibirAlert('Falha ao fazer o pedido', motivo);
    } else if (isPixOnline()) {
      this.msgService.exibirAlert(msg, 'Recarrega a página e tente novamente ou entre em contato');
    } else {
      this.msgService.exibirAlert(msg, 'Consulte sua conta ou tente com outro cartão.');
    }
  }

  /** The order as the database has it; undefined when that cannot be known now. */
  private async lerGuardado(): Promise<Pedido | undefined> {
    const { id } = this.montagem.pedido();
    return id ? this.pedidoService.buscarAgora(id).catch(() => undefined) : undefined;
  }

  /** Something has happened to the stored order that this screen has not done. */
  private acompanhar(guardado: Pedido | null): void {
    if (this.saida.saiu || (guardado && aindaNaoAceito(guardado) && !this.foiColocado(guardado))) return;
    this.interrompido.next();
    if (guardado && this.foiColocado(guardado)) {
      // It was paid for, or placed on another device.
      void this.saida.fechar();
      return;
    }
    if (guardado || !this.saida.rascunho) this.saida.explicarPerda(guardado);
    void this.saida.voltarAoInicio();
  }

  private foiColocado({ status }: Pedido): boolean {
    return this.saida.rascunho && status !== StatusPedido.emCadastro && status !== StatusPedido.cancelado;
  }

  private fecharLoja(): void {
    if (this.saida.saiu) return;
    this.interrompido.next();
    this.msgService.exibirAlert(
      'Estamos fechados',
      'Infelizmente o seu pedido não pode ser concluído. Tente novamente depois!',
    );
    void this.saida.sair();
  }

  private async insistir(fazer: () => Promise<void>, tentativas: number): Promise<void> {
    try {
      await fazer();
    } catch (erro) {
      if (tentativas <= 1) throw erro;
      await this.insistir(fazer, tentativas - 1);
    }
  }
}

/** What the back end says of a payment. With a conflict it refuses the order itself, however that is paid. */
function recusaDoPagamento(erro: unknown): string | undefined {
  return erro instanceof ErroHttp && erro.status === 409 ? undefined : mensagemDaRecusa(erro);
}
