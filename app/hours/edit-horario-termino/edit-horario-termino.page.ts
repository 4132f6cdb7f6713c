import { Component } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-edit-horario-termino',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Fechar Depois" saida="fechar" />`,
})
export class EditHorarioTerminoPage {}
