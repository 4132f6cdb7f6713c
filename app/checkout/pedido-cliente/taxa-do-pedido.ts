import { computed, inject, Injectable, signal } from '@angular/core';
import { temEndereco, type Endereco } from '../../core/business-document/endereco';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { LocalizacaoService } from '../../delivery/localizacao.service';
import { mesmoEndereco } from '../../delivery/mesmo-endereco';
import { longeDemais } from '../../delivery/taxa-do-pedido';
import { TaxaService } from '../../delivery/taxa.service';
import { temTaxaUnica } from '../../delivery/taxa-unica';
import { StatusEntrega, type Pedido } from '../../orders/record/pedido';
import { EtapaPedido } from '../pendencias-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { EnderecoDigitado } from './endereco-digitado';
import { EtapasDoCheckout } from './etapas-do-checkout';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** What the business has to decide on. */
const A_CONFIRMAR = { valor_entrega: 0, st_entrega: StatusEntrega.novoBairro };

/** What it costs to bring the order to its address, if the business goes there. */
@Injectable()
export class TaxaDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly etapas = inject(EtapasDoCheckout);
  private readonly cupom = inject(CupomDoPedido);
  private readonly enderecoDigitado = inject(EnderecoDigitado);
  private readonly taxaService = inject(TaxaService);
  private readonly localizacaoService = inject(LocalizacaoService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);

  private readonly taxaUnica = computed(() => temTaxaUnica(this.montagem.local()));
  readonly taxaPorKm = computed(() => Boolean(this.montagem.local()?.taxaPorKm?.isTaxaPorKm) && !this.taxaUnica());
  readonly isDistanciaMaior = computed(() => this.montagem.pedido().st_entrega === StatusEntrega.distanciaMaior);
  private readonly calculando = signal(false);
  /** The fee that is being worked out, and for which address. */
  private calculo?: { endereco: Endereco; taxa: Promise<boolean | undefined> };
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
  readonly semDistancia = computed(() => {
    const { endereco_entrega } = this.montagem.pedido();
    return this.taxaPorKm() && temEndereco(endereco_entrega) && !endereco_entrega.distancia;
  });
  /** The address has no place on the map, so the way to it cannot be measured. Only the customer can show where it is. */
  readonly semPosicao = computed(() => {
    const { latitude, longitude } = this.montagem.pedido().endereco_entrega ?? {};
    return this.semDistancia() && !(latitude && longitude);
  });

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
      this.montagem.mudar({ valor_entrega, st_entrega, endereco_entrega });
      if (this.recusarEndereco()) return false;
      this.cupom.atualizarDescontos();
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

  /** False when nobody can say what the way costs. */
  private async calcularTaxa(pedido: Pedido): Promise<boolean> {
    if (this.taxaPorKm()) return this.buscarTaxaPorKm(pedido);
    if (this.taxaUnica()) this.taxaService.calcularTaxaQualquerFixo(pedido);
    else await this.taxaService.calcularTaxaPorBairro(pedido);
    return true;
  }

  private async buscarTaxaPorKm(pedido: Pedido): Promise<boolean> {
    const endereco = pedido.endereco_entrega!;
    // Of somebody without an account nothing is remembered but what he has typed.
    const usuario = this.montagem.anonimo ? null : this.montagem.usuario();
    const medir = await this.localizacaoService.isNecessarioCalcularDistancia(endereco, usuario);
    if (!medir) return this.taxaService.calcularTaxaPorKm(pedido, endereco, null, endereco.distancia);
    const guardado = usuario?.enderecos?.find((outro) => mesmoEndereco(outro, endereco));
    return this.taxaService.calcularTaxaPorKm(pedido, guardado, usuario);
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
    const corrigido = await this.enderecoDigitado.corrigir(endereco);
    return Boolean(corrigido?.latitude && corrigido.longitude);
  }

  /** The business does not deliver there, and wants no order that it would have to decide on. */
  private recusarEndereco(): boolean {
    const { st_entrega, endereco_entrega } = this.montagem.pedido();
    const longe = this.taxaPorKm() && longeDemais(endereco_entrega?.distancia, this.montagem.local()!.taxaPorKm);
    const fora = longe || st_entrega === StatusEntrega.novoBairro;
    if (!fora || this.taxaUnica() || this.aceitaSemTaxa()) return false;
    this.msgService.exibirAlert(
      'Aviso sobre o endereço',
      'Infelizmente não fazemos entrega no seu endereço. Você pode tentar cadastrar outro' +
        (this.montagem.podeRetirar() ? ' ou retirar em nossa loja.' : '.'),
    );
    this.redefinirEntrega();
    this.etapas.abrirEtapa(EtapaPedido.entrega);
    return true;
  }
}
