/*
 * Lets the customer put one product together and send it to the cart, or change a line that is
 * already there. The component's own MontagemDoProduto holds the state: the page derives texts and
 * flags from its signals, and writes answers, weight and quantity back to it. ngOnInit hands over
 * what the opener passed; acompanhar starts only once the view has entered and a frame had time to
 * show. Adding then ends in one of three ways: a scroll to what is missing, a plain close, or a
 * question about where to go next.
 */
import { Component, computed, effect, ElementRef, inject, input, signal, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ScrollCustomEvent } from '@ionic/angular';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { arrowBackOutline, closeOutline } from 'ionicons/icons';
import type { ProdutoAVenda } from '../../catalog/choices/escolhas';
import { contaItens, itemEscolhido } from '../../catalog/choices/escolher-item';
import { GrupoDeOpcoes } from '../../catalog/choices/grupo-de-opcoes/grupo-de-opcoes';
import { gruposAResponder, responderGrupo } from '../../catalog/choices/grupos-a-responder';
import { IngredientesDoProduto } from '../../catalog/choices/ingredientes-do-produto/ingredientes-do-produto';
import { pendencias } from '../../catalog/choices/pendencias';
import { SaboresDoProduto } from '../../catalog/choices/sabores-do-produto/sabores-do-produto';
import { qntValida } from '../../catalog/choices/valor-da-linha';
import { conferirPessoas } from '../../checkout/conferir-pessoas';
import { LocalService } from '../../core/business-document/local.service';
import { decimal, dinheiro, numero } from '../../core/dinheiro';
import { ContadorQnt } from '../../core/forms/contador-qnt';
import { FotoAmpliavel } from '../../core/look/foto-ampliavel';
import { TextoFormatado } from '../../core/look/texto-formatado';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { conviteParaAcumular } from '../../loyalty/convite-para-acumular';
import { FidelidadeService } from '../../loyalty/fidelidade.service';
import type { OpcaoPedido, ProdutoPedido } from '../../orders/record/produto-pedido';
import { avisoDoItem, itemEmFalta } from '../../stock/limites-de-estoque';
import { IconeCarrinhoPage } from '../icone-carrinho/icone-carrinho.page';
import { FacebookService } from '../../analytics/facebook.service';
import { AdicionarProdutoService } from './adicionar-produto.service';
import { MontagemDoProduto } from './montagem-do-produto';

// Registers the icons when the module loads, so that ion-icon finds them by name; arrowBackOutline
// answers to arrow-back-outline.
addIcons({ arrowBackOutline, closeOutline });

/** Scrolled so far, the picture has gone and the bar takes its place; near the top the bar lies over the picture. */
const FOTO_PASSOU = 260;
/**
 * The gap between the two limits keeps the bar from flickering. Scrolled to 300 the bar shows,
 * back at 100 it still does, and at 20 it goes; on the way down, 100 leaves it hidden.
 */
const FOTO_VOLTOU = 30;
/**
 * The keys must match what conferirPessoas returns, because erroPessoas looks the text up by that
 * result.
 */
const ERRO_NAS_PESSOAS = { required: 'Obrigatório', min: 'Inválido', max: 'Máximo 80' };

/** A product of the menu, with everything that the customer can choose for it. Open it by `AbrirProdutoService`. */
@Component({
  selector: 'page-produto-cliente',
  imports: [
    ContadorQnt,
    FotoAmpliavel,
    GrupoDeOpcoes,
    IconeCarrinhoPage,
    IngredientesDoProduto,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    SaboresDoProduto,
    TextoFormatado,
  ],
  providers: [AdicionarProdutoService, MontagemDoProduto],
  templateUrl: './produto-cliente.page.html',
  styleUrl: './produto-cliente.page.scss',
})
export class ProdutoClientePage implements OnInit {
  readonly id = input<string>();
  /** What the opener knows of the product already; it shows at once. */
  readonly conhecido = input<ProdutoAVenda>();
  /** A line to be changed, of the cart or, with `isEdicao`, of the edit cart. */
  readonly obj = input<ProdutoPedido>();
  /**
   * Without it obj is ignored and the product opens as a new line. It also keeps
   * perguntarComoSeguir from opening the cart after the change.
   */
  readonly editar = input<boolean>();
  readonly isEdicao = input<boolean>();
  /** The order that is changed in the edit cart. */
  readonly pedidoId = input<string>();

  /**
   * Provided by the component, so each open product screen has its own instance and two of them
   * never mix their choices.
   */
  protected readonly montagem = inject(MontagemDoProduto);
  private readonly adicionarProduto = inject(AdicionarProdutoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly fidelidadeService = inject(FidelidadeService);
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Undefined until local$ first emits, so the flags taken from config start out false.
   */
  private readonly local = toSignal(inject(LocalService).local$);
  private readonly config = computed(() => this.local()?.config);

  /** Name, picture and price stand on the screen. Everything else may follow. */
  protected readonly apareceu = signal(false);
  protected readonly emModal = this.navegacao.saida === 'fechar';
  private readonly fotoPassou = signal(false);
  /**
   * A product without a picture has nothing for the bar to lie over, so the bar shows from the
   * start, as it does while no product is known.
   */
  protected readonly exibeNavbar = computed(() => this.fotoPassou() || !this.montagem.produto()?.imagem);
  protected readonly tentativa = this.adicionarProduto.tentativa;

  protected readonly detalhes = computed(() => this.montagem.produto()?.detalhes?.trim());
  /**
   * Needs both the promotion mark and an amount other than zero: a promotion whose original price
   * is 0 shows no old price.
   */
  protected readonly precoOriginal = computed(() => {
    const { isPromocao, precoOriginal } = this.montagem.produto() ?? {};
    return isPromocao && numero(precoOriginal) ? dinheiro(precoOriginal) : undefined;
  });
  protected readonly precoAtual = computed(() => {
    const preco = this.montagem.precoAtual();
    return preco ? dinheiro(preco) : undefined;
  });
  /**
   * The product is read with "!" only after faltam proved truthy, so this relies on
   * faltamParaGanhar giving nothing while there is no product.
   */
  protected readonly convite = computed(() => {
    const [faltam, { fidelidade }] = [this.montagem.faltamParaGanhar(), this.fidelidadeService];
    return faltam && fidelidade && conviteParaAcumular(fidelidade, faltam, this.montagem.produto()!.nome);
  });

  /**
   * Three decimals and a comma: 0.5 becomes "0,500".
   */
  protected readonly peso = computed(() => this.montagem.peso()?.toFixed(3).replace('.', ','));
  /** By weight, everything else comes after the weight. */
  protected readonly podeEscolher = computed(() => !this.montagem.porPeso() || Boolean(this.montagem.peso()));
  protected readonly grupos = computed(() => {
    const escolhas = this.montagem.escolhas();
    return escolhas ? gruposAResponder(escolhas) : [];
  });
  /**
   * A missing number of people is an error only if the business demands one. A number that
   * conferirPessoas rejects as 'min' or 'max' is an error in either case.
   */
  protected readonly erroPessoas = computed(() => {
    const erro = this.montagem.produto()?.qntPessoas && conferirPessoas(this.montagem.qntPessoas());
    if (!erro || (erro === 'required' && !this.config()?.qntPessoasProduto)) return undefined;
    return ERRO_NAS_PESSOAS[erro];
  });
  protected readonly aceitaObservacoes = computed(
    () => Boolean(this.config()?.observacoesProduto) && !this.montagem.produto()?.ocultaObs,
  );

  protected readonly digitaQnt = computed(() => Boolean(this.config()?.exibeInputQntProduto));
  protected readonly unidades = computed(() => qntValida(this.montagem.qnt()));
  /** A price that only comes with the choices is not "R$ 0,00" before them. */
  protected readonly valor = computed(() => {
    // Zero is a real price when the product is taken as a reward, so only then is it shown.
    const valor = this.montagem.valor();
    return valor || this.montagem.resgatar() ? dinheiro(valor) : undefined;
  });
  /**
   * Choices that have not arrived count as incomplete; testing them first also keeps pendencias
   * from receiving undefined.
   */
  protected readonly incompleto = computed(() => {
    const escolhas = this.montagem.escolhas();
    return !escolhas || !this.podeEscolher() || pendencias(escolhas).length > 0;
  });

  constructor() {
    effect(() => this.montagem.saiuDoCardapio() && void this.voltar());
    const facebookService = inject(FacebookService);
    // Reports the opening once. The effect waits for the product and then destroys itself;
    // otherwise each later update of the product would count as another opening.
    const abriu = effect(() => {
      const produto = this.montagem.produto();
      if (!produto) return;
      facebookService.eventoAbriuProduto(produto);
      abriu.destroy();
    });
  }

  /**
   * The inputs are not set yet in the constructor, so the opening has to wait for this hook.
   */
  ngOnInit(): void {
    const linha = this.editar() ? this.obj() : undefined;
    // The product of the line to be changed wins over the id input.
    const id = linha?.produto.id ?? this.id();
    this.montagem.abrir({
      id,
      linha,
      conhecido: this.conhecido(),
      isEdicao: Boolean(this.isEdicao()),
      pedidoId: this.pedidoId(),
    });
  }

  ionViewWillEnter(): void {
    // The frame callback runs before the browser paints and the timeout after it, so what is
    // already known can appear before the rest of the page is built and followed.
    requestAnimationFrame(() =>
      setTimeout(() => {
        this.apareceu.set(true);
        this.montagem.acompanhar();
      }),
    );
  }

  /** Leaves this screen only: when the product leaves the menu, others may lie above it. */
  protected async voltar(): Promise<void> {
    // Waits until the modal has gone, so that callers can navigate afterwards without it in the
    // way.
    if (this.emModal) await this.elemento.closest('ion-modal')?.dismiss();
    else await this.navegacao.tirar('ProdutoClientePage');
  }

  protected rolar({ detail: { scrollTop } }: ScrollCustomEvent): void {
    if (scrollTop < FOTO_VOLTOU) this.fotoPassou.set(false);
    if (scrollTop >= FOTO_PASSOU) this.fotoPassou.set(true);
  }

  protected async abrirPeso(): Promise<void> {
    const produto = this.montagem.produto()!;
    // Undefined when the product has no entry among the limits.
    const quantidadeEstoque = this.montagem.limites().produtos.get(produto.id);
    const escolhido = await this.navegacao.abrirModal<'EscolherPesoPage', { valor: number }>('EscolherPesoPage', {
      produto,
      quantidadeEstoque,
    });
    // Closing the modal without a choice keeps the former weight.
    if (escolhido) this.montagem.peso.set(decimal(escolhido.valor, 3));
  }

  protected responder(nova: OpcaoPedido): void {
    const antiga = this.montagem.escolhas()?.opcoes.find(({ id }) => id === nova.id);
    const { itens } = this.montagem.limites();
    // Stops only a rise of an item that was already chosen. With a limit of 3, going from 3 to 4
    // is caught, while going from 5 down to 4 passes although it is still above. An item without a
    // limit compares with Infinity and is never caught.
    const acima = nova.itens?.find(({ id, qnt = 1 }) => {
      const antes = antiga && itemEscolhido(antiga, id);
      return antes && qnt > (antes.qnt ?? 1) && qnt > (itens.get(id) ?? Infinity);
    });
    if (acima && contaItens(nova)) {
      // The limit surely exists here, since no quantity exceeds the Infinity that stands in for a
      // missing one.
      this.msgService.exibirToast(avisoDoItem({ nome: acima.nome, limite: itens.get(acima.id)! }));
      return;
    }
    this.montagem.escolhas.update((atuais) => atuais && responderGrupo(atuais, nova));
  }

  protected alterarQntDeProdutos(diferenca: 1 | -1): void {
    const qnt = this.unidades() + diferenca;
    const [pronto, limites] = [this.montagem.pronto()!, this.montagem.limites()];
    // Only an increase is checked, so the customer can still go down when the stock has shrunk
    // below the quantity. With 5 in stock, a step from 5 to 6 is refused, and the notice about the
    // product goes before one about an item.
    if (diferenca === 1) {
      const item = itemEmFalta(pronto, qnt, limites);
      const esgotou = qnt > (limites.produtos.get(pronto.produto.id) ?? Infinity);
      const aviso = esgotou ? 'Essa é a quantidade máxima disponível' : item && avisoDoItem(item);
      if (aviso) return this.msgService.exibirToast(aviso);
    }
    this.montagem.qnt.set(qntValida(qnt));
  }

  protected async adicionarNoCarrinho(): Promise<void> {
    // Read before the wait, so that the message tells what the line was when the customer tapped.
    const atualizou = Boolean(this.montagem.linha());
    const isEdicao = Boolean(this.isEdicao());
    if (!(await this.adicionarProduto.adicionar(isEdicao, !this.erroPessoas()))) {
      if (this.tentativa()) this.mostrarOQueFalta();
    } else if (isEdicao) {
      await this.voltar();
    } else {
      await this.perguntarComoSeguir(atualizou);
    }
  }

  private async perguntarComoSeguir(atualizou: boolean): Promise<void> {
    const oQueHouve = atualizou ? 'foi atualizado' : 'foi adicionado no seu carrinho';
    const seguir = await this.msgService.escolher(
      `${this.montagem.produto()!.nome} ${oQueHouve}. O que deseja fazer agora?`,
      [
        { texto: 'Continuar comprando', valor: 'cardapio' as const },
        { texto: 'Ver carrinho', valor: 'carrinho' as const },
      ],
      null,
    );
    // This screen leaves first; the menu or the cart is reached from what lay below it.
    await this.voltar();
    if (seguir === 'cardapio') await this.navegacao.voltarAoCardapio();
    else if (!this.editar()) await this.navegacao.abrir('CarrinhoPage');
  }

  private mostrarOQueFalta(): void {
    // The timeout gives Angular time to render the alerts. The first one in the page is scrolled
    // to, and nothing happens if there is none.
    setTimeout(() => this.elemento.querySelector('.alerta')?.scrollIntoView({ block: 'center', behavior: 'smooth' }));
  }
}
