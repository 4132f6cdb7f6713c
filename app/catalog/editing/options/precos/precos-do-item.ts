/*
 * Shows the price fields of an option item and folds its promotions in and out. The form comes
 * from the parent through `precos`, so this component holds no prices itself, only whether each
 * promotion is open. The business configuration and the current form values reach it as signals,
 * both undefined until their source first emits.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule, type FormControl } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { closeOutline, eyeOffOutline, eyeOutline } from 'ionicons/icons';
import { map, switchMap } from 'rxjs';
import { LocalService } from '../../../../core/business-document/local.service';
import { Campo } from '../../../../core/forms/campo';
import { editar } from '../../../../core/forms/edicao';
import { Mascara } from '../../../../core/forms/mascara';
import { seguirValores } from '../../../../core/forms/valores-do-form';
import type { CamposDePreco } from './campos-de-preco';

addIcons({ closeOutline, eyeOffOutline, eyeOutline });

/** What an option item costs for delivery and at the table, and its promotions. A stored promotion begins folded away. */
@Component({
  selector: 'precos-do-item',
  imports: [Campo, IonButton, IonIcon, IonInput, IonToggle, Mascara, NgTemplateOutlet, ReactiveFormsModule],
  templateUrl: './precos-do-item.html',
  styles: `
    .precos {
      display: grid;
      gap: 16px;
    }
    .chave {
      display: flex;
      align-items: center;
      min-height: 36px;
    }
    ion-toggle {
      flex: 1;
    }
    .chave ion-button {
      margin: 0 -8px 0 8px;
    }
  `,
})
export class PrecosDoItem {
  readonly precos = input.required<CamposDePreco>();
  /** The first field says that it is the price for delivery, where tables are served as well. */
  readonly comCanal = input(false, { transform: booleanAttribute });

  protected readonly config = toSignal(inject(LocalService).local$.pipe(map((local) => local?.config)));
  /**
   * The parent may hand over another form: `switchMap` then stops following the values of the old
   * one.
   */
  protected readonly valores = toSignal(toObservable(this.precos).pipe(switchMap(seguirValores)));
  /**
   * Whether the delivery promotion is unfolded, and below it the one at the table. Each is
   * separate, so opening one leaves the other as it is.
   */
  protected readonly entrega = signal(false);
  protected readonly mesa = signal(false);
  protected readonly editar = editar;
  /**
   * The keys are those of the validation errors: `maior` is what `menorQue` sets in the price
   * fields, `required` comes from Angular.
   */
  protected readonly errosDaPromocao = {
    required: 'Obrigatório',
    maior: 'O preço promocional deve ser menor que o preço original',
    passado: 'Data de validade da promoção deve ser posterior a hoje',
  };

  /** What is wrong is never folded away. */
  protected mostra(aberta: boolean, ...campos: FormControl[]): boolean {
    // One invalid field is enough to show the part, even with `aberta` false. A disabled control
    // is not `invalid` in Angular, so it doesn't force the part open.
    return aberta || campos.some(({ invalid }) => invalid);
  }
}
