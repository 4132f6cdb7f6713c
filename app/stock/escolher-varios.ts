import { Component, inject, input, type OnInit } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { BotaoSalvar } from '../core/forms/botao-salvar';
import { Lista } from '../core/lists/lista';
import { Marcacao } from '../core/lists/marcacao';
import { PARTES_DA_LISTA } from '../core/lists/partes-da-lista';
import { procurarPor } from '../core/lists/procurar-por';
import { TextoFormatado } from '../core/look/texto-formatado';
import { NavegacaoService } from '../core/screens/navegacao.service';

interface Escolhivel {
  id: string;
  nome: string;
  /** One of the two, and its author may have formatted it. */
  detalhes?: string | null;
  descricao?: string | null;
}

/** What a modal screen consists of in which several things are ticked. It hands back all that are, in their order. */
@Component({
  selector: 'escolher-varios',
  imports: [BotaoSalvar, IonCheckbox, PARTES_DA_LISTA, TextoFormatado],
  template: `
    <cabecalho-tela [titulo]="titulo()">
      <botao-salvar texto="Pronto" (click)="fechar(marcacao.marcados())" />
    </cabecalho-tela>
    <ion-content>
      <linhas-da-lista convite="Pesquisar por nome" [semResultado]="semResultado()" [lista]="lista">
        @for (registro of lista.visiveis(); track registro.id) {
          <ion-item>
            <ion-checkbox
              justify="space-between"
              [checked]="marcacao.tem(registro)"
              (ionChange)="marcacao.alternar(registro)"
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
      <ng-content />
    </ion-content>
  `,
  styles: ':host { display: contents }',
})
export class EscolherVarios implements OnInit {
  readonly titulo = input.required<string>();
  /** Said when there is nothing to tick, and when the search finds nothing. */
  readonly vazia = input.required<string>();
  readonly semResultado = input.required<string>();
  readonly registros = input.required<Escolhivel[] | undefined>();
  /** The ids of what is ticked beforehand. */
  readonly ativos = input.required<string[]>();

  protected readonly fechar = inject(NavegacaoService).saidaDaTela();
  readonly lista = new Lista(
    this.registros,
    procurarPor<Escolhivel>(({ nome }) => [nome]),
  );
  protected readonly marcacao = new Marcacao<Escolhivel>(this.registros);

  ngOnInit(): void {
    this.recomecar();
  }

  recomecar(): void {
    this.marcacao.marcar(this.ativos());
  }
}
