import { inject, Injectable, signal } from '@angular/core';
import type { Endereco } from '../../../core/business-document/endereco';
import { dinheiroDigitado, numero } from '../../../core/dinheiro';
import { LoadingService } from '../../../core/messages/loading.service';
import { MsgService } from '../../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { BairroEscolhido } from '../../../delivery/bairro-escolhido';
import type { EnderecoEditado } from '../../../delivery/endereco-editado';
import { EnderecosDoClienteService } from '../../../delivery/enderecos-do-cliente.service';
import { mesmoEndereco, mesmoLugar } from '../../../delivery/mesmo-endereco';
import { TaxaService } from '../../../delivery/taxa.service';
import { trocarTaxa } from '../../../delivery/trocar-taxa';
import { StatusEntrega, type Pedido } from '../../record/pedido';
import { ContaDaEdicao } from './conta-da-edicao';
import { mensagemDaTaxa, TAXA_A_CONFIRMAR } from './mensagem-da-taxa';
import { PedidoEmEdicao } from './pedido-em-edicao';

/** What the delivery of the order costs: found by the business's rules, or said by the staff. */
@Injectable()
export class TaxaDaEntrega {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly conta = inject(ContaDaEdicao);
  private readonly taxaService = inject(TaxaService);
  private readonly enderecosDoCliente = inject(EnderecosDoClienteService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly navegacao = inject(NavegacaoService);

  /** The staff has made the delivery free. */
  readonly taxaGratis = signal(false);
  /** It can be made free; not where it already is by the rules. */
  readonly exibeGratis = signal(true);
  readonly msgTaxa = signal<string | null>(null);

  /** The fee that is being found. */
  calculo?: Promise<void>;
  /** Somebody is asked whether the order can go to its address. */
  perguntando = false;
  private ultima = 0;

  /** Finds the fee of the address that the order has now. */
  buscarTaxaEntrega(): Promise<void> {
    const calculo = this.calcularTaxa().finally(() => {
      if (this.calculo === calculo) this.calculo = undefined;
    });
    return (this.calculo = calculo);
  }

  private async calcularTaxa(): Promise<void> {
    const { pedido, isEntregar, form } = this.edicao;
    if (!isEntregar() || !pedido()?.endereco_entrega || form.controls.endereco.invalid) return;
    const vez = ++this.ultima;
    this.msgTaxa.set(null);
    try {
      if (this.edicao.taxaUnica()) await this.calcularTaxaUnica(vez);
      else if (this.edicao.taxaPorKm()) await this.calcularTaxaPorKm(vez);
      else await this.calcularTaxaPorBairro(vez);
    } catch (erro) {
      this.msgService.exibirToast('Ocorreu um erro. Tente novamente ou solicite suporte!');
      relatarAoBugsnag(erro);
    }
    this.definirMsgTaxa();
  }

  /** "Entrega é grátis?" */
  async alterarStEntrega(gratis = this.taxaGratis()): Promise<void> {
    this.taxaGratis.set(gratis);
    const { st_entrega, cliente, valor_entrega } = this.edicao.pedido()!;
    // An answer that is still on its way must not undo what was just decided.
    this.ultima++;
    if (gratis) return this.definirTaxa(0, StatusEntrega.gratis);
    if (this.edicao.enderecoInvalido()) return this.definirTaxa(0, null);
    this.definirTaxa(cliente ? valor_entrega : 0, st_entrega === StatusEntrega.gratis ? null : st_entrega);
    if (cliente) await this.loadingService.durante(() => this.buscarTaxaEntrega());
  }

  /** The staff knows better than the rules. */
  alterarValorEntrega(digitado: string | null): void {
    this.ultima++;
    const pedido = this.edicao.pedido()!;
    this.conta.mudar(() => trocarTaxa(pedido, this.edicao.isEntregar() ? numero(digitado) : 0, pedido.st_entrega));
  }

  /** Nothing is delivered any more, or not there. */
  redefinirEntrega(): void {
    this.ultima++;
    this.edicao.mudarEndereco(null);
    this.definirTaxa(0, null);
  }

  restartStEntrega(): void {
    if (!this.taxaGratis()) return;
    if (this.isGratis()) this.edicao.mudar({ st_entrega: null });
    this.taxaGratis.set(false);
  }

  isGratis(): boolean {
    return this.edicao.pedido()?.st_entrega === StatusEntrega.gratis;
  }

  /** Somebody has made it free on this screen. A stored order may have been so because of its address, or its total. */
  feitaGratis(): boolean {
    return this.taxaGratis() && this.edicao.leitura()?.st_entrega !== StatusEntrega.gratis;
  }

  /** Takes the fee over from a stored order. */
  ler({ st_entrega }: Pedido): void {
    this.taxaGratis.set(st_entrega === StatusEntrega.gratis);
  }

  private async calcularTaxaUnica(vez: number): Promise<void> {
    await this.calcular(vez, (copia) => {
      this.taxaService.calcularTaxaQualquerFixo(copia);
      if (copia.valor_entrega && copia.st_entrega === StatusEntrega.gratis) copia.st_entrega = null;
    });
  }

  private async calcularTaxaPorKm(vez: number): Promise<void> {
    const endereco = this.edicao.pedido()!.endereco_entrega!;
    if (!endereco.latitude || !endereco.longitude) {
      void this.verificarEndereco(endereco);
      return;
    }
    let medida = false;
    const calculou = await this.calcular(vez, async (copia) => {
      const destino = copia.endereco_entrega!;
      medida = await this.taxaService.calcularTaxaPorKm(copia, destino, null, destino.distancia);
      // The fee of the address before says nothing about this one.
      if (!medida) Object.assign(copia, trocarTaxa(copia, 0, null));
    });
    if (!calculou) return;
    if (!medida) this.msgTaxa.set(TAXA_A_CONFIRMAR);
    const { st_entrega, endereco_entrega } = this.edicao.pedido()!;
    if (st_entrega === StatusEntrega.distanciaMaior && !this.aceitaTodos) {
      const km = Math.round(endereco_entrega?.distancia ?? 0);
      void this.perguntarSobreEndereco(
        `Este endereço não atende sua condição de entrega. Distância do cliente: ${km} km. Deseja continuar?`,
        () => this.edicao.mudar({ st_entrega: null }),
      );
    }
  }

  private async calcularTaxaPorBairro(vez: number): Promise<void> {
    const jaGratis = this.taxaGratis();
    const calculou = await this.calcular(vez, async (copia) => {
      if (copia.endereco_entrega?.bairro) await this.taxaService.calcularTaxaPorBairro(copia);
      else Object.assign(copia, trocarTaxa(copia, 0, StatusEntrega.novoBairro));
      // What the staff has made free needs no fee.
      if (jaGratis && copia.st_entrega === StatusEntrega.novoBairro) copia.st_entrega = StatusEntrega.gratis;
    });
    if (!calculou || this.edicao.pedido()!.st_entrega !== StatusEntrega.novoBairro || this.aceitaTodos) return;
    void this.perguntarSobreEndereco('Este bairro não atende sua condição de entrega. Deseja continuar?', () =>
      this.cadastrarBairroTaxa(),
    );
  }

  /**
   * Lets the rules work on a copy: while they wait for an answer, people go on with the order. False when there was no
   * result, or the order goes to another place by now, for which the fee is then found.
   */
  private async calcular(vez: number, regra: (copia: Pedido) => unknown): Promise<boolean> {
    const copia = { ...this.edicao.pedido()! };
    copia.endereco_entrega = { ...copia.endereco_entrega! };
    const { distancia } = copia.endereco_entrega;
    const resposta = await regra(copia);
    const agora = this.edicao.pedido();
    if (vez !== this.ultima || !agora?.endereco_entrega || resposta === false) return false;
    if (!mesmoLugar(agora.endereco_entrega, copia.endereco_entrega)) {
      await this.calcularTaxa();
      return false;
    }
    if (copia.endereco_entrega.distancia !== distancia) {
      this.edicao.mudarEndereco({ ...agora.endereco_entrega, distancia: copia.endereco_entrega.distancia });
    }
    this.definirTaxa(copia.valor_entrega, copia.st_entrega);
    const gratis = copia.st_entrega === StatusEntrega.gratis;
    if (!gratis) this.taxaGratis.set(false);
    this.exibeGratis.set(!gratis || this.taxaGratis());
    return true;
  }

  private async perguntar(titulo: string, pergunta: string): Promise<boolean> {
    this.perguntando = true;
    try {
      return await this.msgService.perguntar(titulo, pergunta, { fixa: true });
    } finally {
      this.perguntando = false;
    }
  }

  private async perguntarSobreEndereco(pergunta: string, aceitar: () => unknown): Promise<void> {
    if (await this.perguntar('Aviso sobre o endereço', pergunta)) await aceitar();
    else this.redefinirEntrega();
  }

  /** The fee of a neighbourhood that has none yet is set once, and known from then on. */
  private async cadastrarBairroTaxa(): Promise<void> {
    const procurado = this.edicao.pedido()?.endereco_entrega ?? undefined;
    const resposta = await this.navegacao.abrirModal<'BairrosPage', BairroEscolhido>('BairrosPage', {
      bairro: procurado?.bairro,
      endereco: procurado,
    });
    const endereco = this.edicao.pedido()?.endereco_entrega;
    if (!resposta?.bairro || !endereco) return;
    const { bairro, gratis, valor } = resposta;
    this.edicao.mudarEndereco({ ...endereco, bairro });
    if (gratis) this.definirTaxa(0, StatusEntrega.gratis);
    else this.definirTaxa(numero(valor), StatusEntrega.novoOk);
    this.definirMsgTaxa();
  }

  /** Without its place on the map, an address has no distance. */
  private async verificarEndereco(endereco: Endereco): Promise<void> {
    const pergunta =
      'Para fazer o pedido é necessário que verifique o endereço selecionado.\n\nDeseja fazer isso agora?';
    if (!(await this.perguntar('Aviso', pergunta))) {
      this.msgService.exibirToast('Para calcular a taxa, precisamos que verifique o endereço.');
      this.edicao.semCliente();
      await this.alterarStEntrega();
      return;
    }
    const cliente = this.edicao.cliente();
    const posicao = cliente?.enderecos?.findIndex((guardado) => mesmoEndereco(guardado, endereco)) ?? -1;
    const index = posicao < 0 ? undefined : posicao;
    const resposta = await this.navegacao.abrirModal<'EditEnderecoPage', EnderecoEditado>('EditEnderecoPage', {
      isLocalEditando: true,
      isSalvarCliente: true,
      usuario: cliente,
      endereco: { ...endereco },
      index,
    });
    if (!resposta?.endereco) return;
    this.edicao.mudarEndereco(resposta.endereco);
    await this.buscarTaxaEntrega();
    if (cliente && index !== undefined) {
      await this.enderecosDoCliente.guardar(cliente, resposta.endereco, endereco, index);
    }
  }

  private definirTaxa(taxa: number, estado: Pedido['st_entrega']): void {
    this.conta.mudar((pedido) => trocarTaxa(pedido, taxa, estado));
    this.edicao.preencher({ valorEntrega: dinheiroDigitado(taxa) });
  }

  private definirMsgTaxa(): void {
    this.msgTaxa.update((atual) => mensagemDaTaxa(this.edicao.pedido()!, atual));
  }

  /** The business takes orders from anywhere. */
  private get aceitaTodos(): boolean {
    return Boolean(this.edicao.config()?.permitePedidoSemBairroOuKm);
  }
}
