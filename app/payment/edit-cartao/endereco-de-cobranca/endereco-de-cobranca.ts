/*
 * Lets the customer pick the billing address and exposes it through `escolhido`, which the card
 * page reads when it saves. The choice rests on two signals: whether the default address is used,
 * and the other address if there is one. The list comes from the live account or, for an anonymous
 * customer, from a local copy that is updated by hand. A newly registered address becomes the
 * choice at once.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { CheckboxCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { AuthService } from '../../../accounts/auth.service';
import type { Endereco } from '../../../core/business-document/endereco';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { EnderecoEditado } from '../../../delivery/endereco-editado';
import { paraCobranca, rotuloDoEndereco } from './rotulo-do-endereco';

/** Where the bill of a card goes: the customer's default address, or another one. */
@Component({
  selector: 'endereco-de-cobranca',
  imports: [IonButton, IonCheckbox, IonItem, IonList, IonSelect, IonSelectOption],
  templateUrl: './endereco-de-cobranca.html',
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }

    h2 {
      margin: 8px 0 0;
      font-size: 1.125rem;
      font-weight: 700;
    }

    .opcoes {
      padding: 0;
      overflow: hidden;
      border: 1px solid var(--linha);
      border-radius: var(--raio);
      background: var(--superficie);
    }
  `,
})
export class EnderecoDeCobranca {
  private readonly authService = inject(AuthService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * Undefined until the stream emits; `enderecos` then falls back to an empty list.
   */
  private readonly usuario = toSignal(this.authService.usuario$);
  /** Addresses of somebody without an account stay on his device. */
  private readonly doAnonimo = signal(this.authService.getDadosAnonimo()?.enderecos ?? []);

  protected readonly rotulo = rotuloDoEndereco;
  protected readonly enderecoPadrao = signal(true);
  protected readonly outro = signal<Endereco | undefined>(undefined);
  protected readonly enderecos = computed(() =>
    this.authService.isAnonimo() ? this.doAnonimo() : (this.usuario()?.enderecos ?? []),
  );
  /**
   * The default address has its own option and is left out here, unless it is also the one picked
   * as the other address: the selected value must stay in the list.
   */
  protected readonly outros = computed(() =>
    this.enderecos().filter(
      (endereco) => endereco.logradouro && (!endereco.padrao || this.mesmoEndereco(endereco, this.outro())),
    ),
  );

  /** As it is sent along with the card; undefined while none is chosen. */
  readonly escolhido = computed(() => {
    const enderecos = this.enderecos();
    // Where no address is marked as default, the first one takes that part.
    const padrao = enderecos.find((endereco) => endereco.padrao) ?? enderecos[0];
    // With the default option on but no address in the list, this falls through to `outro`, which
    // may itself be undefined.
    const endereco = this.enderecoPadrao() && padrao ? padrao : this.outro();
    return endereco && paraCobranca(endereco);
  });

  /** Live updates bring the same address as another object. */
  protected readonly mesmoEndereco = (a?: Endereco, b?: Endereco) =>
    Boolean(a && b) && rotuloDoEndereco(a!) === rotuloDoEndereco(b!);

  protected escolherPadrao({ detail }: CheckboxCustomEvent, padrao: boolean): void {
    // Serves both checkboxes. Ticking the default (true, true) or unticking the other (false,
    // false) gives true; the two opposite taps give false.
    this.enderecoPadrao.set(detail.checked === padrao);
  }

  protected async cadastrarEndereco(): Promise<void> {
    // Counted before the modal opens, because by the time it closes the list may already contain
    // the new address.
    const primeiro = !this.enderecos().length;
    const resultado = await this.navegacao.abrirModal<'EditEnderecoPage', Endereco | EnderecoEditado>(
      'EditEnderecoPage',
      { setarEnderecoParaEntrega: true, cartao: true },
    );
    // The modal may return the address itself or an object that wraps it; both end up as a plain
    // address.
    const endereco = resultado && 'endereco' in resultado ? resultado.endereco : resultado;
    // Closing the modal without a result, or with an address that has no street, leaves the choice
    // as it was.
    if (!endereco?.logradouro) return;
    if (this.authService.isAnonimo()) this.guardarDoAnonimo(endereco);
    this.outro.set(endereco);
    // A first address is also the default, so that option stays on. A later one switches to the
    // other address.
    this.enderecoPadrao.set(primeiro);
  }

  private guardarDoAnonimo(endereco: Endereco): void {
    const dados = this.authService.getDadosAnonimo();
    const enderecos = [...(dados?.enderecos ?? []), { ...endereco }];
    this.authService.salvarAnonimoLocalStorage({ ...dados, enderecos });
    // Local storage does not notify anyone, so the signal is set along with it to refresh the
    // list.
    this.doAnonimo.set(enderecos);
  }
}
