/*
 * Shows one of two date fields, or none, of a form that the surrounding screen owns. A business
 * that sells to adults only gets the date of birth, even if it also wants birthdays, because that
 * case is tested first.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { CampoData } from '../../core/forms/dates/campo-data';
import { somarMeses } from '../../core/time/calendario';
import { diaEm } from '../../core/time/fuso';
import type { FormDoCliente } from './form-do-cliente';

/** Nobody younger orders by himself. */
const IDADE_MINIMA = 3;

/**
 * Goes back 12 * 3 = 36 months from today, and gives the latest date of birth that a date field
 * should offer.
 */
export function ultimoNascimento(): string {
  return somarMeses(diaEm(new Date()), -12 * IDADE_MINIMA);
}

/** The date of birth, where only adults may buy, or else the birthday, where the business wants to congratulate. */
@Component({
  selector: 'nascimento-do-cliente',
  imports: [CampoData, ReactiveFormsModule],
  template: `
    <ng-container [formGroup]="form()">
      @if (config()?.venderParaMaior) {
        <campo-data
          rotulo="Data de nascimento"
          exemplo="Informe sua data de nascimento"
          formControlName="dataNascimento"
          [maximo]="ultimoNascimento"
        />
      } @else if (config()?.exibeDataAniversario) {
        <campo-data
          rotulo="Data de aniversário (Opcional)"
          exemplo="Informe seu aniversário"
          formControlName="dataAniversario"
        />
      }
    </ng-container>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class NascimentoDoCliente {
  readonly form = input.required<FormDoCliente>();

  protected readonly config = toSignal(inject(LocalService).local$.pipe(map((local) => local?.config)));
  /**
   * The bare name on the right is the module's function, not this field. It is worked out once,
   * when the component is created.
   */
  protected readonly ultimoNascimento = ultimoNascimento();
}
