/*
 * Offers the ways to pay and passes what is chosen on to the order. Payment form and card go
 * through PagamentoDoPedido, while the PIX key is written straight into PedidoEmMontagem. After a
 * choice of form or key, the key that the order then holds is copied to the clipboard, and
 * `exibirPix` turns on a short notice about it.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { SelectCustomEvent } from '@ionic/angular';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { addOutline, checkmarkOutline } from 'ionicons/icons';
import type { FormaPagamentoTipo } from '../../../core/business-document/local';
import { copiarTexto } from '../../../core/device/copiar-texto';
import { Mascara } from '../../../core/forms/mascara';
import { mesmoId } from '../../../core/forms/mesmo-id';
import { exibirFormaPagamento } from '../../../orders/record/textos-do-pagamento';
import { rotuloDoCartao, type Cartao } from '../../../payment/cartao';
import { cartoesDaMaquininha, chavesPix } from '../../../payment/formas-de-pagamento';
import { pedidoGratis } from '../../total-do-pedido';
import { ConferenciaDoPedido } from '../conferencia-do-pedido';
import { PagamentoDoPedido } from '../pagamento-do-pedido';
import { PedidoEmMontagem } from '../pedido-em-montagem';
import { CampoDoPedido } from './campo-do-pedido';
import { DescontosDoPedido } from './descontos-do-pedido';
import { DocumentoDaNota } from './documento-da-nota';
import { ValorDoCampo } from './valor-do-campo';

addIcons({ addOutline, checkmarkOutline });

const AVISO_MS = 5000;

/** Discounts, and how the rest is paid. */
@Component({
  selector: 'etapa-pagamento',
  imports: [
    CampoDoPedido,
    DescontosDoPedido,
    DocumentoDaNota,
    IonIcon,
    IonInput,
    IonSelect,
    IonSelectOption,
    Mascara,
    ValorDoCampo,
  ],
  templateUrl: './etapa-pagamento.html',
  styleUrl: './etapa-pagamento.scss',
})
export class EtapaPagamento {
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly pagamento = inject(PagamentoDoPedido);
  protected readonly conferencia = inject(ConferenciaDoPedido);
  protected readonly pedido = this.montagem.pedido;

  /**
   * The `!` relies on the place being loaded before the value is first read. A computed runs only
   * when something reads it, so creating the step earlier does no harm.
   */
  protected readonly cartoesDaMaquininha = computed(() => cartoesDaMaquininha(this.montagem.local()!));
  protected readonly chavesPix = computed(() => chavesPix(this.montagem.local()!));
  protected readonly gratis = computed(() => pedidoGratis(this.pedido()));
  protected readonly exibirPix = signal(false);

  protected readonly rotulo = exibirFormaPagamento;
  protected readonly compareCartao = mesmoId;

  protected escolherForma({ detail }: SelectCustomEvent<FormaPagamentoTipo>): void {
    this.pagamento.escolherForma(detail.value);
    // Has to follow the choice, since the key is read from the order and not from the event. An
    // order without a key copies nothing.
    void this.copiarChave();
  }

  protected escolherChavePix({ detail }: SelectCustomEvent<string>): void {
    this.montagem.mudar({ chavePix: detail.value });
    void this.copiarChave();
  }

  protected escolherCartao({ detail }: SelectCustomEvent<Cartao>): void {
    this.pagamento.escolherCartao(detail.value);
  }

  protected rotuloDoCartao(cartao: Cartao): string {
    // Missing parts are dropped before joining, so they leave no stray spaces. Without `this.`,
    // the inner call goes to the imported function and not back into this method.
    return [cartao.mascara, cartao.bandeira, rotuloDoCartao(cartao)].filter(Boolean).join(' ');
  }

  protected texto({ value }: HTMLIonInputElement): string {
    return String(value ?? '');
  }

  /** The customer pays in his banking app, where he needs the key. */
  private async copiarChave(): Promise<void> {
    const { chavePix } = this.pedido();
    // The order of the tests matters: without a key the clipboard is not touched, and a failed
    // copy shows no notice. While the notice is up, a further key is still copied but starts no
    // second timer: with copies at 0 and 3 seconds, it goes away at 5 seconds.
    if (!chavePix || !(await copiarTexto(chavePix)) || this.exibirPix()) return;
    this.exibirPix.set(true);
    setTimeout(() => this.exibirPix.set(false), AVISO_MS);
  }
}
