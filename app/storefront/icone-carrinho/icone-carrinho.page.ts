/*
 * Shows a cart button with a count to anyone who is not on the team, as long as there is something
 * in the ordinary cart or in the edit cart. Both carts and the user arrive as signals, so the
 * button appears, changes and disappears without being told. A tap opens the cart as a floating
 * modal, after the connection has been checked.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { bagOutline } from 'ionicons/icons';
import { ehEquipe } from '../../accounts/acesso';
import { AuthService } from '../../accounts/auth.service';
import { CarrinhoService } from '../../checkout/carrinho.service';
import { NetworkService } from '../../core/device/network.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';

// The template refers to the icon only by its name, which Ionicons can resolve once it has been
// registered here.
addIcons({ bagOutline });

/** The way to the cart at the top of the customer's screens, with the number of its lines. */
@Component({
  selector: 'page-icone-carrinho',
  imports: [IonButton, IonIcon],
  template: `
    @if (exibe()) {
      <ion-button [attr.aria-label]="'Carrinho, itens: ' + linhas()" (click)="abrirCarrinho()">
        <ion-icon aria-hidden="true" slot="icon-only" name="bag-outline" />
        <span aria-hidden="true">{{ linhas() }}</span>
      </ion-button>
    }
  `,
  styles: `
    span {
      position: absolute;
      top: -4px;
      right: -8px;
      min-width: 18px;
      padding: 0 4px;
      border-radius: 99px;
      font-size: 0.75rem;
      font-weight: 700;
      line-height: 18px;
      letter-spacing: 0;
      color: var(--custom-primary-contrast);
      background: var(--custom-primary-surface);
    }
  `,
})
export class IconeCarrinhoPage {
  private readonly carrinhoService = inject(CarrinhoService);
  private readonly networkService = inject(NetworkService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly usuario = toSignal(inject(AuthService).usuario$);
  private readonly carrinho = toSignal(this.carrinhoService.carrinho$);
  private readonly edicao = toSignal(this.carrinhoService.carrinhoEdicao$);

  /**
   * Counts lines, not units: one line with 3 pieces of the same product shows 1. A cart that has
   * not arrived yet counts as 0.
   */
  protected readonly linhas = computed(() => this.carrinho()?.produtos.length ?? 0);
  /**
   * Lines in the edit cart alone are enough to show the button, though the number still comes from
   * the ordinary cart and is then 0.
   */
  protected readonly exibe = computed(
    () => !ehEquipe(this.usuario()) && (this.linhas() > 0 || Boolean(this.edicao()?.produtos.length)),
  );

  protected abrirCarrinho(): void {
    if (!this.networkService.exigirConexao()) return;
    void this.navegacao.abrirModal('CarrinhoPage', { floating: true }, { classe: 'floating-cart' });
  }
}
