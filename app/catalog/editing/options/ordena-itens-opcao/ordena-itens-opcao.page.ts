/*
 * Loads the group whose id the page receives, lets its items be moved, and saves the new order.
 * `guardados` holds the stored order and `itens` the one on screen, which starts from it.
 * Comparing the two tells whether there is something to save.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { switchMap } from 'rxjs';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../../core/forms/botao-salvar';
import { Salvamento } from '../../../../core/forms/salvamento';
import { emOrdem } from '../../../../core/lists/em-ordem';
import { LinhasEmOrdem } from '../../../../core/lists/linhas-em-ordem';
import { CabecalhoTela } from '../../../../core/screens/cabecalho-tela';
import { OpcoesProdutoService } from '../../../opcoes-produto.service';
import type { ItemOpcao } from '../../../produto';
import { GravacaoDeOpcoes } from '../gravacao-de-opcoes.service';

/** The order in which customers see the items of an option group. */
@Component({
  selector: 'page-ordena-itens-opcao',
  imports: [BotaoSalvar, CabecalhoTela, IonContent, LinhasEmOrdem],
  templateUrl: './ordena-itens-opcao.page.html',
})
export class OrdenaItensOpcaoPage {
  /** Id of the group. */
  readonly opcao = input.required<string>();

  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly gravacao = inject(GravacaoDeOpcoes);
  /**
   * Compares the arrays by identity, not by content. The function reads fields that are set up
   * further down, so it can only be called once the page is constructed.
   */
  private readonly salvamento = new Salvamento(
    undefined,
    { feito: 'Os itens foram ordenados com sucesso.', tituloDaFalha: 'Falha ao ordenar' },
    () => this.itens() !== this.guardados(),
  );

  /**
   * When the id changes, `switchMap` lets go of the previous group, so a late answer for it can't
   * replace the new one.
   */
  protected readonly grupo = toSignal(
    toObservable(this.opcao).pipe(
      switchMap((id) => this.opcoesProdutoService.buscarPorId(id)),
      avisarFalha(),
    ),
  );
  /**
   * Undefined until the group is there; a group without items gives an ordered empty list. As a
   * `computed` it keeps one array until the group changes, which the comparison by identity needs.
   */
  private readonly guardados = computed(() => {
    const grupo = this.grupo();
    return grupo && this.opcoesProdutoService.ordenarItens(grupo.itens ?? []);
  });
  protected readonly itens = emOrdem(this.guardados);
  protected readonly nome = ({ nome }: ItemOpcao): string => nome;

  protected async salvarOrdem(): Promise<void> {
    // Only the ids are sent, and their position is the order.
    const ids = (this.itens() ?? []).map(({ id }) => id);
    await this.salvamento.salvar(() => this.gravacao.ordenarItens(this.opcao(), ids));
  }
}
