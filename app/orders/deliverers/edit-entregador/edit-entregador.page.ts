import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { Campo } from '../../../core/forms/campo';
import { Editor } from '../../../core/forms/editor';
import { Mascara } from '../../../core/forms/mascara';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { EntregadorService } from '../entregador.service';

@Component({
  selector: 'page-edit-entregador',
  imports: [BotaoSalvar, CabecalhoTela, Campo, IonContent, IonInput, Mascara, ReactiveFormsModule],
  templateUrl: './edit-entregador.page.html',
})
export class EditEntregadorPage {
  /** The deliverer to edit; without it a new one is registered. */
  readonly id = input<string>();

  protected readonly form = new FormGroup({
    codigo: new FormControl<string | null>(null),
    nome: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(50)] }),
    celular: new FormControl<string | null>(null, [Validators.minLength(14), Validators.maxLength(15)]),
  });
  protected readonly editor = new Editor(this.form, this.id, inject(EntregadorService));
}
