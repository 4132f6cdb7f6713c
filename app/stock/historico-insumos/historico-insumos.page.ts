import { Component, computed, effect, inject, input, signal, untracked, type OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { cartOutline, documentTextOutline, eyeOutline } from 'ionicons/icons';
import { BotaoExportar } from '../../core/export/botao-exportar';
import { salvarPlanilha } from '../../core/export/exportar';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Lista } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { BlocoDeFiltros, criarFiltro } from '../bloco-de-filtros';
import { CabecalhoOrdenavel } from '../cabecalho-ordenavel';
import { dataDoEstoque } from '../data-do-estoque';
import { EstoqueService, type OrdemDoHistorico } from '../estoque.service';
import { lerCategorias } from '../ler-do-estoque';
import { ROTULO_DA_OPERACAO, ROTULO_DO_MOTIVO, ROTULO_DO_TIPO, type HistoricoInsumo } from '../movimentacao';
import { textoPreco } from '../preco-de-custo';
import { textoQuantidade } from '../quantidade-estoque';
import { planilhaDoHistorico } from './planilha-do-historico';
import { Resultado } from './resultado';

addIcons({ cartOutline, documentTextOutline, eyeOutline });

/** What came into the stock and left it: of all stock items, or of the one with that `insumoId`. */
@Component({
  selector: 'page-historico-insumos',
  imports: [
    BlocoDeFiltros,
    BotaoExportar,
    CabecalhoOrdenavel,
    IonButton,
    IonIcon,
    IonSelect,
    IonSelectOption,
    PARTES_DA_LISTA,
    PARTES_DO_EDITOR,
  ],
  templateUrl: './historico-insumos.page.html',
  styleUrl: '../tabela-do-estoque.scss',
})
export class HistoricoInsumosPage implements OnInit {
  readonly insumoId = input<string>();
  readonly insumoNome = input<string>();

  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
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
  protected readonly aplicou = signal(false);
  /** Holds from the next reading on. */
  protected readonly ordenacao = signal<OrdemDoHistorico | undefined>(undefined);
  private readonly resultado = signal<Resultado | undefined>(undefined);
  protected readonly historicoInsumos = new Lista(() => this.resultado()?.linhas());

  protected readonly operacoes = Object.entries(ROTULO_DA_OPERACAO);
  protected readonly tipos = Object.entries({ ...ROTULO_DO_TIPO, CadastroInsumo: 'Cadastro Insumo' });
  protected readonly motivos = Object.entries(ROTULO_DO_MOTIVO);
  protected readonly rotuloDaOperacao = ROTULO_DA_OPERACAO;
  protected readonly rotuloDoTipo = ROTULO_DO_TIPO;
  protected readonly dataDoEstoque = dataDoEstoque;
  protected readonly textoPreco = textoPreco;
  protected readonly textoQuantidade = textoQuantidade;

  constructor() {
    // As soon as everything that was read shows, the next page is fetched.
    effect(() => {
      const resultado = this.resultado();
      if (!resultado?.temMais() || !resultado.linhas() || !this.historicoInsumos.paginas.completa()) return;
      untracked(() => void this.lerMais(resultado));
    });
  }

  ngOnInit(): void {
    void this.lidas.ler();
    void this.buscarHistoricos();
  }

  protected async aplicarFiltros(): Promise<void> {
    this.aplicou.set(true);
    await this.buscarHistoricos();
  }

  protected async limparFiltros(): Promise<void> {
    this.filtros.reset();
    this.aplicou.set(false);
    await this.buscarHistoricos();
  }

  protected async removerOrdenacao(): Promise<void> {
    this.ordenacao.set(undefined);
    await this.buscarHistoricos();
  }

  protected async verDetalhesHistorico(historico: HistoricoInsumo): Promise<void> {
    await this.navegacao.abrirModal('DetalhesHistoricoPage', { historico });
  }

  protected async verPedido(id: string): Promise<void> {
    await this.navegacao.abrirModal('DetailPedidoPage', { id });
  }

  protected async exportarExcel(): Promise<void> {
    await this.acaoService.executar(async () => {
      const atual = this.resultado();
      const resultado = atual?.ordem === this.ordenacao() && atual ? atual : this.perguntar();
      await salvarPlanilha('Históricos-Insumos-Varu.xlsx', planilhaDoHistorico(await resultado.lerTudo()));
    }, 'Falha ao exportar');
  }

  /** Begins at the first page. The table keeps what it shows until that has come. */
  private async buscarHistoricos(): Promise<void> {
    const resultado = this.perguntar();
    await this.acaoService.executar(async () => {
      await resultado.lerMais();
      this.historicoInsumos.paginas.pagina.set(1);
      this.resultado.set(resultado);
    }, 'Falha ao carregar');
  }

  private async lerMais(resultado: Resultado): Promise<void> {
    if (resultado.ordem !== this.ordenacao()) return this.buscarHistoricos();
    try {
      await resultado.lerMais();
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      // Else it would be asked for again and again.
      resultado.temMais.set(false);
      const botoes = { nao: 'Fechar', sim: 'Tentar novamente' };
      const texto = 'Nem todo o histórico foi lido.';
      resultado.temMais.set(await this.msgService.perguntar('Falha ao carregar', texto, botoes));
    }
  }

  private perguntar(): Resultado {
    const filtros = this.aplicou() ? this.filtros.getRawValue() : {};
    return new Resultado(this.estoqueService, { ...filtros, insumoId: this.insumoId() }, this.ordenacao());
  }
}
