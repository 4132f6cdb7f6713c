/*
 * Supplies the promotion fields with their messages and one handler that serves both delivery and
 * table promotions, because the template passes in the controls concerned.
 */
import { Component, inject } from '@angular/core';
import { ReactiveFormsModule, type FormControl } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Campo } from '../../../../core/forms/campo';
import { esvaziar } from '../../../../core/forms/edicao';
import { Mascara } from '../../../../core/forms/mascara';
import { EdicaoDoProduto } from '../edicao-do-produto';

/** A lower price for a time, for delivery and at the table. */
@Component({
  selector: 'promocoes-do-produto',
  imports: [Campo, IonInput, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './promocoes-do-produto.html',
})
export class PromocoesDoProduto {
  protected readonly edicao = inject(EdicaoDoProduto);

  protected readonly errosDoPreco = { required: 'Digite o preço promocional' };
  protected readonly errosDoFim = { passado: 'A data de validade da promoção já passou' };

  /** The next promotion begins from scratch. */
  protected refatorarCampos(emPromocao: FormControl<boolean>, ...campos: FormControl[]): void {
    // Acts only when the switch is off. The caller decides which fields belong to that promotion,
    // so those of the other one stay as they are.
    if (!emPromocao.value) esvaziar(...campos);
  }
}
