import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { defer, EMPTY, firstValueFrom, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { AcaoService } from '../../core/messages/acao.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { diaEm } from '../../core/time/fuso';
import { TimeService } from '../../core/time/time.service';
import { TipoCupom, type Cupom } from '../../customers/cupom';
import { DescontoService } from '../../customers/desconto.service';
import { RECUSA_DO_CUPOM, recusaDoCupom, textoDoMinimo } from '../../customers/recusa-do-cupom';
import {
  abaixoDoMinimo,
  descontarCupom,
  exigePrimeiraCompra,
  limiteAlcancado,
  recusaPromocao,
} from '../../customers/regras-do-cupom';
import { StatusPedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { totalDoPedido } from '../total-do-pedido';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** Where the device keeps the coupon that was sent to its customer. */
const CHAVE = 'cupomId';

/** The discount coupon of the order: typed in, sent to the customer, or given to everybody. At most one. */
@Injectable()
export class CupomDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly fidelidade = inject(FidelidadeDoPedido);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly descontoService = inject(DescontoService);
  private readonly pedidoService = inject(PedidoService);
  private readonly authService = inject(AuthService);
  private readonly timeService = inject(TimeService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly acaoService = inject(AcaoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** The coupon that the order has, or an automatic one that waits for the order to grow. */
  readonly cupom = signal<Cupom | null>(null);
  readonly codigoInformado = signal('');

  private readonly automaticos = toSignal(this.descontoService.listarAutomaticos().pipe(avisarFalha()));
  readonly existeCupomAuto = computed(() => Boolean(this.automaticos()?.length));
  /** There are coupons whose code can be typed. Whoever has one may try it, too, when nobody can say so. */
  readonly existeCodigo = toSignal(defer(() => this.descontoService.existeCodigo().catch(() => true)));

  private readonly aplicado = computed(() => Boolean(this.montagem.pedido().cupomId));
  readonly descontoCupom = computed(() => this.montagem.pedido().cupom ?? 0);
  readonly isCupomAuto = computed(() => this.cupom()?.tipo === TipoCupom.auto);

  constructor() {
    // The business has switched it off.
    toObservable(computed(() => this.cupom()?.id))
      .pipe(
        switchMap((id) => (id ? this.descontoService.buscarPorId(id) : EMPTY)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((guardado) => {
        if (!guardado?.on) this.removerCupom();
      });
    // Some change has made the order too small for it.
    effect(() => {
      const atual = this.cupom();
      if (atual && this.aplicado() && this.abaixoDoMinimo(atual))
        untracked(() => this.removerCupom(this.isCupomAuto()));
    });
  }

  /** Brings back the coupon of a draft, or gives the order the one that the customer can have by himself. */
  async buscarCupons(): Promise<void> {
    const { cupomId, desc } = this.montagem.pedido();
    const enviado = localStorage.getItem(CHAVE);
    const id = cupomId ?? (desc ? null : enviado);
    const cupom = id ? await this.descontoService.buscarUmaVezPorId(id) : undefined;
    if (cupom && vale(cupom)) {
      this.codigoInformado.set(cupom.codigo ?? '');
      if (cupomId) {
        this.cupom.set(cupom);
        await this.verificarCupom();
      } else {
        await this.tentar(() => this.usarCupom(cupom));
      }
    } else {
      this.removerCupom();
    }
    const { cupomId: ficou, desc: desconto } = this.montagem.pedido();
    const automatico = ficou || desconto ? null : await firstValueFrom(this.descontoService.buscarAutomatico());
    if (automatico) await this.aplicarCupomAuto(automatico);
  }

  /** Applies the coupon of the code that was typed in. */
  async inserirCupom(): Promise<void> {
    const codigo = this.codigoInformado();
    if (!codigo) {
      this.msgService.exibirToast('Digite o código!');
      return;
    }
    await this.loadingService.durante(() =>
      this.tentar(async () => {
        const cupom = await this.descontoService.buscarPeloDigitado(codigo);
        if (!cupom) return this.msgService.exibirToast('Código inválido!');
        await this.usarCupom(cupom);
        // After a reload the order would cost more than its customer has read.
        if (this.aplicado()) this.gravacao.salvarRascunho();
      }),
    );
  }

  private async usarCupom(cupom: Cupom): Promise<void> {
    const recusa = await this.recusar(cupom, true);
    if (recusa) {
      this.msgService.exibirToast(recusa, recusa.startsWith('Para') ? 4000 : undefined);
      return;
    }
    this.cupom.set(cupom);
    this.aplicarDesconto(cupom);
  }

  private async tentar(usar: () => Promise<void>): Promise<void> {
    try {
      await usar();
    } catch (erro) {
      this.acaoService.contarFalha(
        erro,
        'Erro no cupom',
        'Ocorreu um erro inesperado. Tente novamente ou entre em contato conosco!',
      );
    }
  }

  /** Discounts depend on the type of the order and on its fee. */
  atualizarDescontos(): void {
    this.fidelidade.atualizarFidelidade();
    this.verificarCupom().catch((erro: unknown) => this.errorHandlerService.registrarErro(erro));
  }

  private async verificarCupom(): Promise<void> {
    const cupom = this.cupom();
    if (!cupom) return;
    if (!this.aplicado()) {
      await this.aplicarCupomAuto(cupom);
      return;
    }
    this.descontar(cupom);
    if (!this.abaixoDoMinimo(cupom)) return;
    if (!this.isCupomAuto()) this.msgService.exibirToast(textoDoMinimo(cupom), 4000);
    this.removerCupom(this.isCupomAuto());
  }

  async removerCupomManualmente(): Promise<void> {
    if (await this.msgService.perguntar('Aviso', 'Deseja realmente remover o cupom de desconto?')) this.removerCupom();
  }

  /** The last look at the coupon, as it is stored now, before the order is placed. */
  async configurarCupom(): Promise<void> {
    const atual = this.cupom();
    if (!atual?.id || !this.aplicado()) return;
    const cupom = await this.descontoService.buscarUmaVezPorId(atual.id);
    // Others may have used it up meanwhile. An order that is changed is one of its uses itself.
    const novo = this.montagem.pedido().status === StatusPedido.emCadastro;
    const recusa = cupom && vale(cupom) ? await this.recusar(cupom, novo) : RECUSA_DO_CUPOM.desativado;
    if (recusa) {
      this.removerCupom();
      this.msgService.exibirToast(recusa);
    } else {
      this.cupom.set(cupom!);
      this.descontar(cupom!);
    }
  }

  /**
   * The back end has refused the order. Only it knows by his phone what a customer has ordered without this account, so the
   * coupon may be the reason, and would be at every further attempt.
   */
  aceitarRecusa(motivo: string | undefined): void {
    if (Object.values(RECUSA_DO_CUPOM).includes(motivo ?? '')) this.removerCupom();
  }

  /** An automatic coupon is given in silence. One that waits for a larger order is held, so that this can be told. */
  private async aplicarCupomAuto(cupom: Cupom): Promise<void> {
    if ((await this.foraDaPrimeiraCompra(cupom)) || limiteAlcancado(cupom, await this.contarUsos(cupom))) return;
    if (recusaPromocao(this.montagem.pedido(), cupom)) return;
    this.cupom.set(cupom);
    if (!this.abaixoDoMinimo(cupom)) this.aplicarDesconto(cupom);
  }

  private aplicarDesconto(cupom: Cupom): void {
    if (!vale(cupom) || this.aplicado()) return;
    this.montagem.mudar({ cupomId: cupom.id });
    this.descontar(cupom);
    this.fidelidade.atualizarFidelidade();
    localStorage.removeItem(CHAVE);
    this.msgService.exibirToast('O cupom foi adicionado com sucesso!');
  }

  /** Works the discount out anew, from the total that the order has without any. Points pay for what it leaves. */
  private descontar(cupom: Cupom): void {
    const { desc } = this.montagem.pedido();
    this.montagem.mudar({ desc: 0 });
    const desconto = descontarCupom(this.semCupom(), cupom);
    if (desconto) this.montagem.mudar({ cupom: desconto.reducao }, desconto.reducao);
    if (desc) this.fidelidade.manterDesconto(desc);
  }

  private removerCupom(manter = false): void {
    if (!this.aplicado() && !this.montagem.pedido().cupom) return;
    this.montagem.mudar({ cupom: null, cupomId: null }, 0);
    this.codigoInformado.set('');
    if (!manter) this.cupom.set(null);
    this.fidelidade.atualizarFidelidade();
  }

  /** Why the order cannot have the coupon, told to the customer. */
  private async recusar(cupom: Cupom, contarUsos: boolean): Promise<string | undefined> {
    const jaComprou = await this.foraDaPrimeiraCompra(cupom);
    const usos = contarUsos ? await this.contarUsos(cupom) : undefined;
    const hoje = diaEm(await this.timeService.getDate());
    return recusaDoCupom(cupom, this.semCupom(), { jaComprou, usos, hoje });
  }

  private async foraDaPrimeiraCompra(cupom: Cupom): Promise<boolean> {
    if (!cupom.primeiraCompra) return false;
    const primeiro = await firstValueFrom(this.pedidoService.buscarPorCliente(this.authService.uid!));
    return exigePrimeiraCompra(cupom, this.montagem.pedido().id, primeiro);
  }

  private async contarUsos(cupom: Cupom): Promise<number> {
    const { uid } = this.authService;
    return cupom.limiteUsoCliente && uid ? this.descontoService.buscarUsoDoCupomPorCliente(cupom.id, uid) : 0;
  }

  private abaixoDoMinimo(cupom: Cupom): boolean {
    return abaixoDoMinimo(this.semCupom(), cupom);
  }

  private semCupom() {
    const pedido = this.montagem.pedido();
    return { ...pedido, valor_total: totalDoPedido(pedido, 0).valor_total };
  }
}

function vale({ on, valorDesconto }: Cupom): boolean {
  return on && Boolean(valorDesconto);
}
