import { computed, effect, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, map, of, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import {
  comAdicionais,
  escolhasDaLinha,
  novasEscolhas,
  opcoesEscolhidas,
  produtoEscolhido,
  type Escolhas,
  type ProdutoAVenda,
} from '../../catalog/choices/escolhas';
import { manterEscolhas } from '../../catalog/choices/manter-escolhas';
import { vendidoPorPeso } from '../../catalog/choices/valor-da-linha';
import { IngredienteService } from '../../catalog/ingrediente.service';
import { regraDosSabores } from '../../catalog/preco-dos-sabores';
import { gruposDe, itensDo } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';
import { CarrinhoService } from '../../checkout/carrinho.service';
import { montarLinha, type ProdutoPronto } from '../../checkout/montar-linha';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { numero } from '../../core/dinheiro';
import { FidelidadeService } from '../../loyalty/fidelidade.service';
import { novaLinha, type ProdutoPedido } from '../../orders/record/produto-pedido';
import { EstoqueService } from '../../stock/estoque.service';
import { semLimites } from '../../stock/limites-de-estoque';

interface Abertura {
  id?: string;
  conhecido?: ProdutoAVenda;
  /** The line to be changed. */
  linha?: ProdutoPedido;
  isEdicao: boolean;
  /** The order to which the edit cart belongs. */
  pedidoId?: string;
}

/** The product that a customer is putting together, and what it costs. One for each open product screen. */
@Injectable()
export class MontagemDoProduto {
  private readonly produtoService = inject(ProdutoService);
  private readonly ingredienteService = inject(IngredienteService);
  private readonly carrinhoService = inject(CarrinhoService);
  private readonly estoqueService = inject(EstoqueService);
  private readonly fidelidadeService = inject(FidelidadeService);

  private readonly abertura = signal<Abertura | undefined>(undefined);
  private readonly acompanhando = signal(false);
  private readonly usuario = toSignal(inject(AuthService).usuario$, { initialValue: null });

  private readonly local = toSignal(inject(LocalService).local$);
  private readonly valorDoSabor = computed(() => this.local()?.config?.valorDoSabor);

  /** As the menu has it now; undefined while it is loading, null when it is gone. */
  private readonly doCardapio = toSignal(
    toObservable(computed(() => (this.acompanhando() ? this.abertura() : undefined))).pipe(
      filter((abertura) => abertura !== undefined),
      switchMap(({ id }) => (id ? this.produtoService.buscarPorId(id) : of(undefined))),
      map((produto) => produto ?? null),
      avisarFalha(),
    ),
  );
  readonly saiuDoCardapio = computed(() => this.doCardapio() === null);
  /** An order keeps its products as they were sold. A cart follows the menu. */
  readonly produto = computed(() => {
    const { linha, isEdicao, conhecido } = this.abertura() ?? {};
    return (isEdicao ? linha?.produto : this.doCardapio()) ?? linha?.produto ?? conhecido;
  });
  /** The price in the menu, before any choice. */
  readonly precoAtual = computed(() => {
    const { linha, conhecido } = this.abertura() ?? {};
    return numero(this.doCardapio()?.preco ?? linha?.produto.precoInicial ?? conhecido?.preco);
  });
  readonly porPeso = computed(() => vendidoPorPeso(this.produto() ?? {}));

  private readonly carrinho = toSignal(this.carrinhoService.carrinho$);
  private readonly carrinhoEdicao = toSignal(this.carrinhoService.carrinhoEdicao$);
  private readonly linhasDoCarrinho = computed(
    () => (this.abertura()?.isEdicao ? this.carrinhoEdicao() : this.carrinho())?.produtos ?? [],
  );
  /** The line being changed, for as long as it is in the cart. */
  readonly linha = computed(() => {
    const id = this.abertura()?.linha?.id;
    return this.linhasDoCarrinho().find((linha) => linha.id === id);
  });

  private readonly categoriaDosAdicionais = computed(
    () => {
      const { aceitaIngredientes, aceitaAdicionais, categoria } = this.produto() ?? {};
      return aceitaIngredientes && aceitaAdicionais ? categoria : undefined;
    },
    { equal: (a, b) => a?.id === b?.id && a?.descricao === b?.descricao },
  );
  private readonly adicionais = toSignal(
    toObservable(this.categoriaDosAdicionais).pipe(
      switchMap((categoria) =>
        categoria ? this.ingredienteService.listarAdicionaisOnPorCategoria(categoria) : of(undefined),
      ),
      avisarFalha(),
    ),
  );
  /** What the customer has touched stays as it is when the menu changes meanwhile. */
  readonly escolhas = linkedSignal({
    source: () => ({ produto: this.produto(), adicionais: this.adicionais() }),
    computation: ({ produto, adicionais }, antes?: { value: Escolhas | undefined }): Escolhas | undefined => {
      const escolhas = produto && this.comecarOuManter(produto, antes?.value);
      return escolhas && adicionais ? comAdicionais(escolhas, adicionais) : escolhas;
    },
  });

  readonly qnt = linkedSignal<number | string>(() => this.abertura()?.linha?.qnt ?? 1);
  readonly peso = linkedSignal(() => this.abertura()?.linha?.peso);
  readonly observacoes = linkedSignal(() => this.abertura()?.linha?.observacoes ?? '');
  readonly qntPessoas = linkedSignal<number | undefined>(() => this.abertura()?.linha?.qntPessoas);

  /** Units that the customer may take as a reward, beside those of his other lines. */
  private readonly resgatesDisponiveis = computed(() => {
    const outras = this.linhasDoCarrinho().filter((linha) => linha !== this.linha());
    const disponiveis = this.fidelidadeService.getQntProdutosDisponivel(this.usuario());
    return disponiveis - this.fidelidadeService.getQntProdutosResgatados(outras);
  });
  readonly podeResgatar = computed(() => Boolean(this.produto()?.fidelidade?.trocar) && this.resgatesDisponiveis() > 0);
  /** Undefined until the customer has said it himself. */
  readonly querResgatar = signal<boolean | undefined>(undefined);
  readonly resgatar = computed(() => {
    const padrao = this.linha() ? Boolean(this.linha()?.qntResgatado) : true;
    return this.podeResgatar() && (this.querResgatar() ?? padrao);
  });
  private readonly iaResgatar = signal(false);
  /** The customer was taking a reward, and meanwhile another line has taken the last one. */
  readonly resgateAcabou = computed(() => this.iaResgatar() && !this.podeResgatar() && this.querResgatar() !== false);
  /** Products still to be bought for a reward. */
  readonly faltamParaGanhar = computed(() =>
    this.produto()?.fidelidade?.acumular
      ? this.fidelidadeService.getQntParaGanharProduto(this.usuario(), this.linhasDoCarrinho())
      : 0,
  );

  /** What is left of the product and of its option items. */
  readonly limites = toSignal(
    toObservable(this.doCardapio).pipe(
      filter(Boolean),
      switchMap((produto) => {
        const itens = gruposDe(produto).flatMap((grupo) => itensDo(grupo).map(({ id }) => id));
        return this.estoqueService.buscarLimites([produto.id], itens, this.abertura()?.pedidoId);
      }),
    ),
    { initialValue: semLimites },
  );

  /** Everything that makes an order line; undefined while the product is loading. */
  readonly pronto = computed((): ProdutoPronto | undefined => {
    const [produto, escolhas] = [this.produto(), this.escolhas()];
    if (!produto || !escolhas) return undefined;
    return {
      produto: produtoEscolhido(produto, escolhas),
      opcoes: opcoesEscolhidas(escolhas),
      qnt: numero(this.qnt()),
      peso: this.peso(),
      observacoes: this.observacoes(),
      qntPessoas: this.qntPessoas(),
      ...(this.resgatar() && { resgates: this.resgatesDisponiveis() }),
    };
  });
  /** What the cart will charge for it. Until a weight is chosen, the price of a kilo. */
  readonly valor = computed(() => {
    const pronto = this.pronto();
    if (!pronto) return undefined;
    return this.porPeso() && !this.peso() && !this.resgatar()
      ? pronto.produto.preco
      : montarLinha(pronto, novaLinha()).valor;
  });

  constructor() {
    effect(() => this.resgatar() && this.iaResgatar.set(true));
  }

  /** How many units the customer had earned. */
  resgatesGanhos(): number {
    return this.fidelidadeService.getQntProdutosDisponivel(this.usuario());
  }

  abrir(abertura: Abertura): void {
    this.abertura.set(abertura);
  }

  /** From now on as the menu has it. Asking for that takes time that the first look at the product should not wait for. */
  acompanhar(): void {
    this.acompanhando.set(true);
  }

  private comecarOuManter(produto: ProdutoAVenda, antes: Escolhas | undefined): Escolhas {
    const regra = regraDosSabores(produto, { valorDoSabor: this.valorDoSabor() });
    const linha = this.abertura()?.linha;
    const antigas = antes ?? (linha && escolhasDaLinha(linha, regra));
    if (antigas && produto === linha?.produto) return antigas;
    const novas = novasEscolhas(produto, regra);
    return antigas ? manterEscolhas(antigas, novas) : novas;
  }
}
