/*
 * Decides whether the order being built can be placed, and takes the customer to the step that
 * prevents it. One computed value, pendencias, lists the faults by field, and the field messages,
 * the step markers and the final check all read from it. Two signals record what the customer has
 * been through, so that untouched fields do not show errors too early. preparar asks about things
 * outside the form, such as connection, prices, fee and opening hours, while terminar checks the
 * order itself and then the stock. Both return true when nothing stands in the way.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { nomeCompleto } from '../../accounts/nome-completo';
import { NetworkService } from '../../core/device/network.service';
import { dinheiro } from '../../core/dinheiro';
import { cpfCnpjValido } from '../../core/forms/cpf-cnpj';
import { MsgService } from '../../core/messages/msg.service';
import { CaixaService } from '../../hours/caixa.service';
import { estaPausado, StatusHorario } from '../../hours/horario';
import { trocoInvalido, trocoSuperior } from '../../orders/record/troco';
import { ConferirCarrinhoService } from '../conferir-carrinho.service';
import { EtapaPedido, faltasDaEtapa, pendenciasDoPedido, type CampoPedido, type Falta } from '../pendencias-do-pedido';
import { abaixoDoMinimoDeVenda } from '../total-do-pedido';
import { AgendaDoPedido } from './agenda-do-pedido';
import { EntregaDoPedido } from './entrega-do-pedido';
import { EtapasDoCheckout } from './etapas-do-checkout';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { PagamentoDoPedido } from './pagamento-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { PrecosDoPedido } from './precos-do-pedido';
import { TaxaDoPedido } from './taxa-do-pedido';

const PREENCHA = 'Para fazer o pedido, preencha todos os campos e tente novamente.';

/**
 * Messages by field and kind of fault. A combination without an entry is shown as 'Obrigatório' by
 * erro, so a new field works without one but gets that general word.
 */
const TEXTOS: Partial<Record<CampoPedido, Partial<Record<Falta, string>>>> = {
  nome: {
    required: 'Campo obrigatório',
    minlength: 'Digite o nome completo',
    invalid: 'Digite o nome e sobrenome',
  },
  celular: { required: 'Campo obrigatório', minlength: 'Digite um celular válido' },
  cpfCnpj: { invalid: 'Informe-nos um documento válido' },
  document: { required: 'Campo obrigatório', invalid: 'Digite um documento válido' },
  qntPessoas: { min: 'Não permitido', max: 'Não permitido' },
  troco: { min: 'Informe o total do pedido ou mais' },
};

/** Knows what is still missing in the order, and leads the customer there. */
@Injectable()
export class ConferenciaDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly etapas = inject(EtapasDoCheckout);
  private readonly agenda = inject(AgendaDoPedido);
  private readonly entrega = inject(EntregaDoPedido);
  private readonly precos = inject(PrecosDoPedido);
  private readonly taxa = inject(TaxaDoPedido);
  private readonly fidelidade = inject(FidelidadeDoPedido);
  private readonly pagamento = inject(PagamentoDoPedido);
  private readonly caixaService = inject(CaixaService);
  private readonly conferirCarrinho = inject(ConferirCarrinhoService);
  private readonly networkService = inject(NetworkService);
  private readonly msgService = inject(MsgService);

  /**
   * Recomputed when a signal it reads changes, so no method has to refresh it. The security code
   * and the document are passed on only while their fields are shown; a value left in a hidden
   * field cannot block the order.
   */
  private readonly pendencias = computed(() => {
    const { nome, celular } = this.montagem.usuario() ?? {};
    return pendenciasDoPedido(this.montagem.pedido(), {
      local: this.montagem.local(),
      anonimo: this.montagem.anonimo ? { nome, celular, nomeCompleto: nomeCompleto(nome) } : undefined,
      escolheLocalRetirar: Boolean(this.entrega.enderecosRetirar()?.length),
      escolheDia: this.agenda.exibeAgendarParaQualDia(),
      dia: this.agenda.dia(),
      pedeQntPessoas: this.entrega.exibeQntPessoas(),
      cvv: this.pagamento.exibeCVV() ? this.pagamento.cvv() : undefined,
      document: this.pagamento.exibeDoc() ? this.pagamento.document() : undefined,
      agora: this.agenda.agora(),
    });
  });
  /**
   * Fields whose errors may be shown. They are only ever added here, so a field once touched stays
   * so for the life of this service.
   */
  private readonly tocados = signal<ReadonlySet<CampoPedido>>(new Set());
  /**
   * Once true, erro reports on all fields, touched or not. Nothing in this class sets it back.
   */
  private readonly conferido = signal(false);

  /** What is wrong with a field that the customer has seen. */
  erro(campo: CampoPedido): string | undefined {
    // Gives undefined both for a correct field and for a faulty one the customer has not reached.
    // A seen nome with the fault minlength gives 'Digite o nome completo'.
    const falta = this.conferido() || this.tocados().has(campo) ? this.pendencias()[campo] : undefined;
    return falta && (TEXTOS[campo]?.[falta] ?? 'Obrigatório');
  }

  tocar(campo: CampoPedido): void {
    // Builds a new set because a signal compares by reference; adding to the old one would leave
    // the messages on screen unchanged.
    this.tocados.update((antes) => new Set([...antes, campo]));
  }

  isEtapaErro(etapa: EtapaPedido, soClicada = true): boolean {
    // By default a step that was not clicked yet counts as free of errors even if fields are
    // missing. Pass false to learn its real state.
    return (!soClicada || this.etapas.isClicouEtapa(etapa)) && faltasDaEtapa(this.pendencias(), etapa).length > 0;
  }

  /** Whether the customer can go on from a step. If not, he sees there what is missing. */
  podeSeguir(etapa: EtapaPedido): boolean {
    const faltas = faltasDaEtapa(this.pendencias(), etapa);
    // Writes a signal, so podeSeguir belongs in an event handler and not in a template or a
    // computed value.
    for (const campo of faltas) this.tocar(campo);
    return !faltas.length;
  }

  /** Whether the business takes this order at this moment. */
  async preparar(): Promise<boolean> {
    // Checked first, because prices and fee cannot be fetched offline. The answer of exigirConexao
    // becomes the result.
    if (this.networkService.off.value) return this.networkService.exigirConexao();
    await this.precos.atualizar();
    // Applies to deliveries only. If no fee can be found, the delivery step is opened and the
    // order stops here, before the opening hours are looked at.
    if (this.montagem.isEntregar() && !(await this.taxa.buscarTaxaEntrega())) {
      const { latitude, longitude } = this.montagem.pedido().endereco_entrega ?? {};
      // Without its place on the map, nobody can say what the way to it costs.
      if (this.taxa.taxaPorKm() && !(latitude && longitude)) this.taxa.redefinirEntrega();
      this.etapas.abrirEtapa(EtapaPedido.entrega);
      return false;
    }
    const { horario } = this.caixaService;
    const { agendado, agendamento } = this.montagem.pedido();
    if (horario?.status === StatusHorario.aberto) return true;
    if (estaPausado(horario)) {
      const { entregas, retiradas } = horario!.pausa ?? {};
      // For a delivery this comes down to entregas, for a pick-up to retiradas. With only entregas
      // paused, a pick-up is not held up and passes on the next line. An order that is neither is
      // held up only when both are paused.
      const parado = (this.montagem.isRetirar() || entregas) && (this.montagem.isEntregar() || retiradas);
      // During a pause a scheduled order with a chosen slot is taken. One without a slot id
      // depends on the question on the next line.
      if (!parado || (agendado && agendamento?.id)) return true;
      if (agendado && (await this.caixaService.permiteAgendarCaixaFechado())) return true;
      this.avisarPausa();
      return false;
    }
    // When the business is neither open nor paused, a slot id alone is not enough: the order must
    // be scheduled and the service must allow scheduling while closed.
    if (agendado && (await this.caixaService.permiteAgendarCaixaFechado())) return true;
    this.msgService.exibirAlert(
      'Estamos fechados',
      'Infelizmente o seu pedido não pode ser concluído. Tente novamente depois.',
    );
    return false;
  }

  /** Whether nothing is missing. Otherwise the step that needs the customer is open, and he knows why. */
  async terminar(): Promise<boolean> {
    const pedido = this.montagem.pedido();
    const { config, trocoMaximo } = this.montagem.local() ?? {};
    if (!pedido.produtos.length) {
      return this.recusar(
        'Não foi possível finalizar',
        'Para fazer o pedido, é necessário ter escolhido os produtos. Tente novamente!',
      );
    }
    // The minimum binds deliveries only, and not those that contain a product redeemed with
    // points.
    const semMinimo = !this.montagem.isEntregar() || this.fidelidade.temProdutoResgatado();
    if (!semMinimo && abaixoDoMinimoDeVenda(pedido, config?.valorMinimoVenda)) {
      const minimo = dinheiro(config?.valorMinimoVenda);
      return this.recusar('Total insuficiente', `Para fazer o pedido, é necessário comprar no mínimo ${minimo} !`);
    }
    // Must come before the steps are checked, so that the step opened for the customer already
    // shows its messages. An empty cart or a total below the minimum returns earlier and leaves
    // the form unmarked.
    this.conferido.set(true);
    if (!this.conferirEtapas()) return false;
    if (pedido.cliente?.cpfCnpj && !cpfCnpjValido(pedido.cliente.cpfCnpj)) {
      this.msgService.exibirToast('Para fazer o pedido, informe um CPF/CNPJ válido.');
      return false;
    }
    // Runs after the steps have passed, so it deals with change that is filled in properly but
    // exceeds what the business allows.
    if (trocoSuperior(pedido, trocoMaximo)) {
      this.etapas.abrirEtapa(EtapaPedido.pagamento);
      return this.recusar('Troco não permitido', `Para fazer o pedido, informe no máximo ${trocoMaximo} de troco.`);
    }
    // Asked last, once all the checks made on the spot have passed; its answer is the final
    // result.
    return this.conferirCarrinho.temEstoque(pedido.produtos, pedido.id);
  }

  /**
   * Goes through the steps in order and stops at the first with a fault, so the customer is sent
   * to one place at a time and later steps are not marked as clicked yet.
   */
  private conferirEtapas(): boolean {
    if (!this.conferirEtapa(EtapaPedido.tipo)) {
      return this.orientar(EtapaPedido.tipo, () =>
        this.msgService.exibirToast('Escolha a opção para entregar ou retirar.'),
      );
    }
    if (!this.conferirEtapa(EtapaPedido.anonimo)) {
      this.etapas.abrirEtapa(EtapaPedido.anonimo);
      return this.recusar('Falta pouco', 'Para fazer o pedido, preencha os dados para identificação no pedido.');
    }
    if (!this.conferirEtapa(EtapaPedido.entrega)) {
      return this.orientar(EtapaPedido.entrega, () => this.msgService.exibirAlert('Falta pouco', PREENCHA));
    }
    // The first three steps are complete, so the others are marked together and can show their
    // errors as well.
    this.etapas.clicarTodasEtapas();
    return this.conferirPagamento();
  }

  private conferirPagamento(): boolean {
    const pendencias = this.pendencias();
    // Relies on pendencias having a key only for faulty fields. It covers the whole order and not
    // just the payment, so an empty list means that nothing at all is missing.
    const faltas = Object.keys(pendencias);
    if (!faltas.length) return true;
    const soDocumento = faltas.every((campo) => campo === 'cpfCnpj');
    // Somebody without an account types the document where he says who he is.
    this.etapas.abrirEtapa(this.montagem.anonimo && soDocumento ? EtapaPedido.anonimo : EtapaPedido.pagamento);
    // Wrong change has its own message, which takes precedence over a missing card or other gaps.
    if (trocoInvalido(this.montagem.pedido())) {
      return this.recusar('Troco errado', 'Para fazer o pedido, informe o seu dinheiro e tente novamente.');
    }
    // Someone with no saved card is told to add one; someone who has cards but picked none gets
    // the general text.
    const semCartao = pendencias.cartaoPagamento && !this.pagamento.cartoes().length;
    const adicione = 'Para fazer o pedido, adicione o cartão que vai ser usado para pagar o pedido e tente novamente.';
    return this.recusar('Falta pouco', semCartao ? adicione : PREENCHA);
  }

  private conferirEtapa(etapa: EtapaPedido): boolean {
    // The click has to come first: isEtapaErro answers false for a step that was not clicked, and
    // every step would pass.
    this.etapas.clicarEtapa(etapa);
    return !this.isEtapaErro(etapa);
  }

  /** Opening the step says enough. Where it is open already, the customer needs a word. */
  private orientar(etapa: EtapaPedido, avisar: () => void): false {
    // Compared before opening, since afterwards the step would always be the current one. The
    // constant false lets callers return this call directly as their refusal.
    if (this.etapas.etapa() === etapa) avisar();
    else this.etapas.abrirEtapa(etapa);
    return false;
  }

  private recusar(titulo: string, texto: string): false {
    this.msgService.exibirAlert(titulo, texto);
    return false;
  }

  private avisarPausa(): void {
    const paraQue = this.montagem.isRetirar() ? 'retirar' : 'entregar';
    // Either way of scheduling is enough for the message to suggest it.
    const agende = this.agenda.permiteAgendamento() || this.agenda.permiteAgendarOutroCaixa();
    this.msgService.exibirAlert(
      'Voltamos em breve',
      `Nesse momento não estamos recebendo pedidos para ${paraQue}. Tente novamente mais tarde` +
        (agende ? ' ou agende o seu pedido.' : '.'),
    );
  }
}
