import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Timestamp } from 'firebase/firestore';
import { addIcons } from 'ionicons';
import { bagOutline, chatbubbles } from 'ionicons/icons';
import { AuthService } from '../../accounts/auth.service';
import { vendidoPorPeso } from '../../catalog/choices/valor-da-linha';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { NetworkService } from '../../core/device/network.service';
import { decimal, dinheiro, numero } from '../../core/dinheiro';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CaixaService } from '../../hours/caixa.service';
import { recebePedidos } from '../../hours/horario';
import { FidelidadeService } from '../../loyalty/fidelidade.service';
import { premiaProdutos } from '../../loyalty/recompensas';
import type { ItemEscolhido, ProdutoPedido } from '../../orders/record/produto-pedido';
import { EstoqueService } from '../../stock/estoque.service';
import { avisoDoItem, demandaDoItem, itemEmFalta, itensDasLinhas, semLimites } from '../../stock/limites-de-estoque';
import { AbrirProdutoService } from '../../catalog/abrir-produto.service';
import { CarrinhoService } from '../carrinho.service';
import { comPeso, comUnidade } from '../mudar-linha';
import { FecharPedidoService } from './fechar-pedido.service';
import { LinhaDoCarrinho } from './linha-do-carrinho';

addIcons({ bagOutline, chatbubbles });

/** Style of the modal screen while it is a small panel. */
const CLASSE_DO_PAINEL = 'floating-cart';

/** The customer's cart; with `isEdit` the edit cart, in which the order with this `id` is changed. */
@Component({
  selector: 'page-carrinho',
  imports: [CabecalhoTela, IonButton, IonContent, IonFooter, IonIcon, LinhaDoCarrinho],
  templateUrl: './carrinho.page.html',
  styleUrl: './carrinho.page.scss',
})
export class CarrinhoPage implements OnInit {
  readonly isEdit = input(false);
  readonly id = input<string>();
  /** Opened above the menu as a small panel, without the details of the lines. */
  readonly floating = input(false);

  private readonly carrinhoService = inject(CarrinhoService);
  private readonly abrirProduto = inject(AbrirProdutoService);
  private readonly fecharPedidoService = inject(FecharPedidoService);
  private readonly estoqueService = inject(EstoqueService);
  private readonly fidelidadeService = inject(FidelidadeService);
  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);
  private readonly networkService = inject(NetworkService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly fecharTela = this.navegacao.saidaDaTela();
  private readonly emModal = this.navegacao.saida === 'fechar';
  protected readonly painel = linkedSignal(() => this.floating());
  private readonly doCliente = toSignal(this.carrinhoService.carrinho$);
  private readonly daEdicao = toSignal(this.carrinhoService.carrinhoEdicao$);
  private readonly carrinho = computed(() => (this.isEdit() ? this.daEdicao() : this.doCliente()));
  /** Undefined while the cart is loading. */
  protected readonly produtos = computed(() => this.carrinho()?.produtos);
  protected readonly total = computed(() => dinheiro(this.carrinho()?.total));
  private readonly limites = signal(semLimites);

  private readonly turnos = toSignal(inject(CaixaService).buscarUltimoHorarioCaixa().pipe(avisarFalha()));
  /** Somebody is there to answer. */
  protected readonly exibeChat = computed(
    () => Boolean(this.localService.config?.aceitaMsgChat) && recebePedidos(this.turnos()?.[0]),
  );

  /**
   * Lines that count towards a reward say so, from the smallest order on and unless a reward is taken now. They do not for
   * somebody who orders without an account.
   */
  private readonly acumulando = computed(() => {
    const { fidelidade } = this.fidelidadeService;
    return (
      premiaProdutos(fidelidade) &&
      !this.authService.isAnonimo() &&
      (this.carrinho()?.total ?? 0) >= numero(fidelidade.valMin) &&
      !this.fidelidadeService.temProdutoResgatado(this.produtos())
    );
  });
  protected readonly linhas = computed(() =>
    (this.produtos() ?? []).map((linha) => ({
      linha,
      acumula: this.acumulando() && Boolean(linha.produto.fidelidade?.acumular),
      // An order that is being changed keeps its last unit.
      podeTirar: !this.isEdit() || decimal(linha.produto.preco, 1) !== decimal(this.carrinho()?.total, 1),
    })),
  );
  private fechando = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.isEdit() && void this.carrinhoService.excluirCarrinho(true));
  }

  ngOnInit(): void {
    void this.buscarLimites();
  }

  /** One unit more, as far as the stock goes. */
  protected async adicionarMais(mostrada: ProdutoPedido): Promise<void> {
    const linha = this.atual(mostrada);
    const qnt = (linha.qnt ?? 1) + 1;
    const outras = this.produtos()!.filter(({ id }) => id !== linha.id);
    const emOutras = ({ id }: ItemEscolhido) => demandaDoItem(outras, id);
    const item = itemEmFalta(linha, qnt, this.limites(), emOutras);
    const esgotou = qnt > (this.limites().produtos.get(linha.produto.id) ?? Infinity);
    const aviso = esgotou ? 'Essa é a quantidade máxima disponível' : item && avisoDoItem(item);
    if (aviso) this.msgService.exibirToast(aviso);
    else await this.guardar(comUnidade(linha, 1, Timestamp.now()));
  }

  /** One unit less. The last one goes with its line, if the customer says so. */
  protected async remover(mostrada: ProdutoPedido): Promise<void> {
    const linha = this.atual(mostrada);
    if (!vendidoPorPeso(linha.produto) && linha.qnt !== 1) {
      await this.guardar(comUnidade(linha, -1, Timestamp.now()));
      return;
    }
    const deOnde = this.isEdit() ? 'pedido' : 'carrinho';
    if (!(await this.msgService.perguntar('Aviso', `Deseja excluir o produto do ${deOnde}?`))) return;
    await this.tentar(() => this.carrinhoService.removerProduto(linha, this.isEdit()));
    // What lies beneath the cart stays where the customer left it.
    if (this.carrinhoService.isVazio()) await this.fecharTela();
  }

  protected async escolherPeso(linha: ProdutoPedido): Promise<void> {
    const escolhido = await this.navegacao.abrirModal<'EscolherPesoPage', { valor: number }>('EscolherPesoPage', {
      produto: linha.produto,
      pesoAtual: linha.peso || 1,
      quantidadeEstoque: this.limites().produtos.get(linha.produto.id),
    });
    if (escolhido) await this.guardar(comPeso(linha, escolhido.valor));
  }

  protected async editarProduto(linha: ProdutoPedido): Promise<void> {
    await this.abrirProduto.editar(linha, this.isEdit(), this.id());
  }

  protected async fecharPedido(): Promise<void> {
    if (this.fechando) return;
    this.fechando = true;
    const seguinte = await this.fecharPedidoService.fechar({ id: this.id(), isEdicao: this.isEdit() });
    this.fechando = false;
    if (seguinte === 'cardapio') await this.navegacao.voltarAoCardapio();
    if (seguinte === 'pedir') await this.sair();
  }

  protected async abrirChat(): Promise<void> {
    await this.navegacao.abrir('ChatPage', { uid: this.authService.uid });
    await this.sair();
  }

  /** The panel becomes a whole screen. */
  protected verMaisDetalhes(): void {
    this.elemento.closest('ion-modal')?.classList.remove(CLASSE_DO_PAINEL);
    this.painel.set(false);
  }

  /** Another screen was opened in place of this one. */
  private async sair(): Promise<void> {
    await (this.emModal ? this.navegacao.fecharModais() : this.navegacao.remover('CarrinhoPage'));
  }

  /** Two quick taps may meet the line as it was drawn before the first. */
  private atual(linha: ProdutoPedido): ProdutoPedido {
    return this.carrinhoService.existeProduto(linha.id!, this.isEdit()) ?? linha;
  }

  private guardar(linha: ProdutoPedido): Promise<void> {
    return this.tentar(() => this.carrinhoService.atualizarProduto(linha, this.isEdit()));
  }

  /** A change that cannot be stored goes back by itself; the customer only has to know why. */
  private async tentar(gravar: () => Promise<void>): Promise<void> {
    if (!this.networkService.exigirConexao()) return;
    try {
      await gravar();
    } catch (erro) {
      this.acaoService.contarFalha(erro, { aviso: 'Não foi possível alterar o carrinho. Tente novamente!' });
    }
  }

  private async buscarLimites(): Promise<void> {
    const linhas = this.produtos() ?? [];
    if (!linhas.length) return;
    const itens = itensDasLinhas(linhas).map(({ id }) => id);
    const produtos = linhas.map(({ produto }) => produto.id);
    this.limites.set(await this.estoqueService.buscarLimites(produtos, itens, this.id()));
  }
}
