import { inject, Injectable } from '@angular/core';
import { iguais } from '../../core/data/mesmo-conteudo';
import { diaEm } from '../../core/time/fuso';
import type { Pedido } from '../../orders/record/pedido';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { CarrinhoService } from '../carrinho.service';
import { jaPedida } from '../ja-pedida';
import { ProdutoExcluido } from '../linhas-no-cardapio';
import { AgendaDoPedido } from './agenda-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { SaidaDoCheckout } from './saida-do-checkout';

/** What the lines cost of an order that was placed before, and is being changed. */
@Injectable()
export class PrecosDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly agenda = inject(AgendaDoPedido);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly fidelidade = inject(FidelidadeDoPedido);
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
    const novas = semAsAceitas(pedido.produtos, this.mesmoAcordo(pedido, aceito) ? aceito.produtos : []);
    const atuais = await this.recalcular(novas);
    if (iguais(atuais, novas)) return;
    this.montagem.mudar({ produtos: pedido.produtos.map((linha) => atuais[novas.indexOf(linha)] ?? linha) });
    this.fidelidade.inserirDescontoFidelidade();
    this.cupom.atualizarDescontos();
  }

  private mesmoAcordo(pedido: Pedido, aceito: Pedido): boolean {
    return pedido.tipo === aceito.tipo && this.diaDo(pedido) === this.diaDo(aceito);
  }

  private diaDo({ agendado, agendamento }: Pedido): string {
    return diaEm((agendado && agendamento?.inicio.toDate()) || new Date(this.agenda.agora()));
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

/** Each line that was accepted stands for one of them, as for the back end. */
function semAsAceitas(linhas: ProdutoPedido[], aceitas: ProdutoPedido[]): ProdutoPedido[] {
  const restantes = [...aceitas];
  return linhas.filter((linha) => {
    const i = restantes.findIndex((antiga) => jaPedida(linha, antiga));
    if (i >= 0) restantes.splice(i, 1);
    return i < 0;
  });
}
