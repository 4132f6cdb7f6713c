import { inject, Injectable } from '@angular/core';
import { LocalService } from '../../../core/business-document/local.service';
import { numero } from '../../../core/dinheiro';
import { MsgService } from '../../../core/messages/msg.service';
import type { Cupom } from '../../../customers/cupom';
import { cupomQueFica } from '../../../customers/cupom-que-fica';
import { DescontoService } from '../../../customers/desconto.service';
import { descontoQueFica } from '../../../loyalty/desconto-que-fica';
import { atualizarConta, somar } from '../../record/conta-do-pedido';
import type { Pedido } from '../../record/pedido';
import { PedidoEmEdicao } from './pedido-em-edicao';

/** What the order on the screen comes to. With its lines and its fee goes what the customer's points and coupon give. */
@Injectable()
export class ContaDaEdicao {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly descontoService = inject(DescontoService);
  private readonly localService = inject(LocalService);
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
    const pedido = atualizarConta(this.comDescontos({ ...antes, ...mudar(antes) }));
    this.edicao.pedido.set(pedido);
    // The total rises by more than the dish costs, or does not fall with the fee, and the customer asks why.
    if (!pedido.produtos.length) return;
    if (antes.desc && !pedido.desc) {
      this.msgService.exibirToast('Os pontos do cliente não valem mais para este pedido.');
    }
    if (antes.cupom && !pedido.cupom) {
      this.msgService.exibirToast('O cupom do cliente não vale mais para este pedido.');
    }
  }

  private comDescontos(pedido: Pedido): Pedido {
    const lido = this.edicao.leitura()!;
    const { fidelidade } = this.localService.local ?? {};
    const comPontos = lido.desc ? comDado(pedido, 'desc', descontoQueFica(fidelidade, lido, pedido)) : pedido;
    if (this.cupom === undefined) return comPontos;
    return comDado(comPontos, 'cupom', cupomQueFica(this.cupom ?? undefined, lido, comPontos));
  }
}

/** The order with so much off by points or by its coupon. */
function comDado(pedido: Pedido, campo: 'desc' | 'cupom', dado: number): Pedido {
  return { ...pedido, [campo]: dado, valor_total: somar(pedido.valor_total, numero(pedido[campo]) - dado) };
}
