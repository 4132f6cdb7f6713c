/*
 * Edits what an order at the counter begins with, such as its kind, its scheduled time and the way
 * its service fee is set. The handlers unwrap the change events of the Ionic controls, drop those
 * that bring nothing new, and pass the rest to DadosDaEdicao. The mode of the fee is the
 * exception: it is changed right here, in the order and then in the form. The parent says whether
 * the kind may be changed and is told through seguir when to move on.
 */
import { Component, computed, inject, input, output, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { SelectCustomEvent, ToggleCustomEvent } from '@ionic/angular';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Campo } from '../../../../core/forms/campo';
import { Mascara } from '../../../../core/forms/mascara';
import { mesmoId } from '../../../../core/forms/mesmo-id';
import { dataHora } from '../../../../core/time/data-hora';
import { rotuloDoLugar } from '../../../../delivery/endereco-retirar';
import type { HorarioAgendamento } from '../../../../hours/horario-agendamento';
import { nomeDoTipo } from '../../../record/nome-do-tipo';
import type { TipoPedido } from '../../../record/pedido';
import { trocarTaxaDeServico } from '../../../record/conta-do-pedido';
import { DadosDaEdicao } from '../dados-da-edicao';
import { PedidoEmEdicao } from '../pedido-em-edicao';

/** How, when and for whom: what an order at the counter begins with. */
@Component({
  selector: 'secao-dados',
  imports: [Campo, IonInput, IonSelect, IonSelectOption, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './secao-dados.html',
  styleUrl: '../secao.scss',
})
export class SecaoDados {
  protected readonly edicao = inject(PedidoEmEdicao);
  protected readonly dados = inject(DadosDaEdicao);

  /** The kind of order can be changed, until it has left for its customer. */
  readonly trocaTipo = input(false);
  /** The name is there, and the next thing is what the customer wants. */
  readonly seguir = output();

  protected readonly dataHora = dataHora;
  protected readonly mesmo = mesmoId;
  protected readonly rotuloDoLugar = rotuloDoLugar;
  private readonly nome = viewChild<IonInput>('nome');

  protected readonly pedido = computed(() => this.edicao.pedido()!);
  /**
   * A config that has not arrived counts as no permission. The payment section asks for the same
   * setting in exibeAjustes, but with isConsumir() false, so the two are not offered for the same
   * order.
   */
  protected readonly exibeTaxa = computed(() => {
    const { isConsumir, config, form } = this.edicao;
    return isConsumir() && Boolean(config()?.permiteAcrescimoJuros) && !form.controls.addAcrescimo.value;
  });

  /**
   * Does nothing while the input is not rendered, since the query is not a required one.
   */
  async focarNome(): Promise<void> {
    await this.nome()?.setFocus();
  }

  protected rotulo(tipo: TipoPedido): string {
    return `Para ${nomeDoTipo(tipo)}`;
  }

  protected alternarAgendamento({ detail }: ToggleCustomEvent): void {
    this.dados.alternarAgendamento(detail.checked);
  }

  protected selecionarHorario({ detail }: SelectCustomEvent<HorarioAgendamento | null>): void {
    // An empty selection is ignored, so a time once chosen cannot be removed this way.
    if (detail.value) this.dados.selecionarHorario(detail.value);
  }

  protected async alterarTipo({ detail }: SelectCustomEvent<TipoPedido>): Promise<void> {
    // Selecting the kind that the order already has changes nothing, and alterarTipo is spared the
    // call.
    if (detail.value !== this.pedido().tipo) await this.dados.alterarTipo(detail.value);
  }

  protected alterarModoDaTaxa({ detail }: ToggleCustomEvent): void {
    const acrescimoReais = detail.checked;
    // Without this return, an event that repeats the present mode would still empty the amount
    // below.
    if (acrescimoReais === this.pedido().acrescimoReais) return;
    this.edicao.pedido.set(trocarTaxaDeServico(this.pedido(), acrescimoReais));
    // The amount was typed for the other mode, so it does not outlive the switch. If checked is
    // true and the order has false, the order is replaced first and valorAcrescimo then becomes
    // null.
    this.edicao.preencher({ valorAcrescimo: null });
  }
}
