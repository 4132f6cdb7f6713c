/*
 * Shows the stock items in a table that can be filtered and sorted, and opens what can be done
 * with one of them or with the stock. The form only collects filters; aplicarFiltros copies them
 * to emVigor, from which the shown list and then the table are computed. Each time the screen is
 * entered, items and categories are read again, and the items once more after a deletion. Row
 * menus find their item by its place among the visible ones, so the table has to be built from
 * that same list.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { eyeOutline, logInOutline, restaurantOutline, swapHorizontalOutline, syncOutline } from 'ionicons/icons';
import { AuthService } from '../../accounts/auth.service';
import { BotaoExportar } from '../../core/export/botao-exportar';
import type { Ordenacao } from '../../core/export/cabecalho-ordenavel';
import { salvarPlanilha } from '../../core/export/exportar';
import { tabela } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Lista } from '../../core/lists/lista';
import { editar, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { BlocoDeFiltros, criarFiltro } from '../bloco-de-filtros';
import { EstoqueService } from '../estoque.service';
import { excluirDoEstoque } from '../excluir-do-estoque';
import { SituacaoEstoque, UnidadeMedida, type Insumo } from '../insumo';
import { lerCategorias, lerInsumos } from '../ler-do-estoque';
import type { NotaDeCompra } from '../nota-de-compra';
import { escolherInsumos, semFiltros } from './escolher-insumos';
import { COLUNAS_DOS_INSUMOS } from './colunas-dos-insumos';
import { planilhaDeInsumos } from './planilha-de-insumos';

addIcons({ eyeOutline, logInOutline, restaurantOutline, swapHorizontalOutline, syncOutline });

/** Every stock item of the business, and what can be done with it. */
@Component({
  selector: 'page-insumos',
  imports: [
    BlocoDeFiltros,
    BotaoExportar,
    IonButton,
    IonIcon,
    IonSelect,
    IonSelectOption,
    PARTES_DA_LISTA,
    PARTES_DO_EDITOR,
    TabelaNaTela,
  ],
  templateUrl: './insumos.page.html',
  styleUrl: '../lista-do-estoque.scss',
})
export class InsumosPage {
  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly acaoService = inject(AcaoService);
  protected readonly gerencia = inject(AuthService).isGerencia();

  /**
   * lerInsumos and lerCategorias call inject, so they have to run while the page is being
   * constructed, as these fields do.
   */
  protected readonly todosInsumos = lerInsumos();
  private readonly lidas = lerCategorias();
  protected readonly categorias = this.lidas.dados;

  /**
   * The names must stay those of FiltrosDeInsumos, because the raw value of this form becomes
   * emVigor as it is.
   */
  protected readonly filtros = new FormGroup({
    situacaoEstoque: criarFiltro(),
    codigo: criarFiltro(),
    nome: criarFiltro(),
    categoriaId: criarFiltro(),
    unidadeMedida: criarFiltro(),
  });
  /**
   * The filters that the table obeys, kept apart from the form so that typing changes nothing
   * until they are applied.
   */
  private readonly emVigor = signal(semFiltros);
  /**
   * True as soon as one filter in force has a text; with semFiltros all are empty, which gives
   * false.
   */
  protected readonly aplicou = computed(() => Object.values(this.emVigor()).some(Boolean));
  protected readonly ordenacao = signal<Ordenacao | undefined>(undefined);

  protected readonly insumos = new Lista(
    computed(() => {
      // As long as there is no list to choose from, that is passed on as it is, so it cannot be
      // taken for a search without results.
      const todos = this.todosInsumos.dados();
      return todos && escolherInsumos(todos, this.emVigor(), this.ordenacao());
    }),
    undefined,
    this.todosInsumos,
  );
  protected readonly tabela = computed(() => tabela(this.insumos.visiveis(), COLUNAS_DOS_INSUMOS));
  protected readonly abrirOpcoesDaLinha = (lugar: number) => this.abrirOpcoesInsumo(this.insumos.visiveis()[lugar]!);
  protected readonly situacoes = [
    [SituacaoEstoque.REGULAR, 'Regular'],
    [SituacaoEstoque.ABAIXOMINIMO, 'Abaixo Mínimo'],
    [SituacaoEstoque.SEMESTOQUE, 'Sem Estoque'],
    [SituacaoEstoque.NEGATIVO, 'Negativo'],
  ];
  /**
   * The full words, such as Litro, because escolherInsumos compares them with unidadeMedida as the
   * items hold it.
   */
  protected readonly unidades = Object.values(UnidadeMedida);

  /** Also when a screen above it has been left. */
  ionViewWillEnter(): void {
    this.atualizarLista();
  }

  protected atualizarLista(): void {
    // Neither reading is awaited, so both run side by side and the screen does not wait for them.
    void this.todosInsumos.ler();
    void this.lidas.ler();
  }

  protected aplicarFiltros(): void {
    this.emVigor.set(this.filtros.getRawValue());
  }

  protected limparFiltros(): void {
    // Both steps are needed: resetting the form alone would leave the table filtered by what was
    // applied before.
    this.filtros.reset();
    this.emVigor.set(semFiltros);
  }

  protected async abrirOpcoesInsumo(insumo: Insumo): Promise<void> {
    const { id, nome } = insumo;
    await this.menuDaLinha.abrirCom(
      { titulo: 'O que deseja fazer', subtitulo: nome },
      {
        texto: 'Ver detalhes',
        icone: 'eye-outline',
        abrir: () => this.navegacao.abrirModal('DetalhesInsumoPage', { insumoId: id }),
      },
      {
        texto: 'Ver as entradas e saídas',
        icone: 'swap-horizontal-outline',
        abrir: () => this.navegacao.abrir('HistoricoInsumosPage', { insumoId: id, insumoNome: nome }),
      },
      {
        texto: 'Dar entrada/saída',
        icone: 'log-in-outline',
        abrir: () => this.navegacao.abrir('RegistrarMovimentacaoInsumoPage', { insumoId: id }),
      },
      {
        texto: 'Vincular/Desvincular este insumo',
        icone: 'restaurant-outline',
        abrir: () => this.navegacao.abrir('VincularInsumoPage', { insumoId: id }),
      },
      editar(() => this.navegacao.abrir('EditInsumoPage', { id })),
      excluirDoEstoque({
        pergunta: { titulo: 'Realmente deseja excluir este insumo', texto: nome },
        gravar: async () => {
          await this.estoqueService.excluirInsumo(id);
          // Reached only once the deletion has succeeded, since a failure throws in the line
          // above. The new reading is not awaited, so the deletion counts as done without it.
          void this.todosInsumos.ler();
        },
        feito: `O insumo "${nome}" foi excluído com sucesso`,
        tituloDaFalha: 'Não foi possível excluir o insumo',
      }),
    );
  }

  protected async abrirOpcoes(): Promise<void> {
    await this.menuDaLinha.abrir(
      // The editor looks for the next code itself: somebody else may have added one since.
      { texto: 'Cadastrar novo insumo', abrir: () => this.navegacao.abrir('EditInsumoPage') },
      { texto: 'Importa XML da Nota Fiscal', abrir: () => this.importarNota() },
      { texto: 'Alteração em lote', abrir: () => this.navegacao.abrir('AlteracaoInsumosLotePage') },
    );
  }

  private async importarNota(): Promise<void> {
    const nota = await this.navegacao.abrirModal<'ImportarXmlPage', NotaDeCompra>('ImportarXmlPage', undefined, {
      classe: 'page-importar-xml',
    });
    // A modal that closes without handing over an invoice ends the import here, and no editor
    // opens.
    if (nota) await this.navegacao.abrir('EditInsumosXmlPage', { ...nota });
  }

  /** Everything, whatever the table shows. */
  protected async exportarExcel(insumos: Insumo[]): Promise<void> {
    // The sheet is built inside the callback, so an error in building it takes the same way as one
    // in saving it.
    await this.acaoService.executar(
      () => salvarPlanilha('Insumos-Varu.xlsx', planilhaDeInsumos(insumos)),
      'Falha ao exportar',
    );
  }
}
