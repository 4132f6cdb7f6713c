import { Component } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-edit-caixa',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Agendamentos" saida="voltar" />`,
})
export class EditCaixaPage {}
