import {
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
  type OnInit,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { of, switchMap } from 'rxjs';
import { AuthService } from '../../../accounts/auth.service';
import {
  comAdicionais,
  comPrecosDaLinha,
  escolhasDaLinha,
  novasEscolhas,
  opcoesEscolhidas,
  produtoEscolhido,
  type Escolhas,
  type ProdutoAVenda,
} from '../../../catalog/choices/escolhas';
import { faltaNoBalcao } from '../../../catalog/choices/pendencias';
import type { IngredienteProduto } from '../../../catalog/ingrediente';
import { IngredienteService } from '../../../catalog/ingrediente.service';
import { regraDosSabores } from '../../../catalog/preco-dos-sabores';
import type { Produto } from '../../../catalog/produto';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { midia } from '../../../core/device/midia';
import { MsgService } from '../../../core/messages/msg.service';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { AnalyticsService } from '../../../analytics/analytics.service';
import { EventoAnalytics } from '../../../analytics/eventos-analytics';
import type { OpcaoPedido, ProdutoEscolhido } from '../../record/produto-pedido';
import { ConfigurarProduto } from './configurar-produto';
import { ListaDeProdutos } from './lista-de-produtos';
import { ProdutosAEscolher } from './produtos-a-escolher';

/** What the picker hands back: the product with its choices in the price, and the groups as they were answered. */
export interface EscolhaDeProduto {
  produto: ProdutoEscolhido;
  opcoesDoProduto: OpcaoPedido[];
}

/** Picks a product for an order line, or changes the choices of a line. A modal screen for the staff. */
@Component({
  selector: 'page-escolha-produto',
  imports: [BotaoSalvar, CabecalhoTela, ConfigurarProduto, IonButton, IonContent, IonFooter, ListaDeProdutos],
  providers: [ProdutosAEscolher],
  templateUrl: './escolha-produto.page.html',
  styleUrl: './escolha-produto.page.scss',
})
export class EscolhaProdutoPage implements OnInit {
  /** The product of a line whose choices are to be changed, with its groups and its quantity. */
  readonly produto = input<ProdutoEscolhido>();
  readonly opcoesProduto = input<OpcaoPedido[] | null>();
  readonly qnt = input<number>();
  /** The products of the dining room, at their prices. */
  readonly consumo = input<boolean>();

  /** Takes each new product, or refuses it. On a large window the picker stays open for the next one. */
  readonly aoEscolher = input<(escolha: EscolhaDeProduto) => boolean>();

  private readonly lista = viewChild(ListaDeProdutos);
  private readonly janelaGrande = midia('(min-width: 768px)');
  private readonly produtosAEscolher = inject(ProdutosAEscolher);
  private readonly ingredienteService = inject(IngredienteService);
  private readonly msgService = inject(MsgService);
  private readonly sair = inject(NavegacaoService).saidaDaTela();
  private readonly analyticsService = inject(AnalyticsService);
  private readonly usuario = inject(AuthService).usuario;
  private readonly config = inject(LocalService).config;

  /** The product whose choices are shown; none while the list is. */
  protected readonly aberto = linkedSignal<ProdutoAVenda | undefined>(this.produto);
  protected readonly escolhas = linkedSignal<Escolhas | undefined>(() => {
    const produto = this.produto();
    if (!produto) return undefined;
    return escolhasDaLinha({ produto, opcoes: this.opcoesProduto() ?? [] }, regraDosSabores(produto, this.config));
  });
  protected readonly tentativa = signal(false);
  /** The names of the products that were taken so far. */
  protected readonly incluidos = signal<string[]>([]);

  private readonly adicionais = toSignal(
    toObservable(this.aberto).pipe(
      switchMap((produto) =>
        produto?.aceitaIngredientes && produto.aceitaAdicionais && produto.categoria
          ? this.ingredienteService.listarAdicionaisOnPorCategoria(produto.categoria)
          : of(undefined),
      ),
      avisarFalha(),
    ),
  );
  protected readonly titulo = computed(() => (this.aberto() ? 'Adicionar Produto' : 'Escolher Produto'));

  constructor() {
    // Until the extras have arrived, a line keeps those it has.
    effect(() => {
      const adicionais = this.adicionais();
      if (adicionais) untracked(() => this.oferecer(adicionais));
    });
  }

  ngOnInit(): void {
    if (!this.produto()) this.produtosAEscolher.abrir(Boolean(this.consumo()));
    this.analyticsService.enviarEvento(EventoAnalytics.listarClientesPedido, { uid: this.usuario?.uid ?? null });
  }

  ionViewDidEnter(): void {
    this.lista()?.focarBusca();
  }

  protected configurar(produto: Produto): void {
    this.escolhas.set(novasEscolhas(produto, regraDosSabores(produto, this.config)));
    this.aberto.set(produto);
  }

  /** Takes the product as it is, or shows what still has to be chosen. */
  protected async escolherDaLista(produto: Produto): Promise<void> {
    if (!(await this.confirmar(produto, novasEscolhas(produto, regraDosSabores(produto, this.config))))) {
      this.configurar(produto);
    }
  }

  protected async concluir(): Promise<void> {
    await this.sair();
  }

  protected async escolher(): Promise<void> {
    await this.confirmar(this.aberto()!, this.escolhas()!);
  }

  private oferecer(adicionais: IngredienteProduto[]): void {
    this.escolhas.update(
      (atuais) => atuais && comAdicionais(atuais, this.produto() ? comPrecosDaLinha(adicionais, atuais) : adicionais),
    );
  }

  private async confirmar(produto: ProdutoAVenda, escolhas: Escolhas): Promise<boolean> {
    this.tentativa.set(true);
    if (faltaNoBalcao(escolhas)) {
      this.msgService.exibirToast('Verifique todas opções e tente novamente.');
      return false;
    }
    const escolha: EscolhaDeProduto = {
      produto: produtoEscolhido(produto, escolhas),
      opcoesDoProduto: opcoesEscolhidas(escolhas),
    };
    if (this.aoEscolher()?.(escolha) && this.janelaGrande()) this.continuar(produto);
    else await this.sair(escolha);
    return true;
  }

  private continuar({ nome }: ProdutoAVenda): void {
    this.incluidos.update((nomes) => [...nomes, nome]);
    this.produtosAEscolher.pesquisa.set('');
    this.lista()?.esvaziarBusca();
    this.tentativa.set(false);
    this.aberto.set(undefined);
    // The list may only just be coming back.
    setTimeout(() => this.lista()?.focarBusca());
  }
}
