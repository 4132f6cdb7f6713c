import { Component } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-pausar-caixa',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Pausar Pedidos" saida="fechar" />`,
})
export class PausarCaixaPage {}
