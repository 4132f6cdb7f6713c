import { inject, Injectable } from '@angular/core';
import { novoEndereco, type Endereco } from '../../../core/business-document/endereco';
import { AcaoService } from '../../../core/messages/acao.service';
import { LoadingService } from '../../../core/messages/loading.service';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { AcharEndereco } from '../../../delivery/achar-endereco.service';
import type { BairroEscolhido } from '../../../delivery/bairro-escolhido';
import { lerEndereco } from '../../../delivery/busca-endereco/texto-da-busca';
import type { EnderecoEditado } from '../../../delivery/endereco-editado';
import { EnderecosDoClienteService } from '../../../delivery/enderecos-do-cliente.service';
import { LocalizacaoService } from '../../../delivery/localizacao.service';
import type { Lugar } from '../../../delivery/maps/provedor-mapas';
import { mesmoEndereco, mesmoLugar } from '../../../delivery/mesmo-endereco';
import { chaveDoCliente } from '../../record/chave-do-cliente';
import { PedidoEmEdicao } from './pedido-em-edicao';
import { TaxaDaEntrega } from './taxa-da-entrega';

/**
 * Where the order goes: one of the customer's addresses, or one that is found and typed in. Of several searches the one
 * that was started last decides.
 */
@Injectable()
export class EnderecoDaEntrega {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly taxa = inject(TaxaDaEntrega);
  private readonly localizacaoService = inject(LocalizacaoService);
  private readonly acharEndereco = inject(AcharEndereco);
  private readonly enderecosDoCliente = inject(EnderecosDoClienteService);
  private readonly loadingService = inject(LoadingService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  /** The customer's address that the order uses, as it was before anybody typed over it. */
  private doCliente?: Endereco;
  /** The address that was last looked up. */
  private ultimoEndereco?: Endereco;
  private ultima = 0;
  private procura?: Promise<void>;

  /** Takes the chosen customer's default address. */
  async definirEndereco(): Promise<void> {
    const enderecos = this.edicao.cliente()?.enderecos;
    if (!enderecos) return;
    this.usarDoCliente(enderecos.find(({ padrao }) => padrao) ?? enderecos[0]);
    await this.taxa.buscarTaxaEntrega();
  }

  /** Another of the customer's addresses. What somebody has just made free stays free. */
  async alterarEndereco(endereco: Endereco): Promise<void> {
    this.usarDoCliente(endereco);
    this.taxa.exibeGratis.set(true);
    if (this.taxa.feitaGratis()) return;
    this.taxa.taxaGratis.set(false);
    await this.taxa.buscarTaxaEntrega();
  }

  /** Enters a new address, which the customer keeps. */
  async cadastrarEndereco(): Promise<void> {
    const resposta = await this.navegacao.abrirModal<'EditEnderecoPage', EnderecoEditado>('EditEnderecoPage', {
      isLocalEditando: true,
      isEditandoPedido: true,
    });
    if (!resposta?.endereco) return;
    const cliente = this.edicao.cliente();
    // Which one is the usual address, the customer has decided himself.
    const endereco = { ...resposta.endereco, padrao: !cliente?.enderecos?.length };
    if (cliente && chaveDoCliente(cliente)) {
      // Whether or not he keeps it, the order goes there.
      const guardar = () => this.enderecosDoCliente.guardar(cliente, endereco);
      await this.acaoService.executar(guardar, 'Erro ao salvar o endereço');
    } else if (cliente) cliente.enderecos = [...(cliente.enderecos ?? []), endereco];
    if (cliente) this.edicao.cliente.set({ ...cliente });
    this.usarDoCliente(endereco);
    await this.taxa.buscarTaxaEntrega();
  }

  async pesquisarBairro(): Promise<void> {
    const escolhido = await this.navegacao.abrirModal<'BairrosPage', BairroEscolhido>('BairrosPage');
    if (!escolhido?.bairro) return;
    const { bairro, cidade = this.atual.cidade, uf = this.atual.uf } = escolhido;
    this.edicao.mudarEndereco({ ...this.atual, bairro, cidade, uf });
    await this.taxa.buscarTaxaEntrega();
  }

  /** Where delivery costs the same everywhere, an address has its fee once its neighbourhood is there. */
  async digitouBairro(): Promise<void> {
    if (this.edicao.taxaUnica()) await this.taxa.buscarTaxaEntrega();
  }

  async porLugar(lugar: Lugar): Promise<void> {
    await this.procurar(() => this.usarAchado(this.acharEndereco.porLugar(lugar)));
  }

  /** Nothing happens for a code that nobody knows. */
  async consultarPorCep(cep: string): Promise<void> {
    await this.procurar(() => this.usarAchado(this.acharEndereco.porCep(cep)));
  }

  /** The map does not know the place: what was typed goes into the fields. */
  async preencherComTexto(texto: string): Promise<void> {
    this.ultima++;
    this.edicao.mudarEndereco({ ...this.atual, ...lerEndereco(texto) });
    // A way can be measured only once the map knows the place.
    if (this.atual.bairro && !this.edicao.taxaPorKm()) await this.taxa.buscarTaxaEntrega();
  }

  /** With prices by distance, another door may lie farther away. Without its number nobody knows which one it is. */
  async localizar(): Promise<void> {
    const procurado = this.atual;
    if (!this.edicao.taxaPorKm() || !procurado.numero || mesmoLugar(this.ultimoEndereco, procurado)) return;
    this.ultimoEndereco = procurado;
    await this.procurar(() => this.medirDeNovo(procurado));
  }

  /** Waits for an address that is being looked up, and for its fee. False when somebody has to decide about it first. */
  async terminar(): Promise<boolean> {
    const emCurso = this.procura ?? this.taxa.calculo;
    if (emCurso) await this.loadingService.durante(() => emCurso);
    return !this.taxa.perguntando;
  }

  /** The customer's list gets what was typed over one of its addresses. */
  async guardarAlterado(): Promise<void> {
    const cliente = this.edicao.cliente();
    const endereco = this.edicao.pedido()!.endereco_entrega;
    if (!this.doCliente || !cliente || !endereco || mesmoEndereco(this.doCliente, endereco)) return;
    await this.enderecosDoCliente.guardar(cliente, endereco, this.doCliente);
    this.doCliente = endereco;
  }

  /** A new address begins, which has nothing to do with those of the customer. */
  esvaziar(): void {
    this.usarNovo(novoEndereco());
    this.ultimoEndereco = undefined;
  }

  private procurar(fazer: () => Promise<void>): Promise<void> {
    const procura = fazer()
      .catch(relatarAoBugsnag)
      .finally(() => {
        if (this.procura === procura) this.procura = undefined;
      });
    return (this.procura = procura);
  }

  private async usarAchado(busca: Promise<Endereco | undefined>): Promise<void> {
    const vez = ++this.ultima;
    const endereco = await busca;
    if (!endereco || vez !== this.ultima) return;
    this.usarNovo(endereco);
    await this.taxa.buscarTaxaEntrega();
  }

  private async medirDeNovo(procurado: Endereco): Promise<void> {
    const vez = ++this.ultima;
    try {
      const resposta = await this.localizacaoService.buscarLatLongPorEndereco(procurado);
      // Whoever has typed on is about to leave another field.
      if (vez !== this.ultima || !mesmoLugar(this.atual, procurado)) return;
      const { lat, lng } = resposta?.results?.[0]?.geometry?.location ?? {};
      const { latitude, longitude } = procurado;
      const posicao = { latitude: lat ?? latitude, longitude: lng ?? longitude };
      this.edicao.mudarEndereco({ ...this.atual, ...posicao, distancia: null });
    } catch (erro) {
      this.ultimoEndereco = undefined;
      throw erro;
    }
    await this.taxa.buscarTaxaEntrega();
  }

  private usarDoCliente(endereco: Endereco | undefined): void {
    this.ultima++;
    this.doCliente = endereco;
    this.edicao.mudarEndereco(endereco ?? null);
  }

  private usarNovo(endereco: Endereco): void {
    this.doCliente = undefined;
    this.ultimoEndereco = endereco;
    this.edicao.mudarEndereco(endereco);
  }

  private get atual(): Endereco {
    return this.edicao.pedido()?.endereco_entrega ?? novoEndereco();
  }
}
