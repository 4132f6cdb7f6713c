/*
 * Lists the option groups by name and offers the actions on each. Two streams become signals, the
 * groups and the products that have options: the searchable list is built on the first, and the
 * product names beside each group come from the second. The menu of a row either opens another
 * page with the group or its id, or has the service change the status or delete. Deleting first
 * consults the products, and the export passes through the administrator password before a
 * workbook is made.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { copyOutline, fastFoodOutline, swapVerticalOutline } from 'ionicons/icons';
import { firstValueFrom, map } from 'rxjs';
import { AuthService } from '../../../../accounts/auth.service';
import { SenhaAdmService } from '../../../../accounts/senha-adm.service';
import { TipoUsuario } from '../../../../accounts/usuario';
import { AcaoSenhaAdm } from '../../../../core/business-document/local';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { dinheiro } from '../../../../core/dinheiro';
import { BotaoExportar } from '../../../../core/export/botao-exportar';
import { salvarPlanilha } from '../../../../core/export/exportar';
import { Lista } from '../../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../../core/lists/partes-da-lista';
import { AcaoService } from '../../../../core/messages/acao.service';
import { MsgService } from '../../../../core/messages/msg.service';
import { porNome } from '../../../../core/por-nome';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { entradaDeVenda } from '../../../entrada-de-venda';
import { OpcoesProdutoService } from '../../../opcoes-produto.service';
import { gruposDe, itensDo, type OpcaoProduto } from '../../../produto';
import { ProdutoService } from '../../../produto.service';
import { nomesPorId } from '../nomes-por-id';
import { planilhaDasOpcoes } from './planilha-das-opcoes';

addIcons({ copyOutline, fastFoodOutline, swapVerticalOutline });

/** The option groups by name, each with its items and the products that have it. */
@Component({
  selector: 'page-opcoes-produto',
  imports: [BotaoExportar, IonButton, PARTES_DA_LISTA],
  templateUrl: './opcoes-produto.page.html',
})
export class OpcoesProdutoPage {
  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly produtoService = inject(ProdutoService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);

  private readonly usuario = toSignal(inject(AuthService).usuario$);
  /**
   * While no user has arrived yet this is false, so nothing reserved for `gerencia` shows early.
   */
  protected readonly gerencia = computed(() => this.usuario()?.tipo === TipoUsuario.gerencia);

  /**
   * Undefined until the groups first arrive. `toSorted` makes a new array, so the one that the
   * service emitted keeps its order.
   */
  private readonly todas = toSignal(
    this.opcoesProdutoService.buscarTodos().pipe(
      map((opcoes) => opcoes.toSorted(porNome)),
      avisarFalha(),
    ),
  );
  protected readonly opcoes = new Lista(this.todas, (opcoes, digitado) =>
    this.opcoesProdutoService.pesquisarOpcoesProduto(digitado, opcoes),
  );
  /**
   * Undefined until the products arrive. The names by group then read as an empty map, whereas
   * `permitirExcluir` has to wait, because for it "not loaded" and "no product" must not be the
   * same.
   */
  private readonly produtos = toSignal(this.produtoService.buscarComOpcoes().pipe(avisarFalha()));
  /** The names of the products by the id of a group that they have. */
  protected readonly opcaoProdutos = computed(() =>
    nomesPorId(this.produtos(), (produto) => gruposDe(produto).map(({ id }) => id)),
  );

  protected itensDe(opcao: OpcaoProduto): string {
    return itensDo(opcao)
      .map(({ nome, preco }) => `${nome} (${dinheiro(preco)})`)
      .join(', ');
  }

  protected async abrir(): Promise<void> {
    await this.navegacao.abrir('EditOpcoesProdutoPage', { adicionarProduto: true });
  }

  protected async abrirItens(): Promise<void> {
    await this.navegacao.abrir('ItensOpcaoPage');
  }

  /**
   * The actions are closures over this group, so each acts on the group as it stood when the menu
   * was opened.
   */
  protected async abrirOpcoes(opcao: OpcaoProduto): Promise<void> {
    const { id, nome, on } = opcao;
    await this.menuDaLinha.abrirCom(
      { subtitulo: nome },
      {
        texto: 'Associar/Remover produtos',
        icone: 'fast-food-outline',
        // This page takes the whole group under `opcao`; the one that orders the items takes only
        // the id under the same name.
        abrir: () => this.navegacao.abrirModal('AdicionarOpcaoProdutosPage', { opcao }),
      },
      entradaDeVenda({
        nome,
        deQue: 'desta opção',
        aVenda: on !== false,
        // A group without `on` counts as on sale, since only an explicit `false` takes it off.
        gravar: (aVenda) => this.opcoesProdutoService.atualizarStatus(id, aVenda),
        feito: 'Opção atualizada com sucesso.',
      }),
      {
        texto: 'Duplicar opção',
        icone: 'copy-outline',
        // The group goes along as `duplicado` and without an `id`, which is what sets this apart
        // from editing, where only the `id` is passed.
        abrir: () => this.navegacao.abrir('EditOpcoesProdutoPage', { duplicado: opcao, adicionarProduto: true }),
      },
      {
        texto: 'Ordenar itens',
        icone: 'swap-vertical-outline',
        abrir: () => this.navegacao.abrir('OrdenaItensOpcaoPage', { opcao: id }),
      },
      editar(() => this.navegacao.abrir('EditOpcoesProdutoPage', { id, adicionarProduto: true })),
      {
        ...excluir(() => this.opcoesProdutoService.excluir(id), 'Aviso', `Deseja excluir a opção ${nome}?`),
        // Set after the spread, so that this check stands whatever `excluir` returns.
        permitir: () => this.permitirExcluir(id),
      },
    );
  }

  /** With the group its copies go out of the products. */
  private async permitirExcluir(id: string): Promise<boolean> {
    // Falls back to a fetch of its own when the signal is still empty. Counting an absent list as
    // zero would skip the question.
    const produtos = this.produtos() ?? (await firstValueFrom(this.produtoService.buscarComOpcoes()));
    // Counts products and not copies: a product with the same group twice adds one.
    const quantos = produtos.filter(({ opcoes }) => opcoes?.some((copia) => copia.id === id)).length;
    if (!quantos) return true;
    // With 3 products the text is "3 produtos possuem esta opção", with 1 it is "Um produto possui
    // esta opção"; zero has already returned without a question.
    const subtitulo = quantos > 1 ? `${quantos} produtos possuem esta opção` : 'Um produto possui esta opção';
    return this.msgService.perguntar('Cuidado', 'Deseja excluir mesmo assim?', { subtitulo, sim: 'Excluir opção' });
  }

  protected async exportarExcel(): Promise<void> {
    // Kept as a function so that the groups are read when the export runs, not when the password
    // is asked for. Before they load, the workbook is made from an empty list.
    const exportar = () => salvarPlanilha('Opções no Produto.xlsx', planilhaDasOpcoes(this.opcoes.encontrados() ?? []));
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.exportarCardapio, () =>
      this.acaoService.executar(exportar, 'Falha ao exportar'),
    );
  }
}
