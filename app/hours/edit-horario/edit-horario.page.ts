import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-edit-horario',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="" saida="fechar" />`,
})
export class EditHorarioPage {
  /** The weekday to edit. */
  readonly id = input.required<string>();
}
