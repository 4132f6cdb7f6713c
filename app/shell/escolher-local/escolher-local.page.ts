/*
 * Lists the units as buttons and turns a tap into the current business. The choice is set in
 * LocalService, awaited until the business has arrived, stored, and then handed to whoever opened
 * the screen.
 */
import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, firstValueFrom, map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { Unidade } from './unidade';

/** Lets the visitor choose between sister businesses. It cannot be left without a choice. */
@Component({
  selector: 'escolher-local',
  imports: [IonContent, Unidade],
  template: `
    <ion-content>
      <main>
        <h1>Selecione a unidade para fazer seu pedido</h1>
        @for (local of locais(); track local.id) {
          <button type="button" [disabled]="escolhido()" (click)="escolher(local.id!)">
            <cartao-unidade [local]="local" />
          </button>
        }
      </main>
    </ion-content>
  `,
  styleUrl: './escolher-local.page.scss',
})
export class EscolherLocalPage {
  private readonly localService = inject(LocalService);
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /**
   * The stream only tells when to look again; the list itself comes from the locais property.
   */
  protected readonly locais = toSignal(this.localService.locais$.pipe(map(() => this.localService.locais)));
  protected readonly escolhido = signal(false);

  protected async escolher(id: string): Promise<void> {
    // Disables every button for good, so a second tap cannot start another choice while this one
    // loads.
    this.escolhido.set(true);
    this.localService.definirLocal(id);
    // The id is stored only after a business has arrived, so a load that never ends leaves nothing
    // saved.
    await firstValueFrom(this.localService.local$.pipe(filter(Boolean)));
    this.localService.salvarNoStorage(id);
    await this.sair(id);
  }
}
