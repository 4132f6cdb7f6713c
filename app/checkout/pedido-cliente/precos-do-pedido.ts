import { inject, Injectable } from '@angular/core';
import { diaEm } from '../../core/time/fuso';
import type { Pedido } from '../../orders/record/pedido';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { CarrinhoService } from '../carrinho.service';
import { jaPedida } from '../ja-pedida';
import { ProdutoExcluido } from '../linhas-no-cardapio';
import { CupomDoPedido } from './cupom-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { SaidaDoCheckout } from './saida-do-checkout';

/** What the lines cost of an order that was placed before, and is being changed. */
@Injectable()
export class PrecosDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly cupom = inject(CupomDoPedido);
  private readonly saida = inject(SaidaDoCheckout);
  private readonly carrinhoService = inject(CarrinhoService);

  /**
   * What the order has keeps its price, as long as it is for the same day and handed over in the same way. Everything else
   * costs what the menu says now.
   */
  async atualizar(): Promise<void> {
    const aceito = this.gravacao.guardado();
    if (this.saida.rascunho || !aceito) return;
    const pedido = this.montagem.pedido();
    const aceitas = mesmoAcordo(pedido, aceito) ? aceito.produtos : [];
    const novas = pedido.produtos.filter((linha) => !aceitas.some((antiga) => jaPedida(linha, antiga)));
    if (!novas.length) return;
    const atuais = await this.recalcular(novas);
    this.montagem.mudar({ produtos: pedido.produtos.map((linha) => atuais[novas.indexOf(linha)] ?? linha) });
    this.cupom.atualizarDescontos();
  }

  /** The back end says which product has left the menu. */
  private async recalcular(linhas: ProdutoPedido[]): Promise<ProdutoPedido[]> {
    try {
      return await this.carrinhoService.noCardapio.recalcularTodas(linhas);
    } catch (erro) {
      if (erro instanceof ProdutoExcluido) return linhas;
      throw erro;
    }
  }
}

function mesmoAcordo(pedido: Pedido, aceito: Pedido): boolean {
  return pedido.tipo === aceito.tipo && diaDo(pedido) === diaDo(aceito);
}

function diaDo({ agendado, agendamento }: Pedido): string {
  return diaEm((agendado && agendamento?.inicio.toDate()) || new Date());
}
