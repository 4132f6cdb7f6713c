import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonList } from '@ionic/angular/ion-list';
import { CampoDeBusca } from '../forms/campo-de-busca';
import type { Lista } from './lista';
import { MaisLinhas } from './mais-linhas';

/**
 * A list on a card, with its search. The screen puts its rows inside, one for each of `lista.visiveis()`, and an element
 * of the class `ajuda` that says what the list is for, shown while it is empty.
 */
@Component({
  selector: 'linhas-da-lista',
  imports: [CampoDeBusca, IonButton, IonList, MaisLinhas],
  template: `
    @if (comBusca() && lista().temBusca && lista().situacao() !== 'vazia') {
      <campo-de-busca [convite]="convite()" [(texto)]="lista().busca" />
    }
    @switch (lista().situacao()) {
      @case ('cheia') {
        <ion-list class="cartao"><ng-content /></ion-list>
        <mais-linhas [paginas]="lista().paginas" />
      }
      @case ('vazia') {
        <ng-content select=".ajuda" />
      }
      @case ('nada encontrado') {
        <p class="ajuda">{{ semResultado() }}</p>
      }
      @case ('falhou') {
        <div class="ajuda">
          <p>Não foi possível carregar.</p>
          <ion-button (click)="lista().leitura!.lerDeNovo()">Tentar novamente</ion-button>
        </div>
      }
      @case ('carregando') {
        <ion-list class="cartao" aria-busy="true" aria-label="Carregando">
          @for (lugar of [1, 2, 3, 4, 5, 6]; track lugar) {
            <div class="linha"><i class="esqueleto"></i><i class="esqueleto"></i></div>
          }
        </ion-list>
      }
    }
  `,
  styles: `
    campo-de-busca {
      width: min(var(--largura-da-lista, 720px), 100% - 32px);
      margin: 8px auto 16px;
    }
    /* Most lists are there before anybody could see that they load. */
    [aria-busy] {
      animation: aparecer 200ms 200ms backwards;
    }
    @keyframes aparecer {
      from {
        opacity: 0;
      }
    }
    .linha {
      display: grid;
      gap: 10px;
      padding: 16px;
    }
    .linha + .linha {
      border-top: 1px solid var(--linha);
    }
    i {
      width: 45%;
      height: 14px;
      border-radius: 7px;
    }
    i + i {
      width: 30%;
    }
  `,
})
export class LinhasDaLista {
  readonly lista = input.required<Lista<unknown>>();
  /** False where something else is typed that the list follows. */
  readonly comBusca = input(true);
  /** Stands in the search box while it is empty. */
  readonly convite = input('Pesquisar');
  /** Said when the search finds nothing. */
  readonly semResultado = input('Nada encontrado');
}
