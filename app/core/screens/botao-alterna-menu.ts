import { Component, effect, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { menuOutline } from 'ionicons/icons';
import { midia } from '../device/midia';
import { MenuService } from './menu.service';

addIcons({ menuOutline });

/**
 * On a wide window the side menu gives its place to the screen, or takes it back. Stands in the `<cabecalho-tela>`; on
 * a first screen, as `<botao-alterna-menu ao-lado-do-menu />`, at its left.
 */
@Component({
  selector: 'botao-alterna-menu',
  imports: [IonButton, IonIcon],
  template: `
    @if (menuAoLado()) {
      <ion-button title="Menu" aria-label="Menu" (click)="toggleMenu()">
        <ion-icon aria-hidden="true" slot="icon-only" name="menu-outline" />
      </ion-button>
    }
  `,
})
export class BotaoAlternaMenu {
  private readonly menu = inject(MenuService);
  protected readonly menuAoLado = midia('(min-width: 992px)');

  constructor() {
    // A tablet that is turned has no button to bring the menu back.
    effect(() => {
      if (!this.menuAoLado()) this.menu.habilitado.set(true);
    });
  }

  protected toggleMenu(): void {
    this.menu.habilitado.update((habilitado) => !habilitado);
  }
}
