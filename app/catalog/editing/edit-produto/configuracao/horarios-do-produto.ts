/*
 * Lists the chosen opening periods and lets a modal replace them. The modal receives the current
 * selection and the product's name, and its answer goes back into the form of the injected
 * EdicaoDoProduto, from whose values the template draws the list.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { editar } from '../../../../core/forms/edicao';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import type { HorarioProduto } from '../../../produto';
import { EdicaoDoProduto } from '../edicao-do-produto';

/** The opening periods in which the product is sold. Without any it always is. */
@Component({
  selector: 'horarios-do-produto',
  imports: [IonButton],
  template: `
    <section class="ajustes">
      <div>
        <h2>Horários disponíveis</h2>
        <p class="nota">Ao escolher horário(s), o produto vai ser ativado e desativado automaticamente.</p>
        <ul>
          @for (horario of edicao.valores().horarios; track horario.horarioId) {
            <li>{{ horario.nomeDia }} - {{ horario.inicio }} às {{ horario.termino }}</li>
          }
        </ul>
        <ion-button type="button" fill="outline" size="small" (click)="abrirHorarios()">Escolher horários</ion-button>
      </div>
    </section>
  `,
  styles: `
    ul {
      margin: 12px 0;
      padding: 0;
      line-height: 1.8;
      list-style: none;
    }
  `,
})
export class HorariosDoProduto {
  private readonly navegacao = inject(NavegacaoService);
  protected readonly edicao = inject(EdicaoDoProduto);

  protected async abrirHorarios(): Promise<void> {
    const { horarios, nome } = this.edicao.form.controls;
    const escolha = await this.navegacao.abrirModal<'EscolhaHorariosProdutoPage', { selecionados: HorarioProduto[] }>(
      'EscolhaHorariosProdutoPage',
      { horarios: horarios.value, nomeProduto: nome.value },
    );
    // No result means the form stays untouched. The test is on the result object and not on its
    // list, so an empty selection is still written and removes the periods. The answer replaces
    // the old list and is not added to it.
    if (escolha) editar(horarios, escolha.selecionados);
  }
}
