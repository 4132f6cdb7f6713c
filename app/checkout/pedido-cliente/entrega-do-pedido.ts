import { computed, effect, inject, Injectable, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AuthService } from '../../accounts/auth.service';
import { temEndereco, type Endereco } from '../../core/business-document/endereco';
import { enderecoDivulgado } from '../../core/business-document/endereco-divulgado';
import { iguais } from '../../core/data/mesmo-conteudo';
import { avisarFalha } from '../../core/data/avisar-falha';
import { MsgService } from '../../core/messages/msg.service';
import type { EnderecoRetirar } from '../../delivery/endereco-retirar';
import { fazEntregas } from '../../delivery/faz-entregas';
import { mesmoEndereco } from '../../delivery/mesmo-endereco';
import { RetirarService } from '../../delivery/retirar.service';
import { TaxaService } from '../../delivery/taxa.service';
import { StatusEntrega, TipoPedido } from '../../orders/record/pedido';
import { EtapaPedido } from '../pendencias-do-pedido';
import { AgendaDoPedido } from './agenda-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { EnderecoDigitado } from './endereco-digitado';
import { EtapasDoCheckout } from './etapas-do-checkout';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { TaxaDoPedido } from './taxa-do-pedido';

/** Where the order goes: to the customer, or to the place where he fetches it. */
@Injectable()
export class EntregaDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly etapas = inject(EtapasDoCheckout);
  private readonly agenda = inject(AgendaDoPedido);
  private readonly cupom = inject(CupomDoPedido);
  private readonly taxa = inject(TaxaDoPedido);
  private readonly enderecoDigitado = inject(EnderecoDigitado);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly authService = inject(AuthService);
  private readonly msgService = inject(MsgService);

  /** The business's pickup places; none where it has only its own address. */
  readonly enderecosRetirar = toSignal(inject(RetirarService).oferecidos().pipe(avisarFalha()));

  private readonly taxas = toSignal(inject(TaxaService).buscarTodos().pipe(avisarFalha()));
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
      untracked(() => !this.enderecoDigitado.digitando && this.perdeuEndereco() && void this.definirEndereco());
    });
    // Also for an order that comes after the places, such as the draft with which the customer goes on.
    effect(() => {
      const lugares = this.enderecosRetirar();
      if (lugares) this.seguirLocalRetirar(lugares);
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
    await this.taxa.buscarTaxaEntrega();
  }

  /** The customer's default address, unless the order has one. */
  escolherPadrao(): void {
    const enderecos = this.montagem.usuario()?.enderecos ?? [];
    const perdeu = this.perdeuEndereco();
    // Nobody but the customer knows which of several others he means now.
    if (perdeu && enderecos.length !== 1) {
      this.taxa.redefinirEntrega();
      this.msgService.exibirToast('O endereço do pedido foi alterado. Escolha onde entregar.');
    } else if (this.montagem.isEntregar() && (perdeu || !temEndereco(this.montagem.pedido().endereco_entrega))) {
      this.montagem.mudar({ endereco_entrega: enderecos.find(({ padrao }) => padrao) ?? enderecos[0] ?? null });
    }
  }

  async escolherEndereco(endereco: Endereco): Promise<void> {
    this.montagem.mudar({ endereco_entrega: endereco });
    if (await this.taxa.buscarTaxaEntrega()) this.avancar();
    this.gravacao.salvarRascunho();
  }

  /** Whoever has looked at his addresses and left the same one wants to know what is wrong with it. */
  manterEndereco(): void {
    if (this.taxa.semDistancia()) void this.taxa.buscarTaxaEntrega();
  }

  escolherLocalRetirar(enderecoRetirar: EnderecoRetirar): void {
    this.montagem.mudar({ enderecoRetirar });
    this.avancar();
  }

  /** The customer enters a new address. */
  async cadastrarEndereco(): Promise<void> {
    // The step opens the editor by itself, and somebody may tap as well.
    if (this.enderecoDigitado.digitando) return;
    const editado = await this.enderecoDigitado.cadastrar();
    if (!editado) return;
    const atendido = await this.taxa.buscarTaxaEntrega();
    if (atendido && editado.novoBairro) this.montagem.mudar({ st_entrega: StatusEntrega.novoBairro });
    if (atendido) this.avancar();
    this.gravacao.salvarRascunho();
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
      this.cupom.atualizarDescontos();
      void this.agenda.avisarPausa();
    }
    return mudou;
  }

  /** On to the payment, unless there is a time to be chosen first. */
  private avancar(): void {
    if (!this.agenda.isPodeAgendar()) this.etapas.abrirEtapa(EtapaPedido.pagamento);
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
}
