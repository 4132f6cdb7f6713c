/*
 * Decides which parts of the discount step are shown and words what the coupon gives or still asks
 * for. Everything is computed from CupomDoPedido and the order; the one thing written back is the
 * typed code, which `inserirCupom` reads later.
 */
import { Component, computed, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { dinheiro } from '../../../core/dinheiro';
import { numeroLegivel } from '../../../core/numero-legivel';
import { TipoValorCupom } from '../../../customers/cupom';
import { CupomDoPedido } from '../cupom-do-pedido';
import { FidelidadeDoPedido } from '../fidelidade-do-pedido';
import { PedidoEmMontagem } from '../pedido-em-montagem';
import { CampoDoPedido } from './campo-do-pedido';
import { ValorDoCampo } from './valor-do-campo';

/** The customer's points, and his coupon. */
@Component({
  selector: 'descontos-do-pedido',
  imports: [CampoDoPedido, IonInput, IonToggle, ValorDoCampo],
  templateUrl: './descontos-do-pedido.html',
  styleUrl: './descontos-do-pedido.scss',
})
export class DescontosDoPedido {
  protected readonly cupom = inject(CupomDoPedido);
  protected readonly fidelidade = inject(FidelidadeDoPedido);
  private readonly montagem = inject(PedidoEmMontagem);

  /**
   * Hidden for an empty cart, and while `desc` holds a discount. Until the coupon queries have
   * answered, their undefined counts as no coupon.
   */
  protected readonly exibeCupom = computed(() => {
    const { produtos, desc } = this.montagem.pedido();
    const existe = this.cupom.existeCupomAuto() || this.cupom.existeCodigo();
    return existe && produtos.length > 0 && !desc;
  });
  /**
   * Goes by the amount taken off, not by the coupon being held: an automatic one that waits for a
   * larger order is in `cupom()` with a discount of 0.
   */
  protected readonly aplicado = computed(() => this.cupom.descontoCupom() > 0);
  /** Where the only coupon is given by itself, there is no code to type. */
  protected readonly exibeCodigo = computed(() => !this.aplicado() && this.cupom.existeCodigo());

  /** What the coupon gives: "10%", or an amount. */
  private readonly desconto = computed(() => {
    const { tipoValor, valorDesconto } = this.cupom.cupom() ?? {};
    if (tipoValor === TipoValorCupom.pct) return `${numeroLegivel(valorDesconto ?? 0)}%`;
    // Once applied, a coupon of an amount shows what was really taken off; before that, its
    // nominal value. A percentage reads the same in both cases, 10 as "10%".
    return dinheiro(this.aplicado() ? this.cupom.descontoCupom() : valorDesconto);
  });
  /**
   * A held coupon worth 10 with a minimum of 50 is announced as needing a purchase of 50. Once it
   * takes something off, the text tells what was received. Held without a minimum, it gives no
   * text.
   */
  protected readonly informacao = computed(() => {
    const cupom = this.cupom.cupom();
    if (!cupom) return undefined;
    if (this.aplicado()) return `Você recebeu ${this.desconto()} de desconto`;
    const minimo = dinheiro(cupom.valorMinimo);
    return cupom.valorMinimo
      ? `Para ganhar ${this.desconto()} de desconto, precisa comprar no mínimo ${minimo}`
      : undefined;
  });

  protected digitar(texto: string | number | null | undefined): void {
    // A cleared field becomes an empty string, for which `inserirCupom` asks for the code instead
    // of searching.
    this.cupom.codigoInformado.set(String(texto ?? ''));
  }
}
