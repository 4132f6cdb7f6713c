/*
 * Shows a field for the CPF or CNPJ and keeps what is typed in the order's `cliente`. The settings
 * of the business decide whether the field appears and whether its label calls it optional;
 * ConferenciaDoPedido supplies the error and is told when the field is left.
 */
import { Component, computed, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Mascara } from '../../../core/forms/mascara';
import { ConferenciaDoPedido } from '../conferencia-do-pedido';
import { PedidoEmMontagem } from '../pedido-em-montagem';
import { CampoDoPedido } from './campo-do-pedido';
import { ValorDoCampo } from './valor-do-campo';

/** The document that goes on the receipt, where the business issues one or asks for it. */
@Component({
  selector: 'documento-da-nota',
  imports: [CampoDoPedido, IonInput, Mascara, ValorDoCampo],
  template: `
    @if (exibe()) {
      <ion-input
        placeholder="Informe para nota"
        [label]="obrigatorio() ? 'CPF/CNPJ para nota' : 'CPF/CNPJ para nota (Opcional)'"
        mascara="cpfCnpj"
        [valor]="montagem.pedido().cliente?.cpfCnpj"
        [erro]="conferencia.erro('cpfCnpj')"
        (ionInput)="digitar($event.target.value)"
        (ionBlur)="conferencia.tocar('cpfCnpj')"
      />
    }
  `,
})
export class DocumentoDaNota {
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly conferencia = inject(ConferenciaDoPedido);

  protected readonly obrigatorio = computed(() => Boolean(this.montagem.local()?.config?.cpfObrigatorioPedido));
  protected readonly exibe = computed(() => {
    // A required document shows the field even where `emiteNf` is off. The order must have a
    // `cliente` too, since `digitar` builds on it.
    const pede = this.montagem.local()?.defNotaFiscal?.emiteNf || this.obrigatorio();
    return Boolean(pede && this.montagem.pedido().cliente);
  });

  protected digitar(texto: string | number | null | undefined): void {
    const { cliente } = this.montagem.pedido();
    // The other data of the customer are copied over, as the whole `cliente` is replaced. An
    // emptied field is stored as null, and any typing sets `cpfCnpjDaConta` to false, even if the
    // same number results.
    this.montagem.mudar({ cliente: { ...cliente, cpfCnpj: String(texto ?? '') || null, cpfCnpjDaConta: false } });
  }
}
