/*
 * Shows the address of the business and the switch that tells customers about it. The switch
 * belongs to the page's form and is saved with it, while the address is read from the local input
 * and not from the form. A click on the address opens its editor, which gets the address only if
 * cadastrado finds it complete.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { EnderecoEscrito } from '../../../../core/business-document/endereco-escrito';
import type { Local } from '../../../../core/business-document/local';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import type { FormularioDoNegocio } from '../formulario-do-negocio';

/** Where the business is, and whether customers are told. The address has an editor of its own, which stores it. */
@Component({
  selector: 'secao-endereco',
  imports: [EnderecoEscrito, IonItem, IonLabel, IonList, IonToggle, ReactiveFormsModule],
  template: `
    <ion-list class="cartao" [formGroup]="form()">
      <ion-item>
        <ion-toggle formControlName="divulgarEndereco">Divulgar o Endereço para os clientes?</ion-toggle>
      </ion-item>
      <ion-item button detail (click)="editarEndereco()">
        <ion-label>
          @if (cadastrado(); as endereco) {
            <h2>Endereço cadastrado</h2>
            <endereco-escrito [endereco]="endereco" />
          } @else {
            <h2>Endereço não cadastrado</h2>
            <p>Clique aqui para cadastrar</p>
          }
        </ion-label>
      </ion-item>
    </ion-list>
  `,
})
export class SecaoEndereco {
  readonly form = input.required<FormularioDoNegocio>();
  readonly local = input.required<Local>();

  private readonly navegacao = inject(NavegacaoService);

  /** With a part missing it has to be entered anew. */
  protected readonly cadastrado = computed(() => {
    const { endereco } = this.local();
    // The empty object stands for a business that has no address at all.
    const { logradouro, bairro, numero, cidade } = endereco ?? {};
    // One empty part is enough to count as not registered: with street, district and city but no
    // numero, the row invites the user to register.
    return logradouro && bairro && numero && cidade ? endereco : undefined;
  });

  protected editarEndereco(): void {
    const endereco = this.cadastrado();
    // The editor gets a copy, so setting its fields does not alter the object in the local input.
    // Without a complete address the key is left out altogether.
    void this.navegacao.abrir('EditEnderecoPage', {
      isEnderecoLocal: true,
      ...(endereco && { endereco: { ...endereco } }),
    });
  }
}
