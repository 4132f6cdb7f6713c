/*
 * Shows the products of the business in a searchable list, with a status text for each and a menu
 * to switch, copy, export, edit or delete it. The products are read into one signal that feeds the
 * list; whenever it changes, and whenever the screen is entered, the stock quantities are asked
 * for again. Menu actions go to the services and leave the list alone: nothing here alters the
 * signal by hand. What the stock adds to a row, both quantities and menu entries, comes from one
 * helper object made with the page.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  checkmarkCircleOutline,
  copyOutline,
  hourglassOutline,
  paperPlaneOutline,
  pauseCircleOutline,
  restaurantOutline,
} from 'ionicons/icons';
import { filter, map } from 'rxjs';
import { AuthService } from '../../../accounts/auth.service';
import { SenhaAdmService } from '../../../accounts/senha-adm.service';
import { TipoUsuario } from '../../../accounts/usuario';
import { AcaoSenhaAdm } from '../../../core/business-document/local';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { dinheiro } from '../../../core/dinheiro';
import { BotaoExportar } from '../../../core/export/botao-exportar';
import { salvarPlanilha } from '../../../core/export/exportar';
import { Lista } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha, type EntradaDoMenu } from '../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { FotoAmpliavel } from '../../../core/look/foto-ampliavel';
import { AcaoService } from '../../../core/messages/acao.service';
import { porNome } from '../../../core/por-nome';
import { quandoHouverTempo } from '../../../core/quando-houver-tempo';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { AnalyticsService } from '../../../analytics/analytics.service';
import { EventoAnalytics } from '../../../analytics/eventos-analytics';
import { EstoqueService } from '../../../stock/estoque.service';
import { AtivacaoService } from '../../ativacao.service';
import type { MotivoDesativado } from '../../categoria';
import { podeSerPedido } from '../../choices/pode-ser-pedido';
import { CategoriaService } from '../../categoria.service';
import { EstoqueNaLista } from '../stock/estoque-na-lista';
import { pesquisarProdutos } from '../../pesquisar-produtos';
import type { Produto } from '../../produto';
import { ProdutoService } from '../../produto.service';
import { fichaDoProduto } from './ficha-do-produto';
import { planilhaDoCardapio } from './planilha-do-cardapio';

addIcons({
  checkmarkCircleOutline,
  copyOutline,
  hourglassOutline,
  paperPlaneOutline,
  pauseCircleOutline,
  restaurantOutline,
});

/**
 * The satisfies clause ties the keys to foraPor: a new reason without a text here does not
 * compile.
 */
const FORA_POR = {
  hora: 'fora do horário de venda',
  categoria: 'com a categoria',
  estoque: 'acabou no estoque',
} satisfies Record<NonNullable<Produto['foraPor']>, string>;

/** Every product of the business by name, whatever its category and wherever it is sold. */
@Component({
  selector: 'page-produtos',
  imports: [BotaoExportar, FotoAmpliavel, IonIcon, PARTES_DA_LISTA],
  templateUrl: './produtos.page.html',
  styleUrl: './produtos.page.scss',
})
export class ProdutosPage {
  private readonly produtoService = inject(ProdutoService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly ativacaoService = inject(AtivacaoService);
  private readonly acaoService = inject(AcaoService);
  private readonly estoqueService = inject(EstoqueService);
  /**
   * Has to be made while the page is being constructed, because EstoqueNaLista calls inject() for
   * its own services. The callbacks run later, when quantities or a menu are wanted.
   */
  protected readonly estoque = new EstoqueNaLista<Produto>({
    quantidades: () => this.estoqueService.buscarQuantidadeDisponivelProdutos(),
    insumos: (id) => this.estoqueService.buscarInsumoProdutos(id),
    parametros: (produtoId) => ({ produtoId }),
    ficha: (id) => this.estoqueService.buscarFichaTecnicaProduto(id),
    cabecalho: fichaDoProduto,
    arquivo: 'Ficha-Tecnica-Produto-Varu.xlsx',
  });

  private readonly usuario = toSignal(inject(AuthService).usuario$);
  /** The others only look. */
  protected readonly gerencia = computed(() => this.usuario()?.tipo === TipoUsuario.gerencia);

  /** Those that customers see. */
  private readonly categorias = toSignal(inject(CategoriaService).buscarAtivos().pipe(avisarFalha()));
  /**
   * Undefined until the first read arrives, which is not the same as an empty list. toSorted
   * copies, so the array that the service emitted keeps its order.
   */
  private readonly todos = toSignal(
    this.produtoService.buscarTodos().pipe(
      map((produtos) => produtos.toSorted(porNome)),
      avisarFalha(),
    ),
  );
  protected readonly produtos = new Lista(this.todos, (produtos, digitado) => pesquisarProdutos(digitado, produtos));
  protected readonly dinheiro = dinheiro;

  constructor() {
    quandoHouverTempo(() => this.navegacao.adiantar('EditProdutoPage'));
    // The user is read once, at this moment; if none has arrived yet, the event goes out with a
    // null uid.
    inject(AnalyticsService).enviarEvento(EventoAnalytics.listarProdutos, { uid: this.usuario()?.uid ?? null });
    // The filter drops the undefined from before the first read but lets an empty array through.
    // toObservable and takeUntilDestroyed both need the injection context that the constructor
    // gives.
    const mudancas = toObservable(this.todos).pipe(filter(Boolean), takeUntilDestroyed());
    // This request may overlap with the one from ionViewWillEnter; EstoqueNaLista keeps only the
    // answer to the latest.
    mudancas.subscribe(() => void this.estoque.buscarQuantidadeDisponivelEstoque());
  }

  /**
   * The first case that fits wins, so the order matters: a hidden category is named before missing
   * option items, and foraPor before desativado.
   */
  protected situacao(produto: Produto): string {
    const { on, desativado, foraPor, categoria } = produto;
    // As every new category is.
    const escondido = categoria && this.categorias()?.every(({ id }) => id !== categoria.id);
    // Until the categories are read, escondido is undefined and the product passes as not hidden.
    // If no category is active, every() is true on the empty list, so a product with a category
    // counts as hidden; one without a category never does.
    if (on && escondido) return 'Ativado (a categoria está desativada)';
    if (on) return podeSerPedido(produto) ? 'Ativado' : 'Fora do cardápio (faltam itens nas opções)';
    // For example, foraPor 'estoque' gives "Desativado (acabou no estoque)".
    if (foraPor) return `Desativado (${FORA_POR[foraPor]})`;
    // A product that is off without a stored reason also reads as temporary.
    return desativado === 'permanente' ? 'Desativado (permanente)' : 'Desativado (temporário)';
  }

  /** Also when a screen has been left that changed the stock. */
  ionViewWillEnter(): void {
    void this.estoque.buscarQuantidadeDisponivelEstoque();
  }

  protected async abrir(): Promise<void> {
    await this.navegacao.abrir('EditProdutoPage');
  }

  protected async exportarExcel(): Promise<void> {
    // The list is read when this function runs, not when the export is asked for, and it holds
    // what the search has found. Before the first read it falls back to an empty list.
    const exportar = () => salvarPlanilha('Produtos-Varu.xlsx', planilhaDoCardapio(this.produtos.encontrados() ?? []));
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.exportarCardapio, () =>
      this.acaoService.executar(exportar, 'Falha ao exportar'),
    );
  }

  protected async abrirOpcoes(produto: Produto): Promise<void> {
    const { id, nome } = produto;
    // The stock entries are awaited while the arguments are being built, so the menu opens only
    // after they are settled. They are empty when stock is not activated or gave no answer, and
    // the other entries still appear.
    await this.menuDaLinha.abrirCom(
      { subtitulo: nome },
      ...this.alterarStatus(produto),
      {
        texto: 'Duplicar produto',
        icone: 'copy-outline',
        // Hands over the whole product under a key of its own, where editing passes just the id.
        abrir: () => this.navegacao.abrir('EditProdutoPage', { produtoDuplicado: produto }),
      },
      ...(await this.estoque.entradas(produto)),
      editar(() => this.navegacao.abrir('EditProdutoPage', { id })),
      excluir(() => this.produtoService.excluir(id), 'Aviso', 'Deseja excluir o produto?'),
    );
  }

  /** What has run out goes off without a question: it happens in the middle of the evening. */
  private alterarStatus({ id, nome, on }: Produto): EntradaDoMenu[] {
    const { ativacaoService, produtoService } = this;
    const desativar = (motivo: MotivoDesativado) => produtoService.atualizarStatus(id, false, motivo);
    // A product that is on gets two ways to go off; one that is off gets only the way back.
    if (on) {
      return [
        {
          texto: 'Esgotado até fechar o caixa',
          icone: 'hourglass-outline',
          abrir: () => ativacaoService.desativar(nome, () => desativar('temporario')),
        },
        {
          texto: 'Desativar',
          icone: 'pause-circle-outline',
          // The function is passed as it is because the reason is filled in by
          // perguntarEDesativar, whereas the entry above fixes it to 'temporario'.
          abrir: () => ativacaoService.perguntarEDesativar(nome, desativar),
        },
      ];
    }
    // No reason goes along when switching on.
    const ativar = () => produtoService.atualizarStatus(id, true);
    return [{ texto: 'Ativar', icone: 'checkmark-circle-outline', abrir: () => ativacaoService.ativar(nome, ativar) }];
  }
}
