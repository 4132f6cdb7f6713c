import { inject, Injectable } from '@angular/core';
import { numero } from '../../../core/dinheiro';
import { MsgService } from '../../../core/messages/msg.service';
import type { Cupom } from '../../../customers/cupom';
import { cupomQueFica } from '../../../customers/cupom-que-fica';
import { DescontoService } from '../../../customers/desconto.service';
import { atualizarConta, somar } from '../../record/conta-do-pedido';
import type { Pedido } from '../../record/pedido';
import { PedidoEmEdicao } from './pedido-em-edicao';

/** What the order on the screen comes to. With its lines and its fee goes what the customer's coupon gives. */
@Injectable()
export class ContaDaEdicao {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly descontoService = inject(DescontoService);
  private readonly msgService = inject(MsgService);

  /** Null once the business has deleted it. */
  private cupom?: Cupom | null;

  async lerCupom({ cupom, cupomId }: Pedido): Promise<void> {
    this.cupom = cupom && cupomId ? ((await this.descontoService.buscarUmaVezPorId(cupomId)) ?? null) : undefined;
  }

  /** `mudar` gives what is different, with the total that follows from it. */
  mudar(mudar: (pedido: Pedido) => Partial<Pedido>): void {
    const antes = this.edicao.pedido();
    if (!antes) return;
    const pedido = atualizarConta(this.comCupom({ ...antes, ...mudar(antes) }));
    this.edicao.pedido.set(pedido);
    // The total rises by more than the dish costs, or does not fall with the fee, and the customer asks why.
    if (antes.cupom && !pedido.cupom && pedido.produtos.length) {
      this.msgService.exibirToast('O cupom do cliente não vale mais para este pedido.');
    }
  }

  private comCupom(pedido: Pedido): Pedido {
    if (this.cupom === undefined) return pedido;
    const cupom = cupomQueFica(this.cupom ?? undefined, this.edicao.leitura()!, pedido);
    return { ...pedido, cupom, valor_total: somar(pedido.valor_total, numero(pedido.cupom) - cupom) };
  }
}
