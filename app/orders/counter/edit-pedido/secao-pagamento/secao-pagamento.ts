/*
 * Edits how the order is paid and tells the staff what is still owed or has to go back. The texts
 * rest on two states of the order: the one on this screen and leitura(), the one that was stored.
 * Comparing them shows whether a paid bill has grown or shrunk since. A discount or surcharge
 * replaces the order in edicao.pedido, and the computed values follow from there.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { FormaPagamentoTipo } from '../../../../core/business-document/local';
import { centavos, dinheiro } from '../../../../core/dinheiro';
import { Campo } from '../../../../core/forms/campo';
import { Mascara } from '../../../../core/forms/mascara';
import { DetalheDaForma } from '../../../../payment/campos-do-pagamento/detalhe-da-forma';
import { EscolhaDaForma } from '../../../../payment/campos-do-pagamento/escolha-da-forma';
import { formasOferecidas, semVendaAPrazo } from '../../../closing/formas-oferecidas';
import { jaPago } from '../../../record/partes-pagas';
import { aDevolver } from '../../../record/recebimentos';
import { trocoDoCliente } from '../../../record/troco';
import { comAcrescimo, comDesconto, trocarAjuste } from '../../../record/conta-do-pedido';
import { PedidoEmEdicao } from '../pedido-em-edicao';

/** How the customer pays, and what the staff takes off the bill or adds to it. */
@Component({
  selector: 'secao-pagamento',
  imports: [Campo, DetalheDaForma, EscolhaDaForma, IonInput, IonTextarea, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './secao-pagamento.html',
  styleUrl: '../secao.scss',
})
export class SecaoPagamento {
  protected readonly edicao = inject(PedidoEmEdicao);

  private readonly pedido = computed(() => this.edicao.pedido()!);
  protected readonly forma = computed(() => this.pedido().forma_pagamento);

  /**
   * No form of payment is offered until edicao.local() is there.
   */
  private readonly fps = computed(() => (this.edicao.local() ? formasOferecidas(this.edicao.local()!) : []));
  protected readonly formas = computed(() => (this.edicao.simples() ? semVendaAPrazo(this.fps()) : this.fps()));

  /** The order was paid as it was stored, and has grown on this screen. */
  private readonly cresceu = computed(() => {
    // Without a stored order the defaults apply, so a new order counts as unpaid and never as
    // grown.
    const { pago = false, valor_total = 0 } = this.edicao.leitura() ?? {};
    // Both totals go through centavos because sums of decimal fractions drift: 0.1 + 0.2 is
    // slightly more than 0.3 and would pass for growth.
    return pago && centavos(this.pedido().valor_total) > centavos(valor_total);
  });
  protected readonly resto = computed(() => {
    const { pago, valor_total } = this.pedido();
    const guardado = this.edicao.leitura();
    // Left out in one case only: the stored order was paid and the mark has been taken off on this
    // screen.
    const sobras = guardado && (pago || !guardado.pago) ? aDevolver(guardado, valor_total) : [];
    if (sobras.length) {
      // What was paid is the present total plus all that goes back. With a total of 40 and a
      // single entry of 10, the text begins with 50 as paid and then names the 10.
      const pagou = sobras.reduce((soma, { valor }) => soma + valor, valor_total);
      return [{ rotulo: 'Já pago', valor: pagou }, ...sobras]
        .map((um) => `${um.rotulo} ${dinheiro(um.valor)}.`)
        .join(' ');
    }
    // For a grown order the whole stored total counts as paid: stored at 50 and now at 62, it
    // shows 50 paid and 12 to pay. An order marked as paid gives 0 and therefore no text;
    // otherwise the parts paid so far count. The assertion holds because cresceu() is false
    // without a stored order.
    const antes = this.cresceu() ? guardado!.valor_total : pago ? 0 : jaPago(this.pedido());
    return antes ? `Já pago ${dinheiro(antes)}. Falta pagar ${dinheiro(valor_total - antes)}.` : undefined;
  });

  /**
   * Hidden for a grown order, whose payment covered only the former total, and while no form is
   * chosen. With prazo it appears only if simples() is true.
   */
  protected readonly exibePago = computed(
    () =>
      !this.cresceu() && Boolean(this.forma()) && (this.edicao.simples() || this.forma() !== FormaPagamentoTipo.prazo),
  );
  /** What goes back to the customer, while the cash is being counted. */
  protected readonly trocoDoCliente = computed(() => {
    // Neither null nor an amount of zero or less gets a line.
    const troco = trocoDoCliente(this.pedido());
    return troco !== null && troco > 0 ? `Troco: ${dinheiro(troco)}` : undefined;
  });

  protected readonly exibeAjustes = computed(
    () => Boolean(this.edicao.config()?.permiteAcrescimoJuros) && !this.edicao.isConsumir(),
  );
  /**
   * valueChanges does not emit the value that the control starts with, so this is undefined until
   * the first change.
   */
  private readonly valores = toSignal(this.edicao.form.controls.addAcrescimo.valueChanges);
  /**
   * Falls back on the control until then. With ?? an emitted false is kept, where || would pass
   * over it.
   */
  protected readonly addAcrescimo = computed(() => this.valores() ?? this.edicao.form.controls.addAcrescimo.value);

  protected darDesconto(): void {
    // Without a result from comDesconto the order stays as it is, and the refusal is left to
    // PedidoEmEdicao.
    const pedido = comDesconto(this.pedido(), this.edicao.form.controls.descontoEquipe.value);
    if (pedido) this.edicao.pedido.set(pedido);
    else this.edicao.recusarDesconto();
  }

  protected acrescentar(): void {
    this.edicao.pedido.set(comAcrescimo(this.pedido(), this.edicao.form.controls.acrescimo.value));
  }

  protected alternarAjuste({ detail }: ToggleCustomEvent): void {
    this.edicao.pedido.set(trocarAjuste(this.pedido(), detail.checked));
    // Both fields are emptied, so that an amount typed before the switch is not applied after it.
    this.edicao.preencher({ descontoEquipe: null, acrescimo: null });
  }
}
