/*
 * Puts an option item into groups, and into the products' own copies of those groups, in two
 * steps. The first ticks groups, starting with those that have the item; the second ticks, for
 * each chosen group, the products that offer it there. Saving turns these ticks into lists of
 * product ids with and without the item, plus the groups that lose it, and asks SaidaDoCardapio
 * about the effect before anything is written. The ticks of the second step exist only after
 * avancar has created them.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { map } from 'rxjs';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../../core/forms/botao-salvar';
import { Salvamento } from '../../../../core/forms/salvamento';
import { Lista } from '../../../../core/lists/lista';
import { Marcacao } from '../../../../core/lists/marcacao';
import { PARTES_DA_LISTA } from '../../../../core/lists/partes-da-lista';
import { MsgService } from '../../../../core/messages/msg.service';
import { porNome } from '../../../../core/por-nome';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { OpcoesProdutoService } from '../../../opcoes-produto.service';
import { gruposDe, itensDo, type ItemOpcao, type OpcaoProduto, type Produto } from '../../../produto';
import { ProdutoService } from '../../../produto.service';
import { GravacaoDeOpcoes, type EscolhaDoGrupo } from '../gravacao-de-opcoes.service';
import { SaidaDoCardapio } from '../saida-do-cardapio.service';
import { SecaoAMarcar } from '../secao-a-marcar';

/** Which option groups have an item; then which of the products with such a group offer it there. */
@Component({
  selector: 'page-adicionar-item-opcoes',
  imports: [BotaoSalvar, IonCheckbox, PARTES_DA_LISTA, SecaoAMarcar],
  templateUrl: './adicionar-item-opcoes.page.html',
})
export class AdicionarItemOpcoesPage {
  readonly itemOpcao = input.required<ItemOpcao>();

  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly gravacao = inject(GravacaoDeOpcoes);
  private readonly saidaDoCardapio = inject(SaidaDoCardapio);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * The test for changes is a function because marcacao is initialised further down and is not
   * there yet when this line runs.
   */
  private readonly salvamento = new Salvamento(undefined, {}, () => this.marcacao.mudou);

  protected readonly passo = signal<'opcoes' | 'produtos'>('opcoes');
  protected readonly opcoes = toSignal(
    this.opcoesProdutoService.buscarTodos().pipe(
      map((opcoes) => opcoes.toSorted(porNome)),
      avisarFalha(),
    ),
  );
  protected readonly produtos = toSignal(inject(ProdutoService).buscarComOpcoes().pipe(avisarFalha()));
  protected readonly marcacao = new Marcacao<OpcaoProduto>(this.opcoes);
  /** By the id of the group. */
  protected readonly produtosDaOpcao = new Map<string, Marcacao<Produto>>();
  /**
   * The same list serves both steps: every group in the first, only the ticked ones in the second.
   */
  protected readonly lista = new Lista(
    () => (this.passo() === 'produtos' ? this.marcacao.marcados() : this.opcoes()),
    (opcoes, digitado) => this.opcoesProdutoService.pesquisarOpcoesProduto(digitado, opcoes),
  );
  /**
   * Waiting for the products matters: avancar would take missing ones for an empty list and keep
   * that empty starting selection for the group.
   */
  protected readonly podeAvancar = computed(
    () => this.passo() === 'opcoes' && this.marcacao.marcados().length > 0 && Boolean(this.produtos()),
  );

  constructor() {
    // Sets the starting ticks once. The effect destroys itself as soon as the groups are there, so
    // that a later update of them does not overwrite what the staff has ticked. Reading inside
    // untracked keeps the item and the selection from becoming dependencies.
    const comecar = effect(() => {
      const opcoes = this.opcoes();
      if (!opcoes) return;
      comecar.destroy();
      untracked(() => this.marcacao.marcar(opcoes.filter((opcao) => this.temItem(opcao)).map(({ id }) => id)));
    });
  }

  protected avancar(): void {
    for (const { id } of this.marcacao.marcados()) {
      // A group visited before keeps its ticks, so going back and forth between the steps loses
      // nothing.
      if (this.produtosDaOpcao.has(id)) continue;
      const daOpcao = new Marcacao(() =>
        this.produtos()?.filter(({ opcoes }) => opcoes?.some((copia) => copia.id === id)),
      );
      // Who offers the item in one group will want it in another, too.
      const comItem = (this.produtos() ?? []).filter(({ opcoes }) => opcoes?.some((copia) => this.temItem(copia)));
      daOpcao.marcar(comItem.map((produto) => produto.id));
      this.produtosDaOpcao.set(id, daOpcao);
    }
    this.irPara('produtos');
  }

  protected readonly voltar = (): void => this.irPara('opcoes');

  protected async salvar(): Promise<void> {
    const grupos = this.marcacao.marcados().map(({ id }) => this.escolhaDoGrupo(id));
    const comItem = new Set(grupos.flatMap(({ com }) => com));
    // Stops when a group has products, none of them is ticked there, and none of them gets the
    // item through another group either. If group A has P1 and P2, both unticked, and group B has
    // only P3 ticked, the message appears; with P1 ticked in B it does not. A group that no
    // product has passes.
    if (grupos.some(({ com, sem }) => !com.length && sem.length && !sem.some((id) => comItem.has(id)))) {
      this.msgService.exibirToast('Há produtos que não tem o item ativo em nenhuma opção que ele pertence.');
      return;
    }
    // Groups that have the item but lost their tick. They are not among the chosen groups, so they
    // travel separately as ids.
    const desmarcados = (this.opcoes() ?? []).filter((opcao) => this.temItem(opcao) && !this.marcacao.tem(opcao));
    const semItem = desmarcados.map(({ id }) => id);
    // Asked with the products as they are and as they would be. A refusal leaves everything
    // unsaved.
    if (!(await this.saidaDoCardapio.aceitar(this.semOsTirados(grupos, semItem)))) return;
    const item = this.itemOpcao();
    // Worked out before saving, because opcoes follows the stored groups and might already show
    // the item there afterwards.
    const novoSabor = this.marcacao.marcados().some((opcao) => opcao.sabor && !this.temItem(opcao));
    const salvou = await this.salvamento.salvar(() => this.gravacao.associarItem(item.id, grupos, semItem));
    // A flavour costs something else in each size.
    if (salvou && novoSabor) await this.navegacao.abrirModal('AlterarPrecoItemPage', { item });
  }

  private escolhaDoGrupo(id: string): EscolhaDoGrupo {
    // Relies on avancar having created a selection for every ticked group, so salvar belongs to
    // the second step.
    const daOpcao = this.produtosDaOpcao.get(id)!;
    const ids = (produtos: Produto[] = []) => produtos.map((produto) => produto.id);
    return {
      id,
      com: ids(daOpcao.marcados()),
      sem: ids(daOpcao.itens()?.filter((produto) => !daOpcao.tem(produto))),
    };
  }

  /** Each product beside itself without the item where that is taken out. */
  private semOsTirados(grupos: EscolhaDoGrupo[], semItem: string[]): [Produto, Produto][] {
    const { id: item } = this.itemOpcao();
    // The item leaves a product's copy of a group in two cases: the whole group gives it up, or
    // the group keeps it and this product is unticked there.
    const tirado = (produto: Produto, grupo: string) =>
      semItem.includes(grupo) || grupos.some(({ id, sem }) => id === grupo && sem.includes(produto.id));
    return (this.produtos() ?? []).map((produto) => {
      // Copies are built, not changed in place, since the first half of each pair must still show
      // the product with the item.
      const opcoes = gruposDe(produto).map((copia) =>
        tirado(produto, copia.id) ? { ...copia, itens: itensDo(copia).filter(({ id }) => id !== item) } : copia,
      );
      return [produto, { ...produto, opcoes }];
    });
  }

  private temItem({ itens }: OpcaoProduto): boolean {
    return Boolean(itens?.some(({ id }) => id === this.itemOpcao().id));
  }

  private irPara(passo: 'opcoes' | 'produtos'): void {
    // A search text left from the first step would hide ticked groups in the second, so it is
    // cleared on each change of step.
    this.lista.busca.set('');
    this.passo.set(passo);
  }
}
