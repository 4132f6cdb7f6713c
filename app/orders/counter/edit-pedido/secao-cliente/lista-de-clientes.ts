/*
 * Offers the customer register for searching and hands the choice to ClienteDaEdicao. Text typed
 * in the search field goes into the list's busca, and the rows on screen are what lista.visiveis()
 * leaves of the register. A click on a row passes that customer on, while the button above begins
 * a new one with no text; Enter in the field can do either. The parent supplies the register, and
 * until it has arrived neither the message for an empty result nor the control for more rows is
 * rendered.
 */
import { Component, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { personAddOutline } from 'ionicons/icons';
import type { Usuario } from '../../../../accounts/usuario';
import { CampoDeBusca } from '../../../../core/forms/campo-de-busca';
import { Lista } from '../../../../core/lists/lista';
import { MaisLinhas } from '../../../../core/lists/mais-linhas';
import { filtrarClientes } from '../../../../customers/procurar-clientes';
import { ClienteDaEdicao } from '../cliente-da-edicao';
import { enderecoDoCliente } from './textos-do-endereco';

// Runs when the module loads, so that the icon is registered before the template asks for it as
// person-add-outline.
addIcons({ personAddOutline });

/** Finds the caller in the register, or begins a new customer. */
@Component({
  selector: 'lista-de-clientes',
  imports: [CampoDeBusca, IonButton, IonIcon, MaisLinhas],
  template: `
    <ion-button expand="block" fill="outline" (click)="cliente.adicionarCliente()">
      <ion-icon aria-hidden="true" slot="start" name="person-add-outline" />
      Adicionar cliente
    </ion-button>
    <campo-de-busca
      convite="Pesquisar cliente cadastrado"
      [(texto)]="lista.busca"
      (keydown.enter)="escolherPrimeiro()"
    />
    @for (linha of lista.visiveis(); track linha.uid || linha.id) {
      <button type="button" (click)="cliente.escolherCliente(linha)">
        <b>{{ linha.nome }}</b>
        @if (endereco(linha); as texto) {
          <span>{{ texto }}</span>
        }
      </button>
    }
    @if (clientes()) {
      @if (!lista.visiveis().length) {
        <h2>Nenhum cliente encontrado</h2>
      }
      <mais-linhas [paginas]="lista.paginas" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* Beside the products a long register has a scroll bar of its own, so that they stay in sight. */
    @media (min-width: 1200px) {
      :host {
        max-height: min(700px, 100dvh - 240px);
        margin: -4px;
        padding: 4px;
        overflow-y: auto;
      }
    }
    ion-button {
      margin: 0 0 12px;
    }
    campo-de-busca {
      margin-bottom: 8px;
    }
    button {
      display: grid;
      gap: 2px;
      width: 100%;
      min-height: 56px;
      padding: 10px 4px;
      font: inherit;
      text-align: start;
      color: inherit;
      background: none;
      border-bottom: 1px solid var(--linha);
    }
    @media (hover: hover) {
      button:hover {
        background: var(--superficie-2);
      }
    }
    b {
      font-size: 1.0625rem;
    }
    span {
      color: var(--texto-suave);
    }
    h2 {
      margin: 24px 0;
      font-size: 1.0625rem;
      font-weight: 650;
      text-align: center;
      color: var(--texto-suave);
    }
  `,
})
export class ListaDeClientes {
  /** Undefined until the register has arrived. */
  readonly clientes = input.required<Usuario[] | undefined>();

  protected readonly cliente = inject(ClienteDaEdicao);
  protected readonly endereco = enderecoDoCliente;

  /**
   * Lista receives the input signal itself, not its value. A required input cannot be read while
   * the component is being constructed, so calling this.clientes() here would throw.
   */
  protected readonly lista = new Lista(this.clientes, filtrarClientes);
  private readonly campo = viewChild.required(CampoDeBusca);

  /**
   * For the parent, once this view has been rendered: the required query throws when it is read
   * before that.
   */
  focarBusca(): void {
    this.campo().focar();
  }

  /**
   * With "Ana" typed and two rows visible, the first row is chosen. With "Ana" typed, no row
   * visible and the register there, adicionarCliente gets "Ana".
   */
  protected escolherPrimeiro(): void {
    // Spaces alone count as no search. Without this, Enter in an empty field would pick whoever
    // stands first in the unfiltered register.
    const busca = this.lista.busca().trim();
    const [primeiro] = this.lista.visiveis() ?? [];
    // A new customer is begun only when the register has arrived: before that, a list without rows
    // does not mean that the caller is unknown.
    if (busca && primeiro) void this.cliente.escolherCliente(primeiro);
    else if (busca && this.clientes()) this.cliente.adicionarCliente(busca);
  }
}
