/*
 * Collects a star count and a date range and passes them to whoever opened the screen. The form
 * keeps dates as text; `filtrar` turns them into moments and leaves with the finished filter as
 * the result. A field left untouched puts no limit on that part.
 */
import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { fimDoDia, momentoDe } from '../../core/time/fuso';
import type { FiltroAvaliacao } from '../avaliacao';

/** Hands back a `FiltroAvaliacao`, or nothing when it is closed. */
@Component({
  selector: 'page-filtro-avaliacao',
  imports: [IonButton, IonSelect, IonSelectOption, PARTES_DO_EDITOR],
  template: `
    <cabecalho-tela titulo="Filtrar avaliações" />
    <ion-content>
      <form class="formulario" [formGroup]="filtro">
        <ion-select label="Pontuação" interface="action-sheet" formControlName="estrelas">
          <ion-select-option [value]="null">Qualquer pontuação</ion-select-option>
          <ion-select-option [value]="1">1 estrela</ion-select-option>
          @for (estrelas of [2, 3, 4, 5]; track estrelas) {
            <ion-select-option [value]="estrelas">{{ estrelas }} estrelas</ion-select-option>
          }
        </ion-select>
        <ion-input label="Data inicial" mascara="data" formControlName="dataInicial" />
        <ion-input label="Data final" mascara="data" formControlName="dataFinal" />
        <ion-button expand="block" (click)="filtrar()">Filtrar</ion-button>
      </form>
    </ion-content>
  `,
})
export class FiltroAvaliacaoPage {
  /**
   * `inject` works while the instance is being created, so the way out is fetched here and kept
   * for the later click.
   */
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /**
   * Null is the value of the "any rating" option, so the form starts with that option chosen. The
   * options bind numbers and not attribute text, which keeps `estrelas` a number as its type
   * demands.
   */
  protected readonly filtro = new FormGroup({
    estrelas: new FormControl<number | null>(null),
    dataInicial: new FormControl('', { nonNullable: true }),
    dataFinal: new FormControl('', { nonNullable: true }),
  });

  protected async filtrar(): Promise<void> {
    const { estrelas, dataInicial, dataFinal } = this.filtro.getRawValue();
    // An empty date becomes undefined instead of being converted. The end goes through `fimDoDia`
    // and not `momentoDe`, so that the chosen last day still falls inside the range.
    const filtro: FiltroAvaliacao = {
      estrelas,
      dataInicial: dataInicial ? momentoDe(dataInicial) : undefined,
      dataFinal: dataFinal ? fimDoDia(dataFinal) : undefined,
    };
    await this.sair(filtro);
  }
}
