import { Component, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import type { Lista } from '../core/lists/lista';
import { LinhasDaLista } from '../core/lists/linhas-da-lista';
import type { Marcacao } from '../core/lists/marcacao';
import { TextoFormatado } from '../core/look/texto-formatado';

interface Escolhivel {
  id: string;
  nome: string;
  /** One of the two, and its author may have formatted it. */
  detalhes?: string | null;
  descricao?: string | null;
}

/** A list to be ticked, found by name. */
@Component({
  selector: 'linhas-a-marcar',
  imports: [IonCheckbox, IonItem, LinhasDaLista, TextoFormatado],
  template: `
    <linhas-da-lista convite="Pesquisar por nome" [semResultado]="semResultado()" [lista]="lista()">
      @for (registro of lista().visiveis(); track registro.id) {
        <ion-item>
          <ion-checkbox
            justify="space-between"
            [checked]="marcacao().tem(registro)"
            (ionChange)="marcacao().alternar(registro)"
          >
            {{ registro.nome }}
            @if (registro.detalhes || registro.descricao; as texto) {
              <div class="nota" [textoFormatado]="texto"></div>
            }
          </ion-checkbox>
        </ion-item>
      }
      <p class="ajuda">{{ vazia() }}</p>
    </linhas-da-lista>
  `,
})
export class LinhasAMarcar {
  readonly lista = input.required<Lista<Escolhivel>>();
  readonly marcacao = input.required<Marcacao<Escolhivel>>();
  /** Said when there is nothing to tick, and when the search finds nothing. */
  readonly vazia = input.required<string>();
  readonly semResultado = input.required<string>();
}
