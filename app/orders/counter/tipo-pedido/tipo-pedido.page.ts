import { Component, ElementRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { bicycle, flash, walk } from 'ionicons/icons';
import { map } from 'rxjs';
import { LocalService } from '../../../core/business-document/local.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { TipoPedido } from '../../record/pedido';

addIcons({ bicycle, flash, walk });

/** The first question about an order at the counter: how the customer gets it. */
@Component({
  selector: 'page-tipo-pedido',
  imports: [CabecalhoTela, IonContent, IonIcon],
  templateUrl: './tipo-pedido.page.html',
  styleUrl: './tipo-pedido.page.scss',
})
export class TipoPedidoPage {
  /** Handed on to the editor. */
  readonly id = input<string>();

  private readonly localService = inject(LocalService);
  private readonly navegacao = inject(NavegacaoService);

  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly TipoPedido = TipoPedido;
  protected readonly podeRetirar = toSignal(this.localService.local$.pipe(map(() => this.localService.podeRetirar())));

  constructor() {
    void this.navegacao.adiantar('EditPedidoPage');
  }

  /** A keyboard can answer at once. */
  ionViewDidEnter(): void {
    this.tela.querySelector<HTMLElement>('.escolhas button')?.focus();
  }

  /** The way back from the editor leads to the screen before this one. */
  protected async escolher(tipo: TipoPedido, levarSimples?: boolean): Promise<void> {
    await this.navegacao.abrir('EditPedidoPage', { tipo, id: this.id(), levarSimples });
    await this.navegacao.remover('TipoPedidoPage');
  }
}
