/*
 * Edits the list of ingredients behind one product or one option item, and saves the whole list at
 * once. Two reads start side by side: the constructor follows the product or item itself, while
 * `ngOnInit` fetches the stored links, which become the rows of `insumos`. Once both have come,
 * `pronta` lets the user add and save. Ingredients picked in a modal join the same rows, and
 * `gravar` turns those rows into what the stock service takes, next to the links as they were
 * first read.
 */
import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { switchMap, type Observable } from 'rxjs';
import { ItemOpcaoService } from '../../catalog/item-opcao.service';
import { OpcoesProdutoService } from '../../catalog/opcoes-produto.service';
import type { ItemOpcao, Produto } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Salvamento } from '../../core/forms/salvamento';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';
import type { Insumo } from '../insumo';
import { intitularRecusa } from '../recusa-do-estoque';
import { unidadeDeVenda } from '../unidade-de-venda';
import type { InsumoFichaTecnica, VinculoLido } from '../vinculo';
import { LinhaDoVinculo } from '../links/linha-do-vinculo';
import { VinculoEmEdicao } from '../links/vinculo-em-edicao';
import { VinculosEmEdicao } from '../links/vinculos-em-edicao';

/** What one of a product or option item is made of. */
@Component({
  selector: 'page-ficha-tecnica',
  imports: [BotaoSalvar, LinhaDoVinculo, PARTES_DA_LISTA],
  template: `
    <cabecalho-tela [titulo]="title()">
      <botao-salvar [disabled]="!pronta()" (click)="pronta() && salvar()" />
    </cabecalho-tela>
    <ion-content>
      <linhas-da-lista
        convite="Pesquisar por nome"
        semResultado="Nenhum insumo correspondente a pesquisa"
        [lista]="insumos.lista"
      >
        @for (insumo of insumos.lista.visiveis(); track insumo) {
          <linha-do-vinculo
            [vinculo]="insumo"
            [vinculos]="itemId() ? insumos : undefined"
            [rotulo]="'Quantidade em ' + insumo.unidade"
            (excluir)="insumos.remover(insumo)"
          />
        }
        <p class="ajuda">Clique no botão com + para selecionar os insumos</p>
      </linhas-da-lista>
      @if (pronta()) {
        <botao-cadastrar nome="insumos na ficha" (click)="escolherInsumos()" />
      }
    </ion-content>
  `,
})
export class FichaTecnicaPage implements OnInit {
  /** One of the two. */
  readonly produtoId = input<string>();
  readonly itemId = input<string>();

  private readonly estoqueService = inject(EstoqueService);
  private readonly produtoService = inject(ProdutoService);
  private readonly itemOpcaoService = inject(ItemOpcaoService);
  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  private readonly registro = signal<Produto | ItemOpcao | undefined>(undefined);
  protected readonly insumos = new VinculosEmEdicao<Insumo>();
  /**
   * Set once, by `buscarInsumos`, and not touched by edits. Each save passes it beside the new
   * list, so the service gets the state before as well as the state after.
   */
  private lidos: VinculoLido[] = [];
  /** Before everything has been read, nobody can save: that would delete the stored sheet. */
  protected readonly pronta = computed(() => Boolean(this.registro() && this.insumos.todos()));
  /**
   * Stays plain until the record has come. After that a product called Pizza gives `Ficha Técnica
   * - Pizza`, and an option item called Borda gives `Ficha Técnica Borda`, without the dash.
   */
  protected readonly title = computed(() => {
    const nome = this.registro()?.nome;
    if (!nome) return 'Ficha Técnica';
    return this.produtoId() ? `Ficha Técnica - ${nome}` : `Ficha Técnica ${nome}`;
  });

  private readonly salvamento = new Salvamento(this.insumos.form, {
    incompleto: 'Verifique todos os campos',
    // A function, because `registro` is still undefined when this field is built. By the time
    // something has been saved it is set, since `pronta` demands it.
    feito: () => `Ficha técnica ${this.registro()!.nome} foi salvar com sucesso`,
    duracao: AVISO_DO_ESTOQUE_MS,
    tituloDaFalha: 'Ocorreu um erro inesperado',
    falha: 'Tente novamente mais tarde.',
  });

  constructor() {
    // Inputs have no value yet in the constructor. `toObservable` reads through an effect, which
    // first runs after they are bound, so `itemId()!` can be read inside `switchMap`. Only a
    // change of `produtoId` starts this read again.
    const registro$: Observable<Produto | ItemOpcao | undefined> = toObservable(this.produtoId).pipe(
      switchMap((id) => (id ? this.produtoService.buscarPorId(id) : this.itemOpcaoService.buscarPorId(this.itemId()!))),
    );
    // Without an argument, `takeUntilDestroyed` works only where injection is possible, so this
    // subscription has to stay in the constructor.
    registro$.pipe(avisarFalha(), takeUntilDestroyed()).subscribe((registro) => {
      this.registro.set(registro);
      // It was deleted.
      if (!registro) void this.salvamento.sair();
    });
  }

  ngOnInit(): void {
    // Not in the constructor, because `buscarInsumos` reads both ids at once and they are bound
    // only now.
    void this.buscarInsumos();
  }

  protected async escolherInsumos(): Promise<void> {
    const insumosAtivos = this.insumos.gerais().map(({ registro }) => registro.id);
    const escolhidos = await this.navegacao.abrirModal<'EscolherInsumosPage', Insumo[]>('EscolherInsumosPage', {
      insumosAtivos,
    });
    // If the modal hands back nothing, the choice counts as an empty list.
    this.insumos.escolher(escolhidos ?? [], ({ unidadeMedida }) => unidadeMedida);
    this.salvamento.levarAoErrado();
  }

  protected async salvar(): Promise<void> {
    this.insumos.mostrarIncompletos();
    // `gravar` is called inside the callback, so nothing is sent before `salvamento` asks for it.
    await this.salvamento.salvar(() =>
      intitularRecusa('Não foi possível salvar a ficha técnica deste produto', this.gravar()),
    );
  }

  private async buscarInsumos(): Promise<void> {
    const itemId = this.itemId();
    try {
      // The menu is read only for an option item, whose links can be limited to a product or an
      // option. A product gets two empty lists. If one read fails, no rows are added at all, so
      // `pronta` cannot be reached with half of the data.
      const [guardados, produtos, opcoes] = await Promise.all([
        itemId
          ? this.estoqueService.buscarInsumoItens(itemId)
          : this.estoqueService.buscarInsumoProdutos(this.produtoId()),
        itemId ? this.produtoService.buscarTodosUmaVez() : [],
        itemId ? this.opcoesProdutoService.buscarTodosUmaVez() : [],
      ]);
      // Another server's stock may still name an ingredient that is gone.
      const vinculos = guardados.filter(({ insumo }) => insumo);
      // Taken after the filter, so a link without its ingredient shows up neither in the rows nor
      // in what a save passes on as read.
      this.lidos = vinculos;
      this.insumos.cardapio = { produtos, opcoes };
      this.insumos.adicionar(vinculos.map((vinculo) => this.comoLinha(vinculo)));
    } catch (erro) {
      // Without the stored links there is nothing to edit here, so the screen closes first and the
      // message follows.
      await this.salvamento.sair();
      this.acaoService.contarFalha(erro, 'Ocorreu um erro inesperado', 'Tente novamente mais tarde.');
    }
  }

  /**
   * Only links of an option item carry `itemId`, and with it the product and option they are
   * limited to. A product's link becomes a row without a restriction.
   */
  private comoLinha(guardado: VinculoLido): VinculoEmEdicao<Insumo> {
    const { insumo, quantidade, vinculo } = guardado;
    const restricao = 'itemId' in guardado ? { produtoId: guardado.produtoId, opcaoId: guardado.opcaoId } : {};
    return new VinculoEmEdicao(insumo, insumo.unidadeMedida, { quantidade, vinculo, ...restricao });
  }

  private gravar(): Promise<unknown> {
    // Has to come before the rows are mapped, because `restricao()` is read from the same rows
    // just below.
    this.insumos.limparRestricoes();
    const insumos: InsumoFichaTecnica[] = this.insumos.form.controls.map(({ registro, quantidade, restricao }) => {
      const { id, nome, unidadeMedida } = registro;
      return { id, nome, quantidade, unidadeMedida, ...restricao() };
    });
    const { id, nome } = this.registro()!;
    if (this.itemId()) return this.estoqueService.salvarFichaTecnicaItem(id, nome, insumos, this.lidos);
    // The cast holds because without an `itemId` the record came from `produtoService`. Only
    // products have an internal code and a sales unit, so the option item has returned by now.
    const produto = this.registro() as Produto;
    const codigo = produto.codigoInterno ?? undefined;
    const unidade = unidadeDeVenda(produto);
    return this.estoqueService.salvarFichaTecnicaProduto(id, nome, codigo, unidade, insumos, this.lidos);
  }
}
