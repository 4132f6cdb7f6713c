import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AuthService } from '../../accounts/auth.service';
import { temEndereco } from '../../core/business-document/endereco';
import { enderecoDivulgado } from '../../core/business-document/endereco-divulgado';
import type { Endereco } from '../../core/business-document/endereco';
import { iguais } from '../../core/data/mesmo-conteudo';
import { avisarFalha } from '../../core/data/avisar-falha';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { EnderecoEditado } from '../../delivery/endereco-editado';
import type { EnderecoRetirar } from '../../delivery/endereco-retirar';
import { fazEntregas } from '../../delivery/faz-entregas';
import { LocalizacaoService } from '../../delivery/localizacao.service';
import { mesmoEndereco } from '../../delivery/mesmo-endereco';
import { RetirarService } from '../../delivery/retirar.service';
import { TaxaService } from '../../delivery/taxa.service';
import { StatusEntrega, TipoPedido, type Pedido } from '../../orders/record/pedido';
import type { ParametrosDe } from '../../telas';
import { EtapaPedido } from '../pendencias-do-pedido';
import { AgendaDoPedido } from './agenda-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { EtapasDoCheckout } from './etapas-do-checkout';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** What the business has to decide on. */
const A_CONFIRMAR = { valor_entrega: 0, st_entrega: StatusEntrega.novoBairro };

/** Where the order goes: to the customer and at what fee, or to the place where he fetches it. */
@Injectable()
export class EntregaDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly etapas = inject(EtapasDoCheckout);
  private readonly agenda = inject(AgendaDoPedido);
  private readonly cupom = inject(CupomDoPedido);
  private readonly fidelidade = inject(FidelidadeDoPedido);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly authService = inject(AuthService);
  private readonly taxaService = inject(TaxaService);
  private readonly localizacaoService = inject(LocalizacaoService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly navegacao = inject(NavegacaoService);

  /** The business's pickup places; undefined where it has only its own address. */
  readonly enderecosRetirar = toSignal(inject(RetirarService).oferecidos().pipe(avisarFalha()));

  readonly podeRetirar = computed(() => this.montagem.local()?.config?.retirar !== false);
  private readonly taxas = toSignal(this.taxaService.buscarTodos().pipe(avisarFalha()));
  /** Until the fees are there, most businesses deliver. */
  readonly podeEntregar = computed(() => {
    const local = this.montagem.local();
    return !local || !this.taxas() || fazEntregas(local, this.taxas()!.length);
  });
  /** The customer fetches the order from the business itself: there is nothing to choose. */
  readonly isRetirarUmLocal = computed(() => this.montagem.isRetirar() && !this.enderecosRetirar()?.length);
  /** Its address, unless it keeps that to itself. */
  readonly enderecoDaEmpresa = computed(() => {
    const local = this.montagem.local();
    return local && this.isRetirarUmLocal() ? enderecoDivulgado(local) : undefined;
  });
  readonly exibeQntPessoas = computed(() => {
    const { qntPessoasProduto, qntPessoasPedido } = this.montagem.local()?.config ?? {};
    return !qntPessoasProduto && Boolean(qntPessoasPedido);
  });

  private readonly taxaUnica = computed(() => (this.montagem.local()?.valorTaxaQualquer ?? null) !== null);
  readonly taxaPorKm = computed(() => Boolean(this.montagem.local()?.taxaPorKm?.isTaxaPorKm) && !this.taxaUnica());
  readonly isDistanciaMaior = computed(() => this.montagem.pedido().st_entrega === StatusEntrega.distanciaMaior);
  readonly calculando = signal(false);
  /** The fee that is being worked out, and for which address. */
  private calculo?: { endereco: Endereco; taxa: Promise<boolean | undefined> };
  /** The address is being typed in; the customer's list may have it before the order does. */
  private digitando = false;
  /** What the customer is told in place of a fee. */
  readonly msgTaxa = computed(() => {
    const pedido = this.montagem.pedido();
    if (pedido.valor_entrega > 0 || this.calculando()) return undefined;
    if (!temEndereco(pedido.endereco_entrega)) return 'Sem endereço!';
    if (pedido.st_entrega === StatusEntrega.gratis) return 'Entrega Grátis!';
    if (pedido.st_entrega === StatusEntrega.novoBairro) {
      return 'Não temos o valor da taxa para este bairro. Vamos confirmar sua entrega!';
    }
    return this.semDistancia() ? 'Não conseguimos verificar a distância para entrega.' : undefined;
  });
  /** Nobody knows yet what the way to the address costs. */
  private readonly semDistancia = computed(() => {
    const { endereco_entrega } = this.montagem.pedido();
    return this.taxaPorKm() && temEndereco(endereco_entrega) && !endereco_entrega.distancia;
  });
  /** The address has no place on the map, so the way to it cannot be measured. Only the customer can show where it is. */
  readonly semPosicao = computed(() => {
    const { latitude, longitude } = this.montagem.pedido().endereco_entrega ?? {};
    return this.semDistancia() && !(latitude && longitude);
  });

  /** The customer's addresses, and the one that the order has. */
  readonly enderecos = computed(() => {
    const enderecos = this.montagem.usuario()?.enderecos ?? [];
    const { endereco_entrega } = this.montagem.pedido();
    const proprio = temEndereco(endereco_entrega) && !enderecos.some((outro) => mesmoEndereco(outro, endereco_entrega));
    return proprio ? [...enderecos, endereco_entrega] : enderecos;
  });

  constructor() {
    effect(() => {
      this.montagem.usuario();
      untracked(() => !this.digitando && this.perdeuEndereco() && void this.definirEndereco());
    });
    effect(() => {
      const lugares = this.enderecosRetirar();
      if (lugares) untracked(() => this.seguirLocalRetirar(lugares));
    });
  }

  async entregar(): Promise<void> {
    // Whoever has come by the link of a table has its prices in the cart. From now on he is told those of deliveries.
    this.authService.modoDelivery();
    const mudou = this.escolherTipo(TipoPedido.entregar);
    this.etapas.abrirEtapa(this.montagem.anonimo ? EtapaPedido.anonimo : EtapaPedido.entrega);
    if (mudou) await this.definirEndereco();
  }

  retirar(): void {
    this.escolherTipo(TipoPedido.levar);
    const escolhe = !this.isRetirarUmLocal() || this.agenda.isPodeAgendar();
    if (this.montagem.anonimo) this.etapas.abrirEtapa(EtapaPedido.anonimo);
    else this.etapas.abrirEtapa(escolhe ? EtapaPedido.entrega : EtapaPedido.pagamento);
  }

  /** The customer's default address, unless the order has one; and what it costs to go there. */
  async definirEndereco(): Promise<void> {
    this.escolherPadrao();
    await this.buscarTaxaEntrega();
  }

  /** The customer's default address, unless the order has one. */
  escolherPadrao(): void {
    const enderecos = this.montagem.usuario()?.enderecos ?? [];
    const perdeu = this.perdeuEndereco();
    // Nobody but the customer knows which of several others he means now.
    if (perdeu && enderecos.length !== 1) {
      this.redefinirEntrega();
      this.msgService.exibirToast('O endereço do pedido foi alterado. Escolha onde entregar.');
    } else if (this.montagem.isEntregar() && (perdeu || !temEndereco(this.montagem.pedido().endereco_entrega))) {
      this.montagem.mudar({ endereco_entrega: enderecos.find(({ padrao }) => padrao) ?? enderecos[0] ?? null });
    }
  }

  async escolherEndereco(endereco: Endereco): Promise<void> {
    this.montagem.mudar({ endereco_entrega: endereco });
    if (await this.buscarTaxaEntrega()) this.avancar();
    this.gravacao.salvarRascunho();
  }

  /** Whoever has looked at his addresses and left the same one wants to know what is wrong with it. */
  manterEndereco(): void {
    if (this.semDistancia()) void this.buscarTaxaEntrega();
  }

  escolherLocalRetirar(enderecoRetirar: EnderecoRetirar): void {
    this.montagem.mudar({ enderecoRetirar });
    this.avancar();
  }

  /** The customer enters a new address. */
  async cadastrarEndereco(): Promise<void> {
    // The step opens the editor by itself, and somebody may tap as well.
    if (this.digitando) return;
    const { anonimo } = this.montagem;
    const usuario = this.montagem.usuario();
    const editado = await this.digitarEndereco({
      usuario,
      setarEnderecoParaEntrega: true,
      apenasRetornar: anonimo,
    });
    if (!editado?.endereco) return;
    const { endereco, novoBairro } = editado;
    if (anonimo) this.montagem.mudarAnonimo({ enderecos: [...(usuario?.enderecos ?? []), endereco] });
    this.montagem.mudar({ endereco_entrega: endereco });
    const atendido = await this.buscarTaxaEntrega();
    if (atendido && novoBairro) this.montagem.mudar({ st_entrega: StatusEntrega.novoBairro });
    if (atendido) this.avancar();
    this.gravacao.salvarRascunho();
  }

  /**
   * Finds out what the delivery costs. False when the order cannot go to its address, which then is the customer's turn
   * to mend. Whoever asks while it is being worked out waits for the same answer.
   */
  async buscarTaxaEntrega(): Promise<boolean> {
    const { endereco_entrega: endereco } = this.montagem.pedido();
    if (!temEndereco(endereco)) return true;
    if (!mesmoEndereco(this.calculo?.endereco, endereco)) this.calculo = { endereco, taxa: this.definirTaxa() };
    const calculo = this.calculo!;
    const atende = await calculo.taxa;
    if (this.calculo === calculo) this.calculo = undefined;
    // Another address was chosen meanwhile, which has a fee of its own.
    return atende ?? this.buscarTaxaEntrega();
  }

  redefinirEntrega(): void {
    this.montagem.mudar({ endereco_entrega: null, valor_entrega: 0, st_entrega: null });
  }

  /** Undefined when the fee is no longer that of the order's address. */
  private async definirTaxa(): Promise<boolean | undefined> {
    try {
      if (this.semPosicao() && !(await this.exigirPosicao())) return false;
      const endereco = this.montagem.pedido().endereco_entrega!;
      // The services write the fee into the order that they are given.
      const copia: Pedido = { ...this.montagem.pedido(), endereco_entrega: { ...endereco } };
      this.calculando.set(true);
      const calculou = await this.calcularTaxa(copia);
      if (!mesmoEndereco(this.montagem.pedido().endereco_entrega, endereco)) return undefined;
      if (!calculou && !this.aceitaSemTaxa()) return this.recusarSemDistancia();
      const { valor_entrega, st_entrega, endereco_entrega } = calculou ? copia : { ...copia, ...A_CONFIRMAR };
      const mudou = valor_entrega !== this.montagem.pedido().valor_entrega;
      this.montagem.mudar({ valor_entrega, st_entrega, endereco_entrega });
      if (this.recusarEndereco()) return false;
      // The total that the customer has seen stays: a coupon worked out anew, after points were spent, gives less.
      if (mudou) this.eventoAlterar();
      return true;
    } catch (erro) {
      this.acaoService.contarFalha(
        erro,
        'Ocorreu um erro',
        'Erro ao carregar seu endereço. Tente novamente ou solicite suporte.',
      );
      return false;
    } finally {
      this.calculando.set(false);
    }
  }

  /** The business takes orders without a known fee, and decides on it. */
  private aceitaSemTaxa(): boolean {
    return Boolean(this.montagem.local()?.config?.permitePedidoSemBairroOuKm);
  }

  /** The business may have renamed the place since, or given it up. */
  private seguirLocalRetirar(lugares: EnderecoRetirar[]): void {
    const { enderecoRetirar: escolhido } = this.montagem.pedido();
    const atual = lugares.find(({ id }) => id === escolhido?.id) ?? null;
    if (escolhido && !iguais(atual, escolhido)) this.montagem.mudar({ enderecoRetirar: atual });
  }

  private escolherTipo(tipo: TipoPedido): boolean {
    const mudou = this.montagem.pedido().tipo !== tipo;
    this.etapas.clicarEtapa(EtapaPedido.tipo);
    if (mudou) {
      this.montagem.mudar({ tipo });
      this.agenda.esquecerHorario();
      this.eventoAlterar();
      void this.agenda.avisarPausa();
    }
    return mudou;
  }

  /** Discounts depend on the type of the order and on its fee. */
  private eventoAlterar(): void {
    this.fidelidade.atualizarFidelidade();
    this.cupom.verificarCupom().catch((erro: unknown) => this.errorHandlerService.registrarErro(erro));
  }

  /** On to the payment, unless there is a time to be chosen first. */
  private avancar(): void {
    if (!this.agenda.isPodeAgendar()) this.etapas.abrirEtapa(EtapaPedido.pagamento);
  }

  /** False when nobody can say what the way costs. */
  private async calcularTaxa(pedido: Pedido): Promise<boolean> {
    if (this.taxaPorKm()) return this.buscarTaxaPorKm(pedido);
    if (this.taxaUnica()) this.taxaService.calcularTaxaQualquerFixo(pedido);
    else await this.taxaService.calcularTaxaPorBairro(pedido);
    return true;
  }

  private async buscarTaxaPorKm(pedido: Pedido): Promise<boolean> {
    const endereco = pedido.endereco_entrega!;
    const usuario = this.montagem.usuario();
    const medir = await this.localizacaoService.isNecessarioCalcularDistancia(endereco, usuario);
    if (!medir) return this.taxaService.calcularTaxaPorKm(pedido, endereco, null, endereco.distancia);
    const guardado = usuario?.enderecos?.find((outro) => mesmoEndereco(outro, endereco));
    return this.taxaService.calcularTaxaPorKm(pedido, guardado, this.montagem.anonimo ? null : usuario);
  }

  /** What the order has may be the fee of another address. */
  private recusarSemDistancia(): false {
    this.montagem.mudar({ valor_entrega: 0, st_entrega: null });
    this.msgService.exibirAlert(
      'Aviso sobre o endereço',
      'Não conseguimos verificar a distância para entrega. Tente novamente ou entre em contato conosco!',
    );
    return false;
  }

  /** The route can only be measured to an address that was found on the map. */
  private async exigirPosicao(): Promise<boolean> {
    const endereco = this.montagem.pedido().endereco_entrega!;
    const verificar = await this.msgService.perguntar(
      'Aviso',
      'Para fazer o pedido é necessário que verifique o endereço selecionado.\n\nDeseja fazer isso agora?',
      { fixa: true },
    );
    if (!verificar) {
      this.msgService.exibirToast('Para calcular a taxa, precisamos que verifique o endereço.');
      return false;
    }
    return this.atualizarEndereco(endereco);
  }

  private async atualizarEndereco(endereco: Endereco): Promise<boolean> {
    const { anonimo } = this.montagem;
    const usuario = this.montagem.usuario();
    const enderecos = usuario?.enderecos ?? [];
    const posicao = enderecos.findIndex((outro) => mesmoEndereco(outro, endereco));
    const editado = await this.digitarEndereco({
      usuario,
      isSalvarCliente: true,
      endereco: { ...endereco },
      index: posicao < 0 ? undefined : posicao,
      apenasRetornar: anonimo,
    });
    if (!editado?.endereco) return false;
    if (anonimo) {
      this.montagem.mudarAnonimo({
        enderecos: enderecos.map((outro, i) => (i === posicao ? editado.endereco : outro)),
      });
    }
    this.montagem.mudar({ endereco_entrega: editado.endereco });
    return Boolean(editado.endereco.latitude && editado.endereco.longitude);
  }

  private async digitarEndereco(parametros: ParametrosDe<'EditEnderecoPage'>): Promise<EnderecoEditado | undefined> {
    this.digitando = true;
    try {
      return await this.navegacao.abrirModal<'EditEnderecoPage', EnderecoEditado>('EditEnderecoPage', parametros);
    } finally {
      this.digitando = false;
    }
  }

  /**
   * The customer has corrected or deleted the address since he chose it. An order that was placed keeps its own, which the
   * business may have corrected as well.
   */
  private perdeuEndereco(): boolean {
    const { endereco_entrega } = this.montagem.pedido();
    const usuario = this.montagem.usuario();
    const rascunho = this.montagem.pedidoEmCadastro() && this.montagem.isEntregar();
    if (!usuario || !rascunho || !temEndereco(endereco_entrega)) return false;
    return !usuario.enderecos?.some((outro) => mesmoEndereco(outro, endereco_entrega));
  }

  /** The business does not deliver there, and wants no order that it would have to decide on. */
  private recusarEndereco(): boolean {
    const { st_entrega } = this.montagem.pedido();
    const fora = st_entrega === StatusEntrega.novoBairro || st_entrega === StatusEntrega.distanciaMaior;
    if (!fora || this.taxaUnica() || this.aceitaSemTaxa()) return false;
    this.msgService.exibirAlert(
      'Aviso sobre o endereço',
      'Infelizmente não fazemos entrega no seu endereço. Você pode tentar cadastrar outro' +
        (this.podeRetirar() ? ' ou retirar em nossa loja.' : '.'),
    );
    this.redefinirEntrega();
    this.etapas.abrirEtapa(EtapaPedido.entrega);
    return true;
  }
}
