import { Component, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { imageOutline, trashOutline } from 'ionicons/icons';
import { FotosService } from '../device/fotos/fotos.service';

addIcons({ imageOutline, trashOutline });

/** Pixels of the longer side. A menu shows many pictures at once, on phones with a slow line. */
const LADO_NO_CARDAPIO = 960;

/**
 * The picture of a record: `<escolha-foto titulo="Defina a imagem do produto" [(imagem)]="imagem" />`. It is the stored
 * address, or the data URL of a new photo, which the screen uploads when it saves; null once it was removed.
 */
@Component({
  selector: 'escolha-foto',
  imports: [IonButton, IonIcon],
  template: `
    <div class="quadro">
      @if (imagem(); as endereco) {
        <img alt="Imagem escolhida" [src]="endereco" />
      } @else if (padrao(); as endereco) {
        <img alt="" [src]="endereco" />
      } @else {
        <ion-icon aria-hidden="true" name="image-outline" />
      }
    </div>
    <ion-button type="button" fill="outline" (click)="escolher()">
      <ion-icon aria-hidden="true" slot="start" name="image-outline" />
      {{ imagem() ? 'Trocar imagem' : 'Escolher imagem' }}
    </ion-button>
    @if (imagem()) {
      <ion-button type="button" fill="clear" color="danger" aria-label="Remover imagem" (click)="remover()">
        <ion-icon aria-hidden="true" slot="icon-only" name="trash-outline" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      align-items: center;
    }

    .quadro {
      display: grid;
      grid-template: 100% / 100%;
      place-items: center;
      width: 100%;
      height: 180px;
      overflow: hidden;
      border-radius: var(--raio);
      color: var(--texto-suave);
      background: var(--superficie-2);
    }

    .quadro ion-icon {
      font-size: 2.5rem;
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
  `,
})
export class EscolhaFoto {
  readonly imagem = model<string | null>();
  /** What is shown in its place while there is none. */
  readonly padrao = input<string>();
  /** Asks for the picture, where the app has to ask. */
  readonly titulo = input.required<string>();
  /** What the trash does instead, on a screen that does not wait for its saving to remove a picture. */
  readonly aoRemover = input<() => unknown>();

  private readonly fotosService = inject(FotosService);

  protected async escolher(): Promise<void> {
    const foto = await this.fotosService.escolher(this.titulo(), LADO_NO_CARDAPIO);
    if (foto) this.imagem.set(foto);
  }

  protected async remover(): Promise<void> {
    const aoRemover = this.aoRemover();
    if (aoRemover) aoRemover();
    // A new photo is still on the device.
    else if (this.imagem()?.startsWith('data:') || (await this.fotosService.confirmarExclusao())) this.imagem.set(null);
  }
}
