/*
 * Looks up a customer by the route's or parent's `id` and shows the entries of his account as a
 * list. The data runs through signals: a new `id` starts a new lookup and drops the one before,
 * `movimentos` puts the entries into words with `lerMovimento`, and `lista` gives the template
 * what is to be seen. The template only lays out titles and lines and picks icon and colour by
 * `ganhou`.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { add, remove } from 'ionicons/icons';
import { map, switchMap } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { Lista } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { ClienteService } from '../../customers/cliente.service';
import { lerMovimento } from './movimento';

// The template asks for these icons by name, and Ionicons finds only names that were registered.
addIcons({ add, remove });

/** What one customer has earned and used in the loyalty programme, the latest first. */
@Component({
  selector: 'page-detail-fidelidade',
  imports: [IonIcon, PARTES_DA_LISTA],
  template: `
    <cabecalho-tela [titulo]="'Fidelidade ' + (cliente()?.nome ?? '')" />
    <ion-content>
      <linhas-da-lista [lista]="lista">
        @for (movimento of lista.visiveis(); track $index) {
          <ion-item>
            <ion-label>
              @for (titulo of movimento.titulos; track titulo.ganhou) {
                <h2>
                  <ion-icon
                    aria-hidden="true"
                    [name]="titulo.ganhou ? 'add' : 'remove'"
                    [color]="titulo.ganhou ? 'success' : 'danger'"
                  />
                  {{ titulo.texto }}
                </h2>
              }
              @for (linha of movimento.linhas; track $index) {
                <p>{{ linha }}</p>
              }
            </ion-label>
          </ion-item>
        }
        <p class="ajuda">O cliente não possui pontuação</p>
      </linhas-da-lista>
    </ion-content>
  `,
  styles: `
    ion-icon {
      font-size: 1.25em;
      vertical-align: text-bottom;
    }
  `,
})
export class DetailFidelidadePage {
  /** The customer's `id`, or the `uid` of one who has an account. */
  readonly id = input.required<string>();

  private readonly clienteService = inject(ClienteService);
  /** Undefined while he is loading, and null when there is no such customer. */
  protected readonly cliente = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.clienteService.buscarPorId(id)),
      map((cliente) => cliente ?? null),
      avisarFalha(),
    ),
  );
  /**
   * Loading stays undefined, while a missing customer or one without entries gives an empty list.
   * The order relies on `pontos` being kept from the oldest to the newest; `toReversed` makes a
   * copy, so the customer's own array is not turned round.
   */
  private readonly movimentos = computed(() => {
    const cliente = this.cliente();
    return cliente === undefined ? undefined : (cliente?.pontos ?? []).map(lerMovimento).toReversed();
  });
  /**
   * It takes the signal and not its value, because nothing has been loaded when the field is set.
   */
  protected readonly lista = new Lista(this.movimentos);
}
