/*
 * Lets the user mark the products that have the option group `opcao`, then choose for each of them
 * the items it offers and the place of the group, and stores the products that change by this.
 * When the products arrive, those that already have a copy of the group are marked.
 * selecionarItensOpcao then gives each marked product item marks of its own, and salvar reads both
 * kinds of marks and the chosen places. It has to run before salvar, which expects item marks for
 * each marked product. Both steps share one searchable list.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { map } from 'rxjs';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { iguais } from '../../../../core/data/mesmo-conteudo';
import { BotaoSalvar } from '../../../../core/forms/botao-salvar';
import { Salvamento } from '../../../../core/forms/salvamento';
import { Lista } from '../../../../core/lists/lista';
import { Marcacao } from '../../../../core/lists/marcacao';
import { PARTES_DA_LISTA } from '../../../../core/lists/partes-da-lista';
import { MsgService } from '../../../../core/messages/msg.service';
import { porNome } from '../../../../core/por-nome';
import { pesquisarProdutos } from '../../../pesquisar-produtos';
import { gruposDe, type ItemOpcao, type OpcaoProduto, type Produto } from '../../../produto';
import { ProdutoService } from '../../../produto.service';
import { colocarGrupo } from '../copia-do-grupo';
import { GravacaoDeOpcoes, type EscolhaDoProduto } from '../gravacao-de-opcoes.service';
import { SaidaDoCardapio } from '../saida-do-cardapio.service';
import { SecaoAMarcar } from '../secao-a-marcar';

/** Which products have an option group, and at which place; then what each of them offers of it. */
@Component({
  selector: 'page-adicionar-opcao-produtos',
  imports: [BotaoSalvar, IonCheckbox, IonSelect, IonSelectOption, PARTES_DA_LISTA, SecaoAMarcar],
  templateUrl: './adicionar-opcao-produtos.page.html',
})
export class AdicionarOpcaoProdutosPage {
  readonly opcao = input.required<OpcaoProduto>();
  /** Offers the group's new items to the products that have it, and nothing else. */
  readonly novosItensOpcao = input(false);

  private readonly gravacao = inject(GravacaoDeOpcoes);
  private readonly saidaDoCardapio = inject(SaidaDoCardapio);
  private readonly msgService = inject(MsgService);
  /**
   * The arrow reads marcacao only when it is called, because that field is initialised further
   * down.
   */
  private readonly salvamento = new Salvamento(undefined, {}, () => this.marcacao.mudou);

  protected readonly passo = signal<'produtos' | 'itens'>('produtos');
  /**
   * Undefined until the first answer, which is what the effect in the constructor waits for.
   */
  protected readonly produtos = toSignal(
    inject(ProdutoService)
      .buscarTodos()
      .pipe(
        map((produtos) => produtos.toSorted(porNome)),
        avisarFalha(),
      ),
  );
  protected readonly marcacao = new Marcacao<Produto>(this.produtos);
  /** By the id of the product. */
  protected readonly itens = new Map<string, Marcacao<ItemOpcao>>();
  /**
   * By the id of the product, and only where somebody has picked a place. Without an entry
   * colocarGrupo leaves the group where it is, or puts a new one at the end.
   */
  protected readonly posicoes = signal<Record<string, number>>({});
  protected readonly lista = new Lista(
    () => (this.passo() === 'itens' ? this.marcacao.marcados() : this.produtos()),
    (produtos, digitado) => pesquisarProdutos(digitado, produtos),
  );
  /** The product that would offer nothing of the group. */
  protected readonly semItem = signal<string | undefined>(undefined);
  protected readonly podeAvancar = computed(() => this.passo() === 'produtos' && this.marcacao.marcados().length > 0);

  constructor() {
    // The effect ends itself with the first list of products, so a later emission does not
    // overwrite what has been marked by then. It runs after the constructor, when `comecar` is
    // assigned and the inputs are set.
    const comecar = effect(() => {
      const produtos = this.produtos();
      if (!produtos) return;
      comecar.destroy();
      untracked(() => {
        this.marcacao.marcar(produtos.filter((produto) => this.copiaDe(produto)).map(({ id }) => id));
        if (this.novosItensOpcao()) this.selecionarItensOpcao();
      });
    });
  }

  protected selecionarItensOpcao(): void {
    for (const produto of this.marcacao.marcados()) {
      // Whoever goes back and forth between the steps keeps the items already chosen for a
      // product.
      if (this.itens.has(produto.id)) continue;
      // The choice is among the items the group has now, while the marks come from the copy. With
      // a copy of a and b and a group of a, b and c, c is shown unmarked.
      const doProduto = new Marcacao(() => this.opcao().itens);
      // A product that is to have the group offers all of it, until somebody takes something away.
      doProduto.marcar((this.copiaDe(produto) ?? this.opcao()).itens?.map(({ id }) => id) ?? []);
      this.itens.set(produto.id, doProduto);
    }
    this.irPara('itens');
  }

  protected readonly voltar = (): void => this.irPara('produtos');

  protected posicaoAtual(produto: Produto): number {
    // The stored place, counted from 1: 2 for a group between two others, and 3 for a product with
    // two other groups that does not have this one yet. indexOf compares by identity, so gruposDe
    // has to hand out the very objects in `opcoes`.
    const copia = this.copiaDe(produto);
    const opcoes = gruposDe(produto);
    return copia ? opcoes.indexOf(copia) + 1 : opcoes.length + 1;
  }

  protected getPosicoes(produto: Produto): number[] {
    // Two other groups give 1, 2 and 3, whether or not the product already has this one.
    const outras = gruposDe(produto).filter(({ id }) => id !== this.opcao().id);
    return [...outras, this.opcao()].map((_, i) => i + 1);
  }

  protected mudarPosicao({ id }: Produto, posicao: number): void {
    this.posicoes.update((posicoes) => ({ ...posicoes, [id]: posicao }));
  }

  protected async salvar(): Promise<void> {
    // Unmarked products take part too: their empty list of items is what makes colocarGrupo remove
    // the group.
    const escolhas = (this.produtos() ?? []).map((produto): EscolhaDoProduto & { produto: Produto } => ({
      id: produto.id,
      itens: this.marcacao.tem(produto)
        ? this.itens
            .get(produto.id)!
            .marcados()
            .map(({ id }) => id)
        : [],
      posicao: this.posicoes()[produto.id],
      produto,
    }));
    const vazio = escolhas.find(({ produto, itens }) => this.marcacao.tem(produto) && !itens.length);
    this.semItem.set(vazio?.id);
    if (vazio) {
      // With a text still in the search, the product named by semItem might not be in the list.
      this.lista.busca.set('');
      this.msgService.exibirToast('Selecione pelo menos 1 item em todos os produtos.');
      return;
    }
    const mudadas = escolhas.filter((escolha) => this.muda(escolha.produto, escolha));
    const comGrupo = mudadas.map(({ produto, itens, posicao }): [Produto, Produto] => {
      const opcoes = colocarGrupo(gruposDe(produto), this.opcao(), itens, posicao);
      // Getting items switches `aceitaOpcoes` on; losing the group does not switch it off.
      return [produto, { ...produto, opcoes, aceitaOpcoes: produto.aceitaOpcoes || itens.length > 0 }];
    });
    if (!(await this.saidaDoCardapio.aceitar(comGrupo))) return;
    // The product was only needed for comparing and asking; what is stored is the choice by id.
    const mudancas = mudadas.map(({ produto: _, ...escolha }) => escolha);
    await this.salvamento.salvar(() => this.gravacao.associarProdutos(this.opcao().id, mudancas));
  }

  /** Most products stay as they are, and need not be read again. */
  private muda(produto: Produto, { itens, posicao }: EscolhaDoProduto): boolean {
    // For a product without the group and without chosen items, colocarGrupo returns the same
    // list, so nothing is written.
    const opcoes = gruposDe(produto);
    return (
      (itens.length > 0 && !produto.aceitaOpcoes) || !iguais(colocarGrupo(opcoes, this.opcao(), itens, posicao), opcoes)
    );
  }

  private copiaDe({ opcoes }: Produto): OpcaoProduto | undefined {
    return opcoes?.find(({ id }) => id === this.opcao().id);
  }

  private irPara(passo: 'produtos' | 'itens'): void {
    // A text typed for one step would otherwise go on filtering the products of the other.
    this.lista.busca.set('');
    this.passo.set(passo);
  }
}
