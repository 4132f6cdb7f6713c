/*
 * Switches a password field between hidden and readable text. The parent passes in the field
 * itself, and a click flips one signal that drives the icon, the label and the field's type.
 */
import { Component, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import type { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { eyeOffOutline, eyeOutline } from 'ionicons/icons';

// Registered when the module loads, because the template refers to the icons by name only.
addIcons({ eyeOffOutline, eyeOutline });

/** The eye at the end of a password field: `<mostrar-senha slot="end" [campo]="senha" />`. */
@Component({
  selector: 'mostrar-senha',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button fill="clear" [attr.aria-label]="visivel() ? 'Ocultar a senha' : 'Mostrar a senha'" (click)="alternar()">
      <ion-icon aria-hidden="true" slot="icon-only" [name]="visivel() ? 'eye-off-outline' : 'eye-outline'" />
    </ion-button>
  `,
})
export class MostrarSenha {
  readonly campo = input.required<IonInput>();

  protected readonly visivel = signal(false);

  protected alternar(): void {
    this.visivel.update((visivel) => !visivel);
    // Reads the signal after its update, so field and icon agree.
    this.campo().type = this.visivel() ? 'text' : 'password';
  }
}
