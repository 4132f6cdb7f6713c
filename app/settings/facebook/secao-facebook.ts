/*
 * Edits the settings of the ad pixel: its id and a switch for each event that may be tracked. They
 * live together in one object, `facebookConfig`, inside the settings, so this section unpacks that
 * object to fill the form and stores it as a whole. Ajustes does the filling and the saving in
 * between.
 */
import { Component } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Campo } from '../../core/forms/campo';
import { criarChave } from '../../core/forms/chave';
import { Ajustes } from '../ajustes';

/** The business's ad pixel, and what it is told about customers. */
@Component({
  selector: 'secao-facebook',
  imports: [Campo, IonInput, IonToggle, ReactiveFormsModule],
  template: `
    <form class="ajustes" [formGroup]="form">
      <div>
        <ion-input
          label="Facebook Pixel ID"
          autocomplete="off"
          formControlName="pixel"
          [erros]="{ required: 'Campo obrigatório' }"
        />
      </div>
      <ion-toggle formControlName="ativadoCadastro"> Ativar rastreio do Pixel no cadastro? </ion-toggle>
      <ion-toggle formControlName="ativadoIniciouPedido">
        Ativar rastreio do Pixel quando cliente iniciar a finalização do pedido?
      </ion-toggle>
      <ion-toggle formControlName="ativadoFezPedido">
        Ativar rastreio do Pixel após cliente finalizar pedido?
      </ion-toggle>
      <ion-toggle formControlName="ativadoCarrinho"> Ativar rastreio do Pixel no carrinho? </ion-toggle>
      <ion-toggle formControlName="ativadoViuProduto">
        Ativar rastreio do Pixel após cliente acessar produto?
      </ion-toggle>
      <ion-toggle formControlName="ativadoChat"> Ativar rastreio do Pixel após cliente conversar no Chat? </ion-toggle>
    </form>
  `,
})
export class SecaoFacebook {
  /**
   * The names of the controls are the keys inside `facebookConfig`. The id is required, so an
   * empty field makes the form invalid.
   */
  protected readonly form = new FormGroup({
    pixel: new FormControl<string | null>(null, Validators.required),
    ativadoCadastro: criarChave(true),
    ativadoIniciouPedido: criarChave(true),
    ativadoFezPedido: criarChave(true),
    ativadoCarrinho: criarChave(true),
    ativadoViuProduto: criarChave(true),
    ativadoChat: criarChave(true),
  });
  /**
   * Reads the nested object rather than using `exibirConfig`, whose result has the settings of the
   * top level. A business without a pixel yields an empty object.
   */
  private readonly ajustes = new Ajustes(this.form, ({ config }) => config?.facebookConfig ?? {});

  salvar(): Promise<boolean> {
    // The edited fields that Ajustes offers are left aside and the whole form is sent. Changing
    // just `ativadoChat`, for instance, still stores the id and the other five switches along with
    // it, so the object is complete. `getRawValue` would include disabled controls, too.
    return this.ajustes.salvar(() => ({ config: { facebookConfig: this.form.getRawValue() } }));
  }
}
