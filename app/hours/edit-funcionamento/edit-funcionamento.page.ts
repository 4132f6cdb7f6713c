import { Component } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-edit-funcionamento',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Funcionamento" saida="menu" />`,
})
export class EditFuncionamentoPage {}
