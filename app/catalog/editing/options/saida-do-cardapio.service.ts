import { Injectable } from '@angular/core';
import { MsgService } from '../../../core/messages/msg.service';
import { podeSerPedido } from '../../choices/pode-ser-pedido';
import type { Produto } from '../../produto';

/** A product of which too little is left to choose from leaves the menu by itself. Whoever causes that is asked before. */
@Injectable({ providedIn: 'root' })
export class SaidaDoCardapio {
  constructor(private readonly msgService: MsgService) {}

  /** Answers whether the products may become what stands beside them. */
  async aceitar(mudancas: [antes: Produto, depois: Produto][]): Promise<boolean> {
    const saem = mudancas.filter(([antes, depois]) => podeSerPedido(antes) && !podeSerPedido(depois));
    if (!saem.length) return true;
    return this.msgService.perguntar('Cuidado!', saem.map(([{ nome }]) => `• ${nome}`).join('\n'), {
      subtitulo: 'Faltarão itens para o cliente escolher, e estes produtos sairão do cardápio:',
      sim: 'Salvar mesmo assim',
    });
  }
}
