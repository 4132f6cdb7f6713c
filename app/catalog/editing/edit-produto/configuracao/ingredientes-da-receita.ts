/*
 * Shows the recipe and changes it through a modal for adding, counters for quantities and a list
 * that can be reordered. Changes are written by mudar, which gives the form control a new array
 * instead of altering the one it holds. The template's lists therefore work on the values of the
 * injected EdicaoDoProduto.
 */
import { Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { editar } from '../../../../core/forms/edicao';
import { ContadorQnt } from '../../../../core/forms/contador-qnt';
import { MsgService } from '../../../../core/messages/msg.service';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import type { ItemIngrediente } from '../../../ingrediente';
import { EdicaoDoProduto } from '../edicao-do-produto';
import { usaIngredientes } from '../problema-do-produto';
import { ListaDoProduto } from './lista-do-produto';

/** What the product is made of, and whether customers may have more added. */
@Component({
  selector: 'ingredientes-da-receita',
  imports: [ContadorQnt, IonButton, IonToggle, ListaDoProduto, ReactiveFormsModule],
  templateUrl: './ingredientes-da-receita.html',
  styleUrl: './linhas-do-produto.scss',
})
export class IngredientesDaReceita {
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  protected readonly edicao = inject(EdicaoDoProduto);
  /**
   * The control itself is kept, not its value, so each method reads the list as it stands at that
   * moment, also after waiting for a modal or a question.
   */
  private readonly ingredientes = this.edicao.form.controls.ingredientes;

  protected readonly usados = computed(() => usaIngredientes(this.edicao.categoria(), this.edicao.config()));
  protected readonly nome = ({ ingrediente }: ItemIngrediente): string => ingrediente.nome;

  protected mudar(ingredientes: ItemIngrediente[]): void {
    editar(this.ingredientes, ingredientes);
  }

  protected async escolherIngredientes(): Promise<void> {
    const produto = { categoria: this.edicao.categoria(), ingredientes: this.ingredientes.value };
    const escolha = await this.navegacao.abrirModal<'EscolhaIngredientePage', { ingredientes: ItemIngrediente[] }>(
      'EscolhaIngredientePage',
      { produto },
    );
    // The modal's picks are appended to the present list, so existing ingredients keep their place
    // and quantity. A dismissed modal or an empty pick changes nothing.
    if (escolha?.ingredientes.length) this.mudar([...this.ingredientes.value, ...escolha.ingredientes]);
  }

  /** The last unit is not taken away without a question. */
  protected async contar(item: ItemIngrediente, diferenca: 1 | -1): Promise<void> {
    const qnt = item.qnt + diferenca;
    // Rows are matched by object identity, so the item must come from the current list. From 2, a
    // step of -1 stores 1; from 1 it gives 0, which is falsy and leads to the question instead.
    if (qnt) this.mudar(this.ingredientes.value.map((outro) => (outro === item ? { ...item, qnt } : outro)));
    else if (await this.msgService.perguntar('Aviso', 'Excluir ingrediente do produto?')) {
      this.mudar(this.ingredientes.value.filter((outro) => outro !== item));
    }
  }
}
