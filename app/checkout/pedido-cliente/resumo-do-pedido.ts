/*
 * Feeds the checkout's summary template with values computed from the order that is being put
 * together, so a changed order is read again without any call from here. It writes nothing back.
 * For loyalty, the order, the coupon and the programme are gathered into one plain situation, and
 * resumoDaFidelidade alone decides which lines are said and in which order.
 */
import { Component, computed, inject } from '@angular/core';
import { dinheiro } from '../../core/dinheiro';
import { distanciaLegivel } from '../../delivery/distancia-legivel';
import { numeroLegivel } from '../../core/numero-legivel';
import { FidelidadeService } from '../../loyalty/fidelidade.service';
import { textoDoTempo } from '../../orders/record/tempo-estimado';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { resumoDaFidelidade } from '../resumo-da-fidelidade';
import { pedidoGratis } from '../total-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { TaxaDoPedido } from './taxa-do-pedido';

/** What the order will be, as it stands now. */
@Component({
  selector: 'resumo-do-pedido',
  templateUrl: './resumo-do-pedido.html',
  styleUrl: './resumo-do-pedido.scss',
})
export class ResumoDoPedido {
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly taxa = inject(TaxaDoPedido);
  private readonly cupom = inject(CupomDoPedido);
  private readonly fidelidade = inject(FidelidadeDoPedido);
  private readonly fidelidadeService = inject(FidelidadeService);

  protected readonly pedido = this.montagem.pedido;
  protected readonly gratis = computed(() => pedidoGratis(this.pedido()));
  protected readonly distancia = computed(() => {
    // Without a fee by distance this is false, and an unmeasured or zero distance is falsy too, so
    // in each case nothing is shown instead of "0 KM".
    const km = this.taxa.taxaPorKm() && this.pedido().endereco_entrega?.distancia;
    return km ? `${distanciaLegivel(km)} KM` : undefined;
  });
  protected readonly previsao = computed(() => textoDoTempo(this.pedido(), this.montagem.local()?.config));

  protected readonly linhasDaFidelidade = computed(() => {
    const programa = this.fidelidade.programa();
    if (!programa) return [];
    const pedido = this.pedido();
    const { produtos } = pedido;
    // Decides the wording, and also how promotions count below: under cashback one promotional
    // line is enough, while with a product programme it matters only if no product accumulates.
    // With 1 accumulating product beside a promotional one, temPromocao stays false and the
    // promise of that product stands.
    const cashback = this.fidelidade.tipo() === 'cashback';
    const produtosAcumulados = this.fidelidadeService.getQntProdutosAcumulando(produtos);
    return resumoDaFidelidade({
      programa,
      cashback,
      valorMinimo: this.fidelidadeService.isValorMinimo(pedido),
      desconto: pedido.desc ?? 0,
      pontosReceber: this.fidelidade.pontosReceber(),
      produtosAcumulados,
      produtosResgatados: this.fidelidadeService.getQntProdutosResgatados(produtos),
      faltamProdutos: this.fidelidadeService.getQntParaGanharProduto(this.montagem.usuario(), produtos),
      temCupom: this.cupom.descontoCupom() > 0,
      temPromocao: (cashback || !produtosAcumulados) && produtos.some(({ produto }) => produto.isPromocao),
      temLinhas: produtos.length > 0,
    });
  });

  /**
   * A template reaches only members of its class, so the imported function is held as one.
   */
  protected readonly dinheiro = dinheiro;

  protected quantidade({ qnt, peso }: ProdutoPedido): string {
    // A count of zero or none means the line goes by weight; with no weight either it reads as
    // zero kilos.
    return qnt ? String(qnt) : `${numeroLegivel(peso ?? 0)}kg`;
  }
}
