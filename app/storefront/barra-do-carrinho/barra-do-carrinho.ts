/*
 * Shows a footer with the number of cart lines and the total, and opens the cart when it is
 * tapped. The user and the cart arrive as streams and become signals, from which the count and the
 * total are derived. The template draws the footer only while the count is neither zero nor
 * undefined.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { bagOutline } from 'ionicons/icons';
import { ehEquipe } from '../../accounts/acesso';
import { AuthService } from '../../accounts/auth.service';
import { CarrinhoService } from '../../checkout/carrinho.service';
import { NetworkService } from '../../core/device/network.service';
import { dinheiro } from '../../core/dinheiro';
import { NavegacaoService } from '../../core/screens/navegacao.service';

// Makes the icon known to Ionicons, so that the template can refer to it by name.
addIcons({ bagOutline });

/** What is in the cart and what it costs, always at the bottom of the menu. */
@Component({
  selector: 'barra-do-carrinho',
  imports: [IonFooter, IonIcon],
  template: `
    @if (linhas(); as linhas) {
      <ion-footer>
        <button type="button" (click)="abrirCarrinho()">
          <ion-icon aria-hidden="true" name="bag-outline" />
          <span>{{ linhas === 1 ? '1 item' : linhas + ' itens' }}</span>
          <strong>{{ total() }}</strong>
        </button>
      </ion-footer>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-footer {
      padding: 10px 16px calc(10px + env(safe-area-inset-bottom));
    }
    button {
      display: flex;
      gap: 16px;
      align-items: center;
      width: 100%;
      max-width: 1008px;
      height: 54px;
      margin: 0 auto;
      padding: 0 18px;
      border-radius: var(--raio);
      font: inherit;
      font-weight: 700;
      font-variant-numeric: tabular-nums;
      color: var(--custom-primary-contrast);
      background: var(--custom-primary-surface);
    }
    ion-icon {
      font-size: 1.375rem;
    }
    strong {
      margin-inline-start: auto;
    }
  `,
})
export class BarraDoCarrinho {
  private readonly networkService = inject(NetworkService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly usuario = toSignal(inject(AuthService).usuario$);
  /**
   * Undefined until the stream first emits, hence the optional access below.
   */
  private readonly carrinho = toSignal(inject(CarrinhoService).carrinho$);

  /**
   * Staff get 0, which hides the bar just as an empty cart does. It counts the entries of
   * `produtos`: one reads "1 item", two read "2 itens".
   */
  protected readonly linhas = computed(() => (ehEquipe(this.usuario()) ? 0 : this.carrinho()?.produtos.length));
  protected readonly total = computed(() => dinheiro(this.carrinho()?.total));

  protected abrirCarrinho(): void {
    // The cart opens only if the connection check passes; otherwise the customer stays on the
    // menu.
    if (this.networkService.exigirConexao()) void this.navegacao.abrir('CarrinhoPage');
  }
}
