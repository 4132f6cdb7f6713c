/*
 * Binds three switches to a form and leaves filling and storing it to Ajustes. Stored settings
 * come in through `exibirConfig`, and `salvar` passes the edited ones back into `config`. The
 * names of the controls are the keys of the settings, so renaming one changes what is read and
 * stored.
 */
import { Component } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { criarChave } from '../../core/forms/chave';
import { Ajustes, exibirConfig } from '../ajustes';

/** What customers may rate, and whether they see the ratings. */
@Component({
  selector: 'secao-avaliacoes',
  imports: [IonToggle, ReactiveFormsModule],
  template: `
    <form class="ajustes" [formGroup]="form">
      <ion-toggle
        formControlName="aceitaAvaliacoesDePedidos"
        helperText="Os clientes avaliam os pedidos e somente você visualiza essas avaliações."
      >
        Avaliar pedidos?
      </ion-toggle>
      <ion-toggle
        formControlName="aceitaAvaliacoesDoApp"
        helperText="Exibe um item no menu lateral para os clientes avaliarem o aplicativo."
      >
        Avaliar App?
      </ion-toggle>
      <ion-toggle
        formControlName="exibeAvaliacoesClientes"
        helperText="Os clientes podem visualizar as avaliações no App. Se precisar, você pode ocultar alguma avaliação."
      >
        Divulgar para os clientes?
      </ion-toggle>
    </form>
  `,
})
export class SecaoAvaliacoes {
  protected readonly form = new FormGroup({
    aceitaAvaliacoesDePedidos: criarChave(),
    aceitaAvaliacoesDoApp: criarChave(),
    exibeAvaliacoesClientes: criarChave(),
  });
  /**
   * Has to stand below `form`, since fields are initialised in order. It also has to be created
   * together with the component, because Ajustes calls `inject`.
   */
  private readonly ajustes = new Ajustes(this.form, exibirConfig);

  /**
   * Nothing needs translating, so the edited fields go into `config` as they are. The promise
   * tells whether they were stored.
   */
  salvar(): Promise<boolean> {
    return this.ajustes.salvar((config) => ({ config }));
  }
}
