/*
 * Shows the chosen customer and lets the staff send the order to another of that customer's
 * addresses. What it displays is derived from the signals of PedidoEmEdicao, and it keeps no state
 * of its own. A selection is first compared with the address that the order has now, and only a
 * different one goes on to EnderecoDaEntrega.
 */
import { Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { SelectCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { temEndereco } from '../../../../core/business-document/endereco';
import type { Endereco } from '../../../../core/business-document/endereco';
import { enderecoEmLinhas, enderecoEmTexto } from '../../../../core/business-document/endereco-em-linhas';
import { Campo } from '../../../../core/forms/campo';
import { ClienteDaEdicao } from '../cliente-da-edicao';
import { EnderecoDaEntrega } from '../endereco-da-entrega';
import { PedidoEmEdicao } from '../pedido-em-edicao';

addIcons({ addOutline });

/** The chosen customer, and to which address the order goes. */
@Component({
  selector: 'resumo-do-cliente',
  imports: [Campo, IonButton, IonIcon, IonSelect, IonSelectOption, ReactiveFormsModule],
  templateUrl: './resumo-do-cliente.html',
  styleUrl: '../secao.scss',
})
export class ResumoDoCliente {
  protected readonly edicao = inject(PedidoEmEdicao);
  protected readonly cliente = inject(ClienteDaEdicao);
  protected readonly endereco = inject(EnderecoDaEntrega);

  /**
   * The assertion relies on an order being open while this is shown: linhas and alterarEndereco
   * read its fields without a check and would throw on null.
   */
  protected readonly pedido = computed(() => this.edicao.pedido()!);
  protected readonly enderecos = computed(() => this.edicao.cliente()?.enderecos ?? []);
  protected readonly linhas = computed(() => {
    const { endereco_entrega } = this.pedido();
    return this.edicao.isEntregar() && temEndereco(endereco_entrega) ? enderecoEmLinhas(endereco_entrega) : [];
  });
  protected readonly enderecoEmTexto = enderecoEmTexto;

  /**
   * Compares four fields instead of references, so a copy of an address still matches. Null,
   * undefined and an empty string are the same here: a complemento of '' equals a missing one, and
   * two null addresses are equal. A difference in cidade or uf alone goes unnoticed.
   */
  protected compareEndereco(a: Endereco | null, b: Endereco | null): boolean {
    const membros = ['bairro', 'logradouro', 'numero', 'complemento'] as const;
    return membros.every((membro) => (a?.[membro] || null) === (b?.[membro] || null));
  }

  protected async alterarEndereco({ detail }: SelectCustomEvent<Endereco>): Promise<void> {
    // An event that only repeats the present address ends here and does not set off
    // alterarEndereco again.
    if (!this.compareEndereco(detail.value, this.pedido().endereco_entrega)) {
      await this.endereco.alterarEndereco(detail.value);
    }
  }
}
