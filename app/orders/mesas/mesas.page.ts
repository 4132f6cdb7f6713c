import { Component } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** How many tables the business has, and which of them are in use. */
@Component({
  selector: 'page-mesas',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Configurar Mesas" saida="fechar" />`,
})
export class MesasPage {}
