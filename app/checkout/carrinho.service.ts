import { Injectable } from '@angular/core';
import { doc, Timestamp, updateDoc } from 'firebase/firestore';
import { defer, type Observable } from 'rxjs';
import { AuthService } from '../accounts/auth.service';
import { IngredienteService } from '../catalog/ingrediente.service';
import type { Produto } from '../catalog/produto';
import { ProdutoService } from '../catalog/produto.service';
import { LocalService } from '../core/business-document/local.service';
import { iguais } from '../core/data/mesmo-conteudo';
import { TokenService } from '../core/device/token.service';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { novaLinha, type ProdutoPedido } from '../orders/record/produto-pedido';
import { AnalyticsService } from '../analytics/analytics.service';
import { FacebookService } from '../analytics/facebook.service';
import type { Carrinho } from './carrinho';
import { CarrinhoGuardado } from './carrinho-guardado';
import { chaveDoCarrinho } from './chave-do-carrinho';
import { adicionarLinha, encontrarAdicionada, produtoIgual } from './juntar-linha';
import { LinhasNoCardapio } from './linhas-no-cardapio';
import { montarLinha, type ProdutoPronto } from './montar-linha';

/**
 * The customer's cart, and the edit cart in which an order that the business has not confirmed is changed (`edicao`).
 * Both show a change at once; the promises end when it is stored.
 */
@Injectable({ providedIn: 'root' })
export class CarrinhoService {
  /** What the checkout takes over when an order was changed. */
  carrinhoEdicaoBkp?: Pick<Carrinho, 'produtos' | 'total'>;

  /** Live. Undefined until the cart was loaded. */
  readonly carrinho$: Observable<Carrinho | undefined>;
  readonly carrinhoEdicao$: Observable<Carrinho | undefined>;

  readonly isProdutoIgual = produtoIgual;
  /** What the menu says of the lines by now. */
  readonly noCardapio: LinhasNoCardapio;

  private readonly doCliente: CarrinhoGuardado;
  private readonly daEdicao: CarrinhoGuardado;
  /** The account, and the business, that were seen last. */
  private uid: string | null = null;
  private localId?: string;
  private segueUsuario = false;

  constructor(
    private readonly localService: LocalService,
    private readonly authService: AuthService,
    produtoService: ProdutoService,
    ingredienteService: IngredienteService,
    private readonly facebookService: FacebookService,
    private readonly analyticsService: AnalyticsService,
    private readonly tokenService: TokenService,
  ) {
    this.noCardapio = new LinhasNoCardapio(localService, produtoService, ingredienteService);
    const colecao = () => localService.colecao('carrinhos');
    this.doCliente = new CarrinhoGuardado(colecao, this, (carrinho) => ({
      enviouMsg: false,
      dataCadastro: Timestamp.now(),
      ...this.comDono(carrinho),
    }));
    this.daEdicao = new CarrinhoGuardado(colecao, { id: null }, (carrinho) => this.comDono(carrinho));
    // Whoever shows the cart needs it loaded, also after another person has signed in.
    this.carrinho$ = defer(() => {
      if (!this.segueUsuario) authService.usuario$.subscribe(() => void this.preparar().catch(relatarAoBugsnag));
      this.segueUsuario = true;
      return this.doCliente.atual$;
    });
    this.carrinhoEdicao$ = this.daEdicao.atual$.asObservable();
    // Another tab has begun a new cart, or ordered what was in this one.
    globalThis.addEventListener?.('storage', ({ key }) => {
      if (this.localId && key === this.chave) void this.buscarCarrinho();
    });
  }

  get carrinho(): Carrinho | undefined {
    return this.doCliente.atual;
  }

  get carrinhoEdicao(): Carrinho | undefined {
    return this.daEdicao.atual;
  }

  /** Id of the cart that this device remembers for the current business. */
  get id(): string | null {
    return localStorage.getItem(this.chave);
  }
  set id(id: string | null) {
    if (id) localStorage.setItem(this.chave, id);
    else localStorage.removeItem(this.chave);
  }

  /** Loads the customer's cart and gives it to whoever is signed in now. */
  async preparar(): Promise<void> {
    if (this.authService.isEquipe()) return;
    const { uid } = this.authService;
    const saiu = this.uid !== null && uid === null;
    this.uid = uid;
    if (saiu) {
      if (!this.authService.logoffAutoWpp) this.esquecerDeOutrosLocais();
      return this.excluirCarrinho(false, false, this.authService.logoffAutoWpp);
    }
    await this.definirCarrinho();
    await this.validarCarrinho();
    // Every visitor has a stored cart, so that the business can see who left without ordering.
    if (!this.carrinho?.id || (uid && !this.carrinho.uid)) await this.salvar();
  }

  /** Makes sure that the cart is there. */
  async definirCarrinho(): Promise<void> {
    const mudouDeLocal = this.localId !== this.localService.local?.id;
    this.localId = this.localService.local?.id;
    if (mudouDeLocal || !this.carrinho?.id) await this.buscarCarrinho();
  }

  /** Reads the cart that this device remembers; an empty one when it no longer exists. */
  async buscarCarrinho(): Promise<Carrinho> {
    return this.doCliente.abrir();
  }

  /** Adds what was chosen on the product screen, or changes the given `linha` of the cart. */
  async criarProdutoPedido(pronto: ProdutoPronto, linha?: ProdutoPedido, edicao = false): Promise<void> {
    const existente = linha?.id && this.existeProduto(linha.id, edicao);
    if (existente) return this.atualizarProduto(montarLinha(pronto, existente), edicao);

    const nova = montarLinha(pronto, { ...novaLinha(), ...this.novaEntrada() });
    await this.escolhido(edicao).mudar((linhas) => adicionarLinha(linhas, nova));
    const { valor } = encontrarAdicionada(this.escolhido(edicao).atual?.produtos ?? [], nova) ?? nova;
    this.facebookService.eventoCarrinho(nova.produto, valor);
    this.analyticsService.enviarEventoAddCarrinho(nova);
  }

  /** Adds a line as it is, for example one of an earlier order. */
  async adicionarProduto(linha: ProdutoPedido, edicao = false): Promise<void> {
    const { id, ps } = this.novaEntrada();
    const nova = { ...linha, id, ps: linha.ps?.length ? linha.ps : ps };
    await this.escolhido(edicao).mudar((linhas) =>
      linhas.some((outra) => outra.id === id) ? linhas : [...linhas, nova],
    );
  }

  /** Puts the line in the place of the one with its id. */
  async atualizarProduto(linha: ProdutoPedido, edicao = false): Promise<void> {
    await this.escolhido(edicao).mudar((linhas) => linhas.map((atual) => (atual.id === linha.id ? linha : atual)));
  }

  async removerProduto({ id }: Pick<ProdutoPedido, 'id'>, edicao = false): Promise<void> {
    await this.escolhido(edicao).mudar((linhas) => linhas.filter((linha) => linha.id !== id));
  }

  /** Removes every line of the product. */
  async removerProdutoPorId(produtoId: string, edicao = false): Promise<void> {
    await this.escolhido(edicao).mudar((linhas) => linhas.filter(({ produto }) => produto.id !== produtoId));
  }

  /** Stores the customer's cart as it is. */
  async salvar(): Promise<void> {
    await this.doCliente.mudar((linhas) => linhas);
  }

  /**
   * Discards a cart; `limparBkp` also what the checkout was to take over. After the end of an automatic sign-in
   * (`fimDoLoginAutomatico`) the customer's cart stays, without its owner.
   */
  async excluirCarrinho(edicao = false, limparBkp = false, fimDoLoginAutomatico = false): Promise<void> {
    if (limparBkp) this.carrinhoEdicaoBkp = undefined;
    if (!edicao && fimDoLoginAutomatico && this.id) {
      await updateDoc(doc(this.localService.colecao('carrinhos'), this.id), { uid: null });
    } else {
      await this.escolhido(edicao).excluir();
    }
  }

  /** Neither cart has a line. */
  isVazio(): boolean {
    return !this.carrinho?.produtos.length && !this.carrinhoEdicao?.produtos.length;
  }

  existeProduto(id: string, edicao = false): ProdutoPedido | undefined {
    return this.escolhido(edicao).atual?.produtos.find((linha) => linha.id === id);
  }

  /** Discards the customer's cart when nothing in it can be ordered as it was chosen. */
  async validarCarrinho(): Promise<void> {
    const linhas = this.carrinho?.produtos ?? [];
    if (!linhas.length) return;
    const { indisponiveis, alteradas } = await this.noCardapio.conferir(linhas);
    if ([indisponiveis, alteradas].some(({ length }) => length === linhas.length)) await this.excluirCarrinho();
  }

  isProdutoMudou(produto: Produto, linha: ProdutoPedido): Promise<boolean> {
    return this.noCardapio.mudou(produto, linha);
  }

  recalcularProduto(produto: Produto, linha: ProdutoPedido): Promise<ProdutoPedido> {
    return this.noCardapio.recalcular(produto, linha);
  }

  /** Brings the customer's cart to the names and prices of the menu; true when its total changed. */
  async recalcular(): Promise<boolean> {
    const antes = this.carrinho;
    if (!antes) return false;
    const recalculadas = await this.noCardapio.recalcularTodas(antes.produtos);
    if (iguais(recalculadas, antes.produtos)) return false;
    await this.doCliente.mudar((linhas) =>
      linhas.map((linha) => recalculadas.find(({ id }) => id === linha.id) ?? linha),
    );
    return this.carrinho?.total !== antes.total;
  }

  private get chave(): string {
    return chaveDoCarrinho(this.localService.id);
  }

  /** Whoever uses the device next finds nothing of this customer at a sister business either. */
  private esquecerDeOutrosLocais(): void {
    const chaves = this.localService.locais.map(({ id }) => chaveDoCarrinho(id!));
    for (const chave of chaves) if (chave !== this.chave) localStorage.removeItem(chave);
  }

  private escolhido(edicao: boolean): CarrinhoGuardado {
    return edicao ? this.daEdicao : this.doCliente;
  }

  private comDono(carrinho: Carrinho): Carrinho {
    const uid = carrinho.uid ?? this.authService.uid;
    return {
      ...carrinho,
      ...(uid && { uid }),
      ...(!this.authService.usuario && { tokenNotificacao: this.tokenService.obterTokenStorage() }),
    };
  }

  private novaEntrada() {
    return { id: doc(this.localService.colecao('carrinhos')).id, ps: [momentoUnico()] };
  }
}

/** Two tabs may add something in the same millisecond. The database keeps a thousandth of that. */
function momentoUnico(): Timestamp {
  const { seconds, nanoseconds } = Timestamp.now();
  return new Timestamp(seconds, nanoseconds + Math.floor(Math.random() * 1000) * 1000);
}
