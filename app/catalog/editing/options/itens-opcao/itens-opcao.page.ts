/*
 * Lists the option items with search, stock, export and a menu of actions for each row. Items,
 * groups and products come in as signals, from which the page computes the names of the groups and
 * products that have an item and the items used in flavour groups. Those computed values decide
 * what the row menu offers, and the groups also decide whether an item may be deleted. Stock
 * quantities are fetched separately, whenever the item list changes and whenever the page is
 * entered.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { addIcons } from 'ionicons';
import { listOutline, pricetagOutline } from 'ionicons/icons';
import { filter, firstValueFrom } from 'rxjs';
import { AuthService } from '../../../../accounts/auth.service';
import { SenhaAdmService } from '../../../../accounts/senha-adm.service';
import { TipoUsuario } from '../../../../accounts/usuario';
import { AcaoSenhaAdm } from '../../../../core/business-document/local';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { dinheiro, dinheiroDigitado } from '../../../../core/dinheiro';
import { BotaoExportar } from '../../../../core/export/botao-exportar';
import { salvarPlanilha } from '../../../../core/export/exportar';
import { tabela, type Coluna } from '../../../../core/export/tabela';
import { Lista } from '../../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../../core/lists/partes-da-lista';
import { procurarPor } from '../../../../core/lists/procurar-por';
import { AcaoService } from '../../../../core/messages/acao.service';
import { MsgService } from '../../../../core/messages/msg.service';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { EstoqueService } from '../../../../stock/estoque.service';
import { entradaDeVenda } from '../../../entrada-de-venda';
import { EstoqueNaLista } from '../../stock/estoque-na-lista';
import { ItemOpcaoService } from '../../../item-opcao.service';
import { OpcoesProdutoService } from '../../../opcoes-produto.service';
import { gruposDe, itensDo, type ItemOpcao, type OpcaoProduto } from '../../../produto';
import { ProdutoService } from '../../../produto.service';
import { nomesPorId } from '../nomes-por-id';
import { impedimentoDaExclusao } from './impedimento-da-exclusao';

// Ionicons finds an icon by name only after it has been registered; the row menu below refers to
// these two as list-outline and pricetag-outline.
addIcons({ listOutline, pricetagOutline });

const COLUNAS: Coluna<ItemOpcao>[] = [
  { titulo: 'ID', valor: ({ id }) => id },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Ativado', valor: ({ on }) => Boolean(on) },
  { titulo: 'Preço', valor: ({ preco }) => preco },
  { titulo: 'Preço para consumir', valor: ({ precoConsumo }) => precoConsumo, opcional: true },
  { titulo: 'Detalhes', valor: ({ detalhes }) => detalhes || null, opcional: true },
];

const porNome = procurarPor<ItemOpcao>(({ nome }) => [nome]);
const idsDe = (opcao: OpcaoProduto) => itensDo(opcao).map(({ id }) => id);

/** The items that several option groups can have, with the groups and products where each stands. */
@Component({
  selector: 'page-itens-opcao',
  imports: [BotaoExportar, PARTES_DA_LISTA],
  templateUrl: './itens-opcao.page.html',
})
export class ItensOpcaoPage {
  private readonly itemOpcaoService = inject(ItemOpcaoService);
  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly estoqueService = inject(EstoqueService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);

  private readonly usuario = toSignal(inject(AuthService).usuario$);
  protected readonly dinheiro = dinheiro;
  /**
   * False as long as the user has not arrived, so nothing meant for managers shows up too early.
   */
  protected readonly gerencia = computed(() => this.usuario()?.tipo === TipoUsuario.gerencia);

  private readonly todos = toSignal(this.itemOpcaoService.listar().pipe(avisarFalha()));
  /**
   * Fewer than three characters, not counting spaces at the ends, do not filter: "ov" leaves the
   * whole list, "ovo" searches the names.
   */
  protected readonly itens = new Lista(this.todos, (itens, digitado) =>
    digitado.trim().length < 3 ? itens : porNome(itens, digitado),
  );
  /**
   * Undefined until the first answer comes. The computed values below have to cope with that, and
   * permitirExcluir fetches the groups itself in that case.
   */
  private readonly opcoes = toSignal(this.opcoesProdutoService.buscarTodos().pipe(avisarFalha()));
  private readonly produtos = toSignal(inject(ProdutoService).buscarComOpcoes().pipe(avisarFalha()));
  /** The names of the groups, and of the products, by the id of an item that they have. */
  protected readonly itemOpcoes = computed(() => nomesPorId(this.opcoes(), idsDe));
  /**
   * A product holds its own copies of the groups, so its item ids are gathered across all of them.
   */
  protected readonly itemProdutos = computed(() =>
    nomesPorId(this.produtos(), (produto) => gruposDe(produto).flatMap(idsDe)),
  );
  /** These cost something else in each size. */
  protected readonly usadosEmSabor = computed(
    () => new Set((this.opcoes() ?? []).filter(({ sabor }) => sabor).flatMap(idsDe)),
  );

  /**
   * The stock helper is shared with other kinds of entries, so it gets what is particular to items
   * from here: the queries, the itemId parameter, and the heading and file name of the exported
   * sheet.
   */
  protected readonly estoque = new EstoqueNaLista<ItemOpcao>({
    quantidades: () => this.estoqueService.buscarQuantidadeDisponivelItens(),
    insumos: (id) => this.estoqueService.buscarInsumoItens(id),
    parametros: (itemId) => ({ itemId }),
    ficha: (id) => this.estoqueService.buscarFichaTecnicaItem(id),
    cabecalho: ({ nome, preco, detalhes }, { dataUltimaAtualizacao }) => ({
      titulo: `Ficha Técnica Item - ${nome}`,
      dados: {
        'Nome:': nome,
        'Preço:': dinheiroDigitado(preco),
        'Unidade de Medida:': 'Unidade',
        'Data da Última Alteração:': dataUltimaAtualizacao,
      },
      detalhes,
      preco,
    }),
    arquivo: 'Ficha-Tecnica-Item-Varu.xlsx',
  });

  constructor() {
    // toObservable and takeUntilDestroyed need an injection context, which the constructor
    // provides. The filter skips the undefined from before the first list; an empty list is truthy
    // and passes.
    const mudancas = toObservable(this.todos).pipe(filter(Boolean), takeUntilDestroyed());
    mudancas.subscribe(() => void this.estoque.buscarQuantidadeDisponivelEstoque());
  }

  /** Also when a screen has been left that changed the stock. */
  ionViewWillEnter(): void {
    // Ionic keeps a page alive beneath the one opened on top of it, so the constructor does not
    // run again on the way back.
    void this.estoque.buscarQuantidadeDisponivelEstoque();
  }

  protected async abrir(): Promise<void> {
    await this.navegacao.abrir('EditItemOpcaoPage');
  }

  protected async abrirOpcoes(item: ItemOpcao): Promise<void> {
    const { id, nome, on } = item;
    // Built up front but put into the menu only for an item that some flavour group has, since
    // there its price differs by size.
    const alterarPreco = {
      texto: 'Alterar Preço',
      icone: 'pricetag-outline',
      abrir: () => this.navegacao.abrirModal('AlterarPrecoItemPage', { item }),
    };
    // The stock entries are awaited before the menu opens, as they are part of its arguments.
    await this.menuDaLinha.abrirCom(
      { subtitulo: nome },
      {
        texto: 'Associar/Remover opções',
        icone: 'list-outline',
        abrir: () => this.navegacao.abrirModal('AdicionarItemOpcoesPage', { itemOpcao: item }),
      },
      ...(this.usadosEmSabor().has(id) ? [alterarPreco] : []),
      entradaDeVenda({
        nome,
        deQue: 'deste item',
        aVenda: Boolean(on),
        gravar: (aVenda) => this.itemOpcaoService.atualizarStatus(id, aVenda),
        feito: 'Item atualizado com sucesso.',
      }),
      ...(await this.estoque.entradas(item)),
      editar(() => this.navegacao.abrir('EditItemOpcaoPage', { id })),
      {
        ...excluir(() => this.itemOpcaoService.excluir(id), 'Aviso', `Deseja excluir o item ${nome}?`),
        // Added to the entry that excluir builds: the answer of permitirExcluir settles whether
        // the deletion may go ahead.
        permitir: () => this.permitirExcluir(id),
        textoDaFalha: 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte.',
      },
    );
  }

  protected async exportarExcel(): Promise<void> {
    // Wrapped in a function so that the table is built when the export runs, not before the
    // password step. It takes what the search has found, and with no list yet the sheet has no
    // item rows.
    const exportar = () => salvarPlanilha('Itens.xlsx', { Itens: tabela(this.itens.encontrados() ?? [], COLUNAS) });
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.exportarCardapio, () =>
      this.acaoService.executar(exportar, 'Falha ao exportar'),
    );
  }

  /** Groups keep the item, but no other one can get it any more. */
  private async permitirExcluir(id: string): Promise<boolean> {
    // Were a missing list taken for an empty one, the item would seem unused and could be deleted
    // without a question. So the first answer is awaited if the signal has none yet.
    const opcoes = this.opcoes() ?? (await firstValueFrom(this.opcoesProdutoService.buscarTodos()));
    const comItem = opcoes.filter((opcao) => idsDe(opcao).includes(id));
    const impedimento = impedimentoDaExclusao(comItem);
    // Checked before asking, because a group that needs the item rules the deletion out whatever
    // the person says. A group with qntMin 2 and two items blocks it; with three items it does
    // not, and the question follows.
    if (impedimento) {
      this.msgService.exibirAlert('Aviso', impedimento);
      return false;
    }
    // No group has the item, so there is nothing to warn about here.
    if (!comItem.length) return true;
    // Names the groups concerned, one per line, and hands the person's answer back as the
    // permission.
    return this.msgService.perguntar('Cuidado!', comItem.map((opcao) => `• ${opcao.nome}`).join('\n'), {
      subtitulo: 'Este item está sendo utilizado nas opções. Deseja realmente excluir o item?',
      sim: 'Sim, quero excluir',
    });
  }
}
