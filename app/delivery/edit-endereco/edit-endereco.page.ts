import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Usuario } from '../../accounts/usuario';
import type { Endereco } from '../../core/endereco';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

@Component({
  selector: 'page-edit-endereco',
  imports: [CabecalhoTela, IonContent],
  template: '<cabecalho-tela titulo="Cadastrar Endereço" saida="voltar" /><ion-content />',
})
export class EditEnderecoPage {
  /** Whose `enderecos` receive the address; the signed-in person when missing. */
  readonly usuario = input<Usuario>();
  /** The address to edit; without it a new one is entered. */
  readonly endereco = input<Endereco>();
  /** Its position in `enderecos`; without it the address is appended. */
  readonly index = input<number>();
  /** A customer adds a delivery address while ordering: it is saved and returned. */
  readonly setarEnderecoParaEntrega = input(false);
  /** An address of a customer is to be saved to that customer and returned. */
  readonly isSalvarCliente = input(false);
  /** The staff edits for somebody else; the address is returned. */
  readonly isLocalEditando = input(false);
  /** An address of the business itself. */
  readonly isEnderecoLocal = input(false);
  /** The staff adds an address for an order. */
  readonly isEditandoPedido = input(false);
  /** The address is returned and not stored. */
  readonly apenasRetornar = input(false);
  /** The billing address of a card. */
  readonly cartao = input(false);
}
