import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';
import type { HorarioAgendamento } from '../horario-agendamento';

@Component({
  selector: 'page-edit-caixa-horario',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela [titulo]="titulo()" saida="fechar" />`,
})
export class EditCaixaHorarioPage {
  readonly horario = input.required<HorarioAgendamento>();
  readonly titulo = input.required<string>();
}
