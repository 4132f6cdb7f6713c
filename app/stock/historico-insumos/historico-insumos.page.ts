/*
 * Lists stock movements a page at a time, with filters, ordering, details and an export. Each new
 * question becomes a fresh `Resultado`, built by `perguntar`, whose first page `leitura` reads
 * before the table changes over to it. From then on an effect fetches further pages as the user
 * reaches the end of what has been read. Filters count once they have been applied, while a new
 * order asks again at once. The export reads the question behind the table from its beginning,
 * however much of it the screen has read.
 */
import { Component, computed, effect, inject, input, signal, untracked, type OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { cartOutline, documentTextOutline, eyeOutline } from 'ionicons/icons';
import { AlteracoesDoRegistro } from '../../core/business-document/alteracoes-do-registro';
import { BotaoExportar } from '../../core/export/botao-exportar';
import { Leitura } from '../../core/data/leitura';
import type { Ordenacao } from '../../core/export/cabecalho-ordenavel';
import { salvarPlanilha } from '../../core/export/exportar';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Lista } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { BlocoDeFiltros, criarFiltro } from '../bloco-de-filtros';
import { EstoqueService, type OrdemDoHistorico } from '../estoque.service';
import { lerCategorias } from '../ler-do-estoque';
import { ROTULO_DA_OPERACAO, ROTULO_DO_MOTIVO, ROTULO_DO_TIPO, type HistoricoInsumo } from '../movimentacao';
import { textoPreco } from '../preco-de-custo';
import { tipoDaQuantidade } from '../quantidade-estoque';
import { planilhaDoHistorico } from './planilha-do-historico';
import { Resultado } from './resultado';

// Registers the icons, so that `ion-icon` finds them by name without fetching a file.
addIcons({ cartOutline, documentTextOutline, eyeOutline });

/**
 * Kept apart from `COLUNAS` because it is left out when the page is about a single stock item. A
 * movement may come without its item, and then the cell stays empty.
 */
const INSUMO: Coluna<HistoricoInsumo> = { titulo: 'Insumo', valor: ({ insumo }) => insumo?.nome };
const COLUNAS: Coluna<HistoricoInsumo>[] = [
  { titulo: 'Operação', valor: ({ operacao }) => ROTULO_DA_OPERACAO[operacao] },
  { titulo: 'Tipo', valor: ({ tipo }) => ROTULO_DO_TIPO[tipo] },
  { titulo: 'Data', valor: ({ data }) => new Date(data), ordem: 'ordernarData' },
  {
    titulo: 'Quantidade',
    valor: ({ quantidade }) => quantidade,
    tipo: tipoDaQuantidade,
    ordem: 'ordernarQuantidade',
  },
  { titulo: 'Unidade Medida', valor: ({ unidadeMedida }) => unidadeMedida },
  {
    titulo: 'Preço Custo',
    // The value is already text here, so `numerica` has to say that the column is one of numbers.
    valor: ({ precoCusto }) => textoPreco(precoCusto),
    numerica: true,
    ordem: 'ordernarPrecoCusto',
  },
];

/** What came into the stock and left it: of all stock items, or of the one with that `insumoId`. */
@Component({
  selector: 'page-historico-insumos',
  imports: [
    AlteracoesDoRegistro,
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
  templateUrl: './historico-insumos.page.html',
  styleUrl: '../lista-do-estoque.scss',
})
export class HistoricoInsumosPage implements OnInit {
  readonly insumoId = input<string>();
  readonly insumoNome = input<string>();

  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  protected readonly titulo = computed(() => {
    const nome = this.insumoNome();
    return nome ? `Histórico de Insumo - ${nome}` : 'Histórico de Insumos';
  });
  private readonly lidas = lerCategorias();
  protected readonly categorias = this.lidas.dados;

  protected readonly filtros = new FormGroup({
    categoriaId: criarFiltro(),
    nomeInsumo: criarFiltro(),
    operacao: criarFiltro(),
    tipo: criarFiltro(),
    motivoCorrecao: criarFiltro(),
    dataInicial: criarFiltro(),
    dataFinal: criarFiltro(),
  });
  /**
   * Stays true until the filters are cleared. While it is true, each new question reads the form
   * as it stands at that moment, also one caused by sorting.
   */
  protected readonly aplicou = signal(false);
  protected readonly ordenacao = signal<OrdemDoHistorico | undefined>(undefined);
  /** Begins at the first page. The table keeps what it shows until that has come. */
  private readonly leitura = new Leitura(
    (resultado: Resultado) =>
      this.loadingService.durante(async () => {
        await resultado.lerMais();
        // Set only after the read has succeeded. If it fails, the old rows stay on the page where
        // the user was. `historicoInsumos` is declared further down, which works because this runs
        // later.
        this.historicoInsumos.paginas.pagina.set(1);
        return resultado;
      }),
    { titulo: 'Falha ao carregar', texto: 'Não foi possível ler o histórico.' },
  );
  /**
   * `linhas` is itself a signal of the result, so pages added later appear without a new value in
   * `leitura`.
   */
  protected readonly historicoInsumos = new Lista(() => this.leitura.dados()?.linhas(), undefined, this.leitura);
  protected readonly tabela = computed(() => {
    // With an `insumoId` the title can already name the item, and each row would only repeat it.
    return tabela(this.historicoInsumos.visiveis(), this.insumoId() ? COLUNAS : [INSUMO, ...COLUNAS]);
  });

  protected readonly operacoes = Object.entries(ROTULO_DA_OPERACAO);
  protected readonly tipos = Object.entries({ ...ROTULO_DO_TIPO, CadastroInsumo: 'Cadastro Insumo' });
  protected readonly motivos = Object.entries(ROTULO_DO_MOTIVO);

  constructor() {
    // As soon as everything that was read shows, the next page is fetched.
    effect(() => {
      const resultado = this.leitura.dados();
      // With 10 rows read and all of them on screen, the second page is fetched. If the 20 rows
      // then show in full as well, the effect runs again for the third. It rests when the stock
      // has no more or when rows are left to show.
      if (!resultado?.temMais() || !resultado.linhas() || !this.historicoInsumos.paginas.completa()) return;
      // Keeps signals that are read during the fetch from becoming triggers of this effect.
      untracked(() => void this.lerMais(resultado));
    });
  }

  ngOnInit(): void {
    void this.lidas.ler();
    // The first question needs `insumoId`, which is not bound before this point.
    this.buscarHistoricos();
  }

  protected aplicarFiltros(): void {
    this.aplicou.set(true);
    this.buscarHistoricos();
  }

  protected limparFiltros(): void {
    this.filtros.reset();
    this.aplicou.set(false);
    this.buscarHistoricos();
  }

  /**
   * The order goes to the stock with a new question, because the rows at hand may be only part of
   * the history.
   */
  protected ordenar(ordenacao: Ordenacao | undefined): void {
    this.ordenacao.set(ordenacao as OrdemDoHistorico | undefined);
    this.buscarHistoricos();
  }

  protected async verDetalhesHistorico(historico: HistoricoInsumo): Promise<void> {
    await this.navegacao.abrirModal('DetalhesHistoricoPage', { historico });
  }

  protected async verPedido(id: string): Promise<void> {
    await this.navegacao.abrirModal('DetailPedidoPage', { id });
  }

  protected async exportarExcel(): Promise<void> {
    const exportar = async () => {
      // Uses the question behind the table, so filters typed but not applied since do not reach
      // the file. If no result has been read, it asks a new one. `lerTudo` leaves the rows on
      // screen alone.
      const movimentos = await (this.leitura.dados() ?? this.perguntar()).lerTudo();
      await salvarPlanilha('Históricos-Insumos-Varu.xlsx', planilhaDoHistorico(movimentos));
    };
    await this.acaoService.executar(exportar, 'Falha ao exportar', undefined, 'Exportando para Excel');
  }

  private buscarHistoricos(): void {
    // `perguntar` runs right here, so filters, item and order are fixed now and hold for all later
    // pages of this result.
    void this.leitura.ler(this.perguntar());
  }

  private async lerMais(resultado: Resultado): Promise<void> {
    try {
      await resultado.lerMais();
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      // Else it would be asked for again and again.
      resultado.temMais.set(false);
      const botoes = { nao: 'Fechar', sim: 'Tentar novamente' };
      const texto = 'Nem todo o histórico foi lido.';
      // While the user is being asked, `temMais` is false and the effect holds still. "Tentar
      // novamente" sets it to true, which wakes the effect and requests the same page, as a failed
      // page was not counted. "Fechar" leaves the list with what it has. Only the result passed in
      // is changed, so a newer question is not affected.
      resultado.temMais.set(await this.msgService.perguntar('Falha ao carregar', texto, botoes));
    }
  }

  /**
   * `insumoId` is sent even when no filters are applied, since it says what the page is about and
   * is not a choice of the user.
   */
  private perguntar(): Resultado {
    const filtros = this.aplicou() ? this.filtros.getRawValue() : {};
    return new Resultado(this.estoqueService, { ...filtros, insumoId: this.insumoId() }, this.ordenacao());
  }
}
