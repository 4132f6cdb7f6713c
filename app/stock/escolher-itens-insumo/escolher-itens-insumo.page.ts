/*
 * Feeds all option items into EscolherVarios, which does the searching, the ticking and the
 * handing back.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ItemOpcaoService } from '../../catalog/item-opcao.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { EscolherVarios } from '../escolher-varios';

/** Ticks option items, those of `itensOpcaoAtivos` beforehand. */
@Component({
  selector: 'page-escolher-itens-insumo',
  imports: [EscolherVarios],
  template: `
    <escolher-varios
      titulo="Escolher Itens"
      vazia="Não há nenhum item cadastrado"
      semResultado="Nenhum item correspondente a pesquisa"
      [registros]="todosItens()"
      [ativos]="itensOpcaoAtivos()"
    />
  `,
})
export class EscolherItensInsumoPage {
  readonly itensOpcaoAtivos = input<string[]>([]);
  /**
   * toSignal subscribes at construction and unsubscribes with the page. Until the first answer the
   * signal is undefined, which EscolherVarios accepts as records that have not come yet.
   */
  protected readonly todosItens = toSignal(inject(ItemOpcaoService).buscarTodos().pipe(avisarFalha()));
}
