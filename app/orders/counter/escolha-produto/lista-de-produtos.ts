import { Component, computed, inject, output, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cartOutline, createOutline } from 'ionicons/icons';
import { precoMinimo } from '../../../catalog/preco-minimo';
import type { Produto } from '../../../catalog/produto';
import { CampoDeBusca } from '../../../core/forms/campo-de-busca';
import { MaisLinhas } from '../../../core/lists/mais-linhas';
import { Paginas } from '../../../core/lists/paginas';
import { ProdutosAEscolher } from './produtos-a-escolher';

addIcons({ cartOutline, createOutline });

@Component({
  selector: 'lista-de-produtos',
  imports: [CampoDeBusca, IonIcon, MaisLinhas],
  templateUrl: './lista-de-produtos.html',
  styleUrl: './lista-de-produtos.scss',
})
export class ListaDeProdutos {
  /** As it is, with nothing chosen. */
  readonly escolher = output<Produto>();
  /** To choose what goes with it first. */
  readonly configurar = output<Produto>();

  /** Nothing more is wanted. */
  readonly pronto = output();

  protected readonly lista = inject(ProdutosAEscolher);
  private readonly campo = viewChild.required(CampoDeBusca);

  protected readonly paginas = new Paginas(this.lista.produtos);
  protected readonly linhas = computed(() =>
    this.paginas.visiveis()?.map((produto) => ({
      produto,
      preco: precoMinimo(produto),
      temEscolhas: Boolean(produto.aceitaIngredientes || produto.aceitaOpcoes),
    })),
  );

  /** A keyboard can be used at once. On a phone the field would open one that hides the list. */
  focarBusca(): void {
    if (matchMedia('(pointer: fine)').matches) this.campo().focar();
  }

  esvaziarBusca(): void {
    this.campo().esvaziar();
  }

  protected escolherPrimeiro(): void {
    const [primeira] = this.linhas() ?? [];
    if (!this.lista.pesquisa().trim()) this.pronto.emit();
    else if (primeira) this.escolher.emit(primeira.produto);
  }
}
