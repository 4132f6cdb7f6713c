import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { AuthService } from '../../accounts/auth.service';
import type { Usuario } from '../../accounts/usuario';
import type { Endereco } from '../../core/business-document/endereco';
import { LocalService } from '../../core/business-document/local.service';
import { NetworkService } from '../../core/device/network.service';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { AcaoService } from '../../core/messages/acao.service';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { BuscaEndereco } from '../busca-endereco/busca-endereco';
import { lerEndereco } from '../busca-endereco/texto-da-busca';
import { BairroDaTabela } from '../campos-endereco/bairro-da-tabela';
import { CamposEndereco } from '../campos-endereco/campos-endereco';
import { EnderecoEmEdicao } from '../campos-endereco/endereco-em-edicao';
import { PreencherEndereco } from '../campos-endereco/preencher-endereco';
import type { EnderecoEditado } from '../endereco-editado';
import { EnderecosDoClienteService } from '../enderecos-do-cliente.service';
import { LocalizacaoDoAparelho } from '../localizacao-do-aparelho';
import type { Posicao } from '../maps/provedor-mapas';
import { TaxaService } from '../taxa.service';
import { AreaDeEntrega, type Recusa } from './area-de-entrega';
import { MapaEndereco } from './mapa/mapa-endereco';

const FALHA = 'Ocorreu um erro inesperado. Tente novamente ou entre em contato conosco!';

/**
 * Enters or changes an address: of a customer, an order, the business itself, a pickup place or a card. The inputs say
 * which. Before it is stored or handed back, it is checked against the area in which the business delivers.
 */
@Component({
  selector: 'page-edit-endereco',
  imports: [BotaoSalvar, BuscaEndereco, CabecalhoTela, CamposEndereco, IonContent, MapaEndereco],
  providers: [AreaDeEntrega, BairroDaTabela, EnderecoEmEdicao, LocalizacaoDoAparelho, PreencherEndereco],
  templateUrl: './edit-endereco.page.html',
})
export class EditEnderecoPage implements OnInit {
  /** Whose `enderecos` receive the address; the signed-in person when missing. */
  readonly usuario = input<Usuario | null>();
  /** The address to edit; without it a new one is entered. */
  readonly endereco = input<Endereco | null>();
  /** Its position in `enderecos`; without it the address is appended. */
  readonly index = input<number>();
  /** A customer adds a delivery address while ordering: it is saved and returned. */
  readonly setarEnderecoParaEntrega = input(false);
  /** An address of a customer is to be saved to that customer and returned. */
  readonly isSalvarCliente = input(false);
  /** The staff edits for somebody else; the address is returned. */
  readonly isLocalEditando = input(false);
  /** An address of the business itself. */
  readonly isEnderecoLocal = input(false);
  /** The staff adds an address for an order. */
  readonly isEditandoPedido = input(false);
  /** The address is returned and not stored. */
  readonly apenasRetornar = input(false);
  /** The billing address of a card. */
  readonly cartao = input(false);

  private readonly localService = inject(LocalService);
  private readonly authService = inject(AuthService);
  private readonly taxaService = inject(TaxaService);
  private readonly enderecosDoCliente = inject(EnderecosDoClienteService);
  private readonly area = inject(AreaDeEntrega);
  private readonly aparelho = inject(LocalizacaoDoAparelho);
  private readonly networkService = inject(NetworkService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly desistir = this.navegacao.saidaDaTela();
  private readonly sair = perguntarAoSair(() => this.emEdicao.form.dirty);
  protected readonly bairroDaTabela = inject(BairroDaTabela);
  protected readonly preencher = inject(PreencherEndereco);
  protected readonly emEdicao = inject(EnderecoEmEdicao);

  protected readonly local = toSignal(this.localService.local$);
  private readonly porKm = computed(() => Boolean(this.local()?.taxaPorKm?.isTaxaPorKm));
  private readonly cadastroEndereco = computed(() => this.local()?.config?.cadastroEndereco);

  protected readonly titulo = computed(() => {
    if (this.endereco()) return 'Editar Endereço';
    return this.isEnderecoLocal() ? 'Endereço' : 'Cadastrar Endereço';
  });
  protected readonly exibeBusca = signal(true);
  /** Searched for at once, so that an address without a position is found again. */
  protected readonly buscaInicial = signal('');
  protected readonly perto = signal<Posicao | undefined>(undefined);
  protected readonly exibeCep = computed(
    () => (!this.exibeBusca() || this.emEdicao.mostrarCep()) && this.cadastroEndereco()?.cep !== false,
  );
  protected readonly exibeMapa = computed(() => !this.isEditandoPedido() || this.porKm());
  protected readonly bairro = computed(() => {
    const livre = this.isEnderecoLocal() || this.cartao() || this.porKm() || this.area.taxaUnica();
    return livre ? 'texto' : 'lista';
  });
  protected readonly exibePadrao = computed(() => {
    const enderecos = this.dono()?.enderecos?.length ?? 0;
    return this.authService.isCliente() && enderecos > (this.endereco() ? 1 : 0);
  });
  private readonly dono = computed(() => this.usuario() ?? this.authService.usuario);

  ngOnInit(): void {
    if (this.networkService.off.value) {
      this.msgService.exibirToast('Verifique sua internet e tente novamente!');
      void this.encerrar();
      return;
    }
    this.abrirEndereco();
    this.escolherForma();
    void this.usarLocalizacao();
  }

  /** Gives up the search: the fields take over what was typed, "Rua, Bairro, Cidade, UF". */
  protected preencherComTexto(texto: string): void {
    // The address that the screen itself was looking for is in the fields already.
    if (texto !== this.buscaInicial()) this.emEdicao.completar(lerEndereco(texto));
    this.exibeBusca.set(false);
    this.emEdicao.mostrarCampos.set(true);
    this.pedirCidade();
  }

  /** From the fields back to the search; from there out of the screen. */
  protected readonly fecharEditEnderecoPage = async (): Promise<void> => {
    if (this.exibeBusca() || this.cadastroEndereco()?.googleMaps === false) return this.desistir();
    if (this.emEdicao.form.dirty && !(await this.msgService.perguntar('Sair sem salvar?'))) return;
    this.emEdicao.esvaziar();
    this.emEdicao.mostrarCampos.set(false);
    this.buscaInicial.set('');
    this.exibeBusca.set(true);
  };

  protected async confirmarEndereco(): Promise<void> {
    const { form, auto } = this.emEdicao;
    this.pedirCidade();
    form.markAllAsTouched();
    if (form.invalid) {
      auto.set(false);
      this.msgService.exibirToast('Verifique todos os campos e tente novamente.');
      return;
    }
    if (auto() && !(await this.msgService.perguntar('O endereço abaixo está correto?', this.porExtenso()))) return;
    let recusa: Recusa | undefined;
    await this.acaoService.executar(
      async () => {
        if (!(await this.preencher.terminar())) {
          this.msgService.exibirToast('Confirme o endereço.');
          return;
        }
        recusa = await this.recusar();
        if (!recusa) await this.salvar();
      },
      'Erro ao salvar o endereço',
      FALHA,
    );
    if (recusa) await this.explicarRecusa(recusa);
  }

  /** Without its city, the address of a business counts as missing. The map may not know it. */
  private pedirCidade(): void {
    if (!this.isEnderecoLocal()) return;
    const { cidade, uf } = this.emEdicao.ler();
    if (!cidade) this.emEdicao.pedir('cidade');
    if (!uf) this.emEdicao.pedir('uf');
  }

  private abrirEndereco(): void {
    const endereco = this.endereco();
    if (!endereco) return;
    this.emEdicao.trocar(endereco);
    const localizado = !this.porKm() || Boolean(endereco.latitude && endereco.longitude);
    this.emEdicao.mostrarCampos.set(localizado && !this.isEnderecoLocal());
    if (this.emEdicao.mostrarCampos()) return;
    const { logradouro, numero, bairro, cidade, uf } = endereco;
    this.buscaInicial.set([logradouro, numero, bairro, cidade, uf].filter(Boolean).join(' '));
  }

  /** The business decides how its customers enter an address; its own is always searched for. */
  private escolherForma(): void {
    const cadastro = this.cadastroEndereco();
    if (this.isEditandoPedido() && !this.porKm()) this.emEdicao.form.controls.cep.clearValidators();
    if (this.isEnderecoLocal() || !cadastro) return;
    this.emEdicao.mostrarCep.set(cadastro.cep);
    if (cadastro.googleMaps) return;
    this.exibeBusca.set(false);
    this.emEdicao.mostrarCampos.set(true);
    const empresa = this.local()?.endereco;
    const { cidade, uf } = this.emEdicao.ler();
    if (cadastro.cep || !empresa || (cidade && uf)) return;
    this.emEdicao.completar({ cidade: empresa.cidade, uf: empresa.uf });
    this.emEdicao.pedir('cidade');
    this.emEdicao.pedir('uf');
  }

  private async usarLocalizacao(): Promise<void> {
    if (this.cadastroEndereco()?.googleMaps === false) return;
    // The position may take a while, and the offer comes before the person begins to type.
    void this.aparelho.lerSePermitida().then((posicao) => this.perto.set(posicao));
    if (!this.isLocalEditando()) await this.aparelho.oferecer((posicao) => this.preencher.porPosicao(posicao));
  }

  private porExtenso(): string {
    const { logradouro, numero, bairro, cidade, uf } = this.emEdicao.ler();
    return [
      `${logradouro ?? '[Rua não identificada]'}, nº ${numero ?? '[Número não identificado]'}`,
      `, ${bairro ?? '[Bairro não identificado]'} - ${cidade ?? '[Cidade não identificada]'}`,
      ` - ${uf ?? '[Estado não identificado]'}`,
    ].join('');
  }

  private recusar(): Promise<Recusa | undefined> {
    return this.area.recusar({
      livre: this.cartao() || this.isEnderecoLocal(),
      semMapa: this.cartao() || (this.isEnderecoLocal() && this.apenasRetornar()),
    });
  }

  private async explicarRecusa(recusa: Recusa): Promise<void> {
    const { titulo, texto, aceitavel } = this.area.explicar(recusa);
    if (aceitavel) {
      if (await this.msgService.perguntar(titulo, texto)) {
        await this.acaoService.executar(() => this.salvar(), 'Erro ao salvar o endereço', FALHA);
      }
      return;
    }
    this.msgService.exibirAlert(titulo, texto);
    // The customer begins again with another address.
    if (recusa !== 'semDistancia') this.emEdicao.esvaziar();
  }

  private async salvar(): Promise<void> {
    const endereco = this.emEdicao.ler();
    const novoBairro = this.emEdicao.novoBairro() && !(await this.taxaService.buscarTaxaPorBairro(endereco));
    const editado: EnderecoEditado = { endereco, novoBairro };
    if (this.authService.isCliente()) {
      await this.enderecosDoCliente.guardar(this.dono()!, endereco, this.endereco() ?? undefined, this.index());
      const pedido = this.isSalvarCliente() || this.setarEnderecoParaEntrega();
      await (pedido ? this.encerrar(editado) : this.encerrarComAviso());
    } else if (this.apenasRetornar()) {
      await this.encerrar(this.authService.isAnonimo() ? { endereco } : endereco);
    } else if (this.isLocalEditando() || this.isSalvarCliente()) {
      await this.encerrar(editado);
    } else if (this.isEnderecoLocal()) {
      await this.localService.atualizarEndereco(this.local()!.id!, endereco);
      await this.encerrarComAviso();
    } else {
      await this.encerrar(endereco);
    }
  }

  private async encerrarComAviso(): Promise<void> {
    this.msgService.exibirToast('Salvo com sucesso!');
    await this.encerrar();
  }

  private async encerrar(resultado?: EnderecoEditado | Endereco): Promise<void> {
    await this.sair(resultado);
  }
}
