import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/messages/avisar-falha';
import { CabecalhoTela } from '../../shell/cabecalho-tela';
import { ProdutosClientePage } from '../produtos-cliente/produtos-cliente.page';

/** Every highlighted product. */
@Component({
  selector: 'page-lista-produtos-destaque',
  imports: [CabecalhoTela, IonContent, ProdutosClientePage],
  template: `
    <cabecalho-tela titulo="Destaques" saida="fechar" />
    <ion-content>
      <div class="cardapio"><page-produtos-cliente [produtos]="produtos()" /></div>
    </ion-content>
  `,
})
export class ListaProdutosDestaquePage {
  protected readonly produtos = toSignal(inject(ProdutoService).buscarAtivosEmDestaque().pipe(avisarFalha()));
}
