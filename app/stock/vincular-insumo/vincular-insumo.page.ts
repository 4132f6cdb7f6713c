/*
 * Edits which products and option items are linked to one stock item. On init the page loads the
 * stock item, its saved links and the catalogue, and turns the links into editable rows in
 * `vinculos`. The two choosers add further rows, and saving sorts the rows back into one list for
 * products and one for items. `insumo` and `lidos` are filled by the load, so choosing and saving
 * depend on it having finished.
 */
import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { ItemOpcaoService } from '../../catalog/item-opcao.service';
import { OpcoesProdutoService } from '../../catalog/opcoes-produto.service';
import type { ItemOpcao, Produto } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Salvamento } from '../../core/forms/salvamento';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';
import { UnidadeMedida, type Insumo } from '../insumo';
import { intitularRecusa } from '../recusa-do-estoque';
import { unidadeDeVenda } from '../unidade-de-venda';
import type { VinculoItem, VinculoLido, VinculoProduto } from '../vinculo';
import { LinhaDoVinculo } from '../links/linha-do-vinculo';
import { VinculoEmEdicao } from '../links/vinculo-em-edicao';
import { VinculosEmEdicao } from '../links/vinculos-em-edicao';
import { rotuloDaQuantidade } from './rotulo-da-quantidade';

/**
 * The `tipo` tag is put on when a record is loaded or chosen. It decides the texts of the row, its
 * unit of sale and the list it is saved in.
 */
type Ligado = (Produto & { tipo: 'produto' }) | (ItemOpcao & { tipo: 'item' });

/**
 * Keyed first by the tag of the record, then by the kind of link; the template hands each row the
 * inner pair that fits it.
 */
const TIPOS = {
  produto: { Proprio: 'É o produto', Usa: 'O produto consume este insumo' },
  item: { Proprio: 'É o item', Usa: 'O item consume este insumo' },
};

/** The products and option items that are a stock item or take some of it. */
@Component({
  selector: 'page-vincular-insumo',
  imports: [BotaoSalvar, LinhaDoVinculo, PARTES_DA_LISTA],
  template: `
    <cabecalho-tela [titulo]="title()">
      <botao-salvar [disabled]="!vinculos.todos()" (click)="vinculos.todos() && salvar()" />
    </cabecalho-tela>
    <ion-content>
      <linhas-da-lista
        convite="Pesquisar por nome"
        semResultado="Nenhum produto/item correspondente a pesquisa"
        [lista]="vinculos.lista"
      >
        @for (vinculo of vinculos.lista.visiveis(); track vinculo) {
          <linha-do-vinculo
            [vinculo]="vinculo"
            [vinculos]="vinculo.registro.tipo === 'item' ? vinculos : undefined"
            [tipos]="tipos[vinculo.registro.tipo]"
            [rotulo]="rotulo(vinculo)"
            (excluir)="vinculos.remover(vinculo)"
          />
        }
        <p class="ajuda">Clique no botão com + para selecionar os produtos ou itens</p>
      </linhas-da-lista>
      @if (vinculos.todos()) {
        <botao-cadastrar nome="produtos ou itens" (click)="exibirOpcoes()" />
      }
    </ion-content>
  `,
})
export class VincularInsumoPage implements OnInit {
  /**
   * Without an id, or with one that finds no stock item, the page is left again during loading.
   */
  readonly insumoId = input<string>();

  private readonly estoqueService = inject(EstoqueService);
  private readonly produtoService = inject(ProdutoService);
  private readonly itemOpcaoService = inject(ItemOpcaoService);
  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * Undefined until loading succeeds. `adicionar` and `gravar` assert that it is set, so neither
   * may do its work earlier.
   */
  private readonly insumo = signal<Insumo | undefined>(undefined);
  protected readonly title = computed(() => {
    const nome = this.insumo()?.nome;
    return nome ? `Vincular Insumo - ${nome}` : 'Vincular Insumo';
  });
  /** The products first. */
  protected readonly vinculos = new VinculosEmEdicao<Ligado>();
  /**
   * The links exactly as they were read, including those whose product or item is gone from the
   * menu and which therefore get no row. Saving passes them on beside the new rows.
   */
  private lidos: VinculoLido[] = [];
  protected readonly tipos = TIPOS;

  private readonly salvamento = new Salvamento(this.vinculos.form, {
    incompleto: 'Verifique todos os campos',
    feito: 'Vinculos salvos com sucesso!',
    duracao: AVISO_DO_ESTOQUE_MS,
    tituloDaFalha: 'Ocorreu um erro inesperado',
    falha: 'Tente novamente mais tarde.',
  });

  ngOnInit(): void {
    void this.buscarVinculos();
  }

  protected rotulo({ registro, unidade, vinculo }: VinculoEmEdicao<Ligado>): string {
    return rotuloDaQuantidade(registro.tipo, vendidoEm(registro), unidade, vinculo());
  }

  /**
   * The value of an option is itself a function, so the matching chooser opens only after the
   * choice; with no choice nothing is run.
   */
  protected async exibirOpcoes(): Promise<void> {
    const escolher = await this.msgService.escolher('O que vai vincular?', [
      { texto: 'Produtos', valor: () => this.escolherProdutos() },
      { texto: 'Itens', valor: () => this.escolherItensOpcao() },
    ]);
    await escolher?.();
  }

  protected async salvar(): Promise<void> {
    // Done before the save is attempted, outside the callback. The rows are collected only when
    // `Salvamento` calls that callback.
    this.vinculos.mostrarIncompletos();
    await this.salvamento.salvar(() =>
      intitularRecusa('Não foi possível salvar os vinculos deste insumo', this.gravar()),
    );
  }

  private async escolherProdutos(): Promise<void> {
    // The chooser is told which products are linked already.
    const produtosAtivos = this.idsGerais('produto');
    const escolhidos = await this.navegacao.abrirModal<'EscolherProdutosInsumoPage', Produto[]>(
      'EscolherProdutosInsumoPage',
      { produtosAtivos },
    );
    // A modal closed without a result counts as an empty choice. Each record is copied to receive
    // its tag, so the objects the modal returned stay as they were.
    this.adicionar((escolhidos ?? []).map((produto) => ({ ...produto, tipo: 'produto' as const })));
  }

  private async escolherItensOpcao(): Promise<void> {
    const itensOpcaoAtivos = this.idsGerais('item');
    const escolhidos = await this.navegacao.abrirModal<'EscolherItensInsumoPage', ItemOpcao[]>(
      'EscolherItensInsumoPage',
      { itensOpcaoAtivos },
    );
    this.adicionar((escolhidos ?? []).map((item) => ({ ...item, tipo: 'item' as const })));
  }

  private adicionar(escolhidos: Ligado[]): void {
    // The unit is passed as a function and read from the stock item only when it is called, which
    // is where the assertion would fail before loading is done.
    this.vinculos.escolher(escolhidos, () => this.insumo()!.unidadeMedida);
    this.salvamento.levarAoErrado();
  }

  private idsGerais(tipo: Ligado['tipo']): string[] {
    // Returning an empty array drops a row of the other kind: with the rows product p1, item i1
    // and product p2, 'produto' gives [p1, p2].
    return this.vinculos.gerais().flatMap(({ registro }) => (registro.tipo === tipo ? registro.id : []));
  }

  /**
   * State is set only after all the reads have succeeded, so a failure in one of them leaves no
   * half-filled page behind.
   */
  private async buscarVinculos(): Promise<void> {
    // Read once, so that the requests after the first wait still concern the same stock item.
    const insumoId = this.insumoId();
    try {
      // An empty or missing id skips the request and takes the same way out as a stock item that
      // is not found.
      const insumo = insumoId && (await this.estoqueService.buscarInsumo(insumoId));
      if (!insumo) return await this.salvamento.sair();
      // The five reads do not depend on each other and run at once; the first to fail sends
      // control to the catch block.
      const [dosProdutos, dosItens, produtos, itens, opcoes] = await Promise.all([
        this.estoqueService.buscarInsumoProdutos(undefined, insumoId),
        this.estoqueService.buscarInsumoItens(undefined, insumoId),
        this.produtoService.buscarTodosUmaVez(),
        this.itemOpcaoService.buscarTodosUmaVez(),
        this.opcoesProdutoService.buscarTodosUmaVez(),
      ]);
      this.insumo.set(insumo);
      this.lidos = [...dosProdutos, ...dosItens];
      this.vinculos.cardapio = { produtos, opcoes };
      // What has left the menu is linked no longer.
      const linhas = [
        ...dosProdutos.flatMap(({ produtoId, quantidade, vinculo }) => {
          // A product row takes over only the quantity and the kind of link.
          const produto = produtos.find(({ id }) => id === produtoId);
          return produto ? [{ registro: { ...produto, tipo: 'produto' as const }, quantidade, vinculo }] : [];
        }),
        ...dosItens.flatMap(({ itemId, ...guardado }) => {
          // An item row takes over everything but `itemId`, so `produtoId` and `opcaoId`, which
          // narrow the link to one product or option group, reach the row too.
          const item = itens.find(({ id }) => id === itemId);
          return item ? [{ registro: { ...item, tipo: 'item' as const }, ...guardado }] : [];
        }),
      ];
      // Every row is measured in the unit of the stock item, not in the one the product is sold
      // in.
      const { unidadeMedida } = insumo;
      this.vinculos.adicionar(
        linhas.map(({ registro, ...guardado }) => new VinculoEmEdicao<Ligado>(registro, unidadeMedida, guardado)),
      );
    } catch (erro) {
      // The page is left first and the failure told afterwards.
      await this.salvamento.sair();
      this.acaoService.contarFalha(erro, 'Ocorreu um erro inesperado', 'Tente novamente mais tarde.');
    }
  }

  private gravar(): Promise<unknown> {
    // Comes before the loop, because the loop reads `restricao()` of the rows.
    this.vinculos.limparRestricoes();
    const produtos: VinculoProduto[] = [];
    const itens: VinculoItem[] = [];
    for (const { registro, quantidade, vinculo, restricao } of this.vinculos.form.controls) {
      const { id, nome } = registro;
      // What both kinds of row have in common; `vinculo` is a function and is read here for its
      // current value.
      const linha = { id, nome, quantidade, vinculo: vinculo() };
      // An item adds its restriction. A product adds its code, empty when it has none, and the
      // unit it is sold in.
      if (registro.tipo === 'item') itens.push({ ...linha, ...restricao() });
      else produtos.push({ ...linha, codigo: registro.codigoInterno ?? '', unidadeMedida: vendidoEm(registro) });
    }
    const { id, nome, unidadeMedida } = this.insumo()!;
    // Takes the new rows together with `lidos`, the links as they stood when the page was loaded.
    return this.estoqueService.salvarVinculoInsumo(id, nome, unidadeMedida, produtos, itens, this.lidos);
  }
}

/** An option item is always sold by unit. */
function vendidoEm(registro: Ligado): UnidadeMedida {
  return registro.tipo === 'item' ? UnidadeMedida.UN : unidadeDeVenda(registro);
}
