/*
 * Two text fields and the invoice document field feed the order that is being built. Each
 * keystroke goes into the shared PedidoEmMontagem, and `usuario` brings the stored value back to
 * the fields. ConferenciaDoPedido hears when a field is left and supplies the message shown below
 * it.
 */
import { Component, computed, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { AuthService } from '../../../accounts/auth.service';
import { Mascara } from '../../../core/forms/mascara';
import { ConferenciaDoPedido } from '../conferencia-do-pedido';
import { PedidoEmMontagem } from '../pedido-em-montagem';
import { CampoDoPedido } from './campo-do-pedido';
import { DocumentoDaNota } from './documento-da-nota';
import { ValorDoCampo } from './valor-do-campo';

/** Somebody without an account says who he is. */
@Component({
  selector: 'etapa-anonimo',
  imports: [CampoDoPedido, DocumentoDaNota, IonInput, Mascara, ValorDoCampo],
  template: `
    <ion-input
      label="Nome completo"
      placeholder="Digite o seu nome"
      autocomplete="name"
      autocapitalize="words"
      [valor]="usuario()?.nome"
      [erro]="conferencia.erro('nome')"
      (ionInput)="digitarNome($event.target)"
      (ionBlur)="conferencia.tocar('nome')"
    />
    <ion-input
      label="Celular"
      placeholder="Digite o número celular"
      autocomplete="tel-national"
      mascara="telefone"
      [disabled]="temCelular"
      [valor]="usuario()?.celular"
      [erro]="conferencia.erro('celular')"
      (ionInput)="montagem.mudarAnonimo({ celular: texto($event.target) })"
      (ionBlur)="conferencia.tocar('celular')"
    />
    <documento-da-nota />
  `,
  styles: `
    :host {
      display: grid;
      gap: 14px;
    }
  `,
})
export class EtapaAnonimo {
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly conferencia = inject(ConferenciaDoPedido);
  /**
   * Read once when the step is created, so a phone that the account gets later does not lock the
   * field.
   */
  protected readonly temCelular = Boolean(inject(AuthService).phone);
  protected readonly usuario = computed(() => this.montagem.usuario());

  /** A name has neither digits nor wide gaps. */
  protected digitarNome(campo: HTMLIonInputElement): void {
    // Digits go first, because removing one can leave two spaces side by side: "Ana 2 Lima"
    // becomes "Ana  Lima" and then "Ana Lima".
    const nome = this.texto(campo).replace(/\d/g, '').replace(/\s+/g, ' ');
    // `[valor]` leaves a focused field alone, so the cleaned name has to be put back here.
    if (nome !== campo.value) campo.value = nome;
    this.montagem.mudarAnonimo({ nome });
  }

  protected texto({ value }: HTMLIonInputElement): string {
    return String(value ?? '');
  }
}
