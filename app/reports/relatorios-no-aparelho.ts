/*
 * Computes the report figures on the device, from the orders themselves. The public methods read
 * the orders of their period through the private `vendas` and hand them to an accumulator or a
 * filter that shapes the answer. Nothing is kept between calls, so each report reads its orders
 * anew.
 */
import { Injectable } from '@angular/core';
import { orderBy, query } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { lerUmaVez } from '../core/data/uma-vez';
import { dentroDaJanela, type Janela } from '../core/time/janela';
import { limitesDe, type Periodo } from '../core/time/periodos';
import type { Entregador } from '../orders/deliverers/entregador';
import { PedidoService } from '../orders/pedido.service';
import type { Pedido } from '../orders/record/pedido';
import { ComprasPorCliente, type Compras } from './compras-do-cliente';
import { EntregasPorEntregador, foiEntregue, type Entregas, type PedidoEntregue } from './entregas';
import { Faturamento, type RespostaFaturamento } from './faturamento';
import { VendasDoPeriodo, type Alcance } from './vendas-do-periodo';

/** Adds up what the back end has no request for, where it is another one than ours. */
@Injectable({ providedIn: 'root' })
export class RelatoriosNoAparelho {
  constructor(
    private readonly localService: LocalService,
    private readonly pedidoService: PedidoService,
  ) {}

  /**
   * Takes the whole scope, so a window of hours in it is already applied while the pages are read,
   * unlike in `clientes`.
   */
  async faturamento(alcance: Alcance): Promise<RespostaFaturamento> {
    return new Faturamento().somar(await this.vendas(alcance)).resposta();
  }

  async clientes(periodo: Periodo, menosCompram: boolean, janela?: Janela): Promise<Compras[]> {
    const compras = new ComprasPorCliente();
    // The limits go in without the window, so the query runs with its window flag false. The hours
    // are checked here instead, on the orders that came back.
    for (const venda of await this.vendas(limitesDe(periodo))) {
      if (!janela || dentroDaJanela(venda.data_insercao!.toDate(), janela)) compras.incluir(venda);
    }
    return compras.emOrdem(menosCompram);
  }

  async entregas(periodo: Periodo): Promise<Entregas[]> {
    const entregadores = query(this.localService.colecao('entregadores'), orderBy('nome'));
    // The deliverers have to be read before the sales, because the accumulator is built from them.
    const entregas = new EntregasPorEntregador(await lerUmaVez<Entregador>(entregadores));
    for (const venda of await this.vendas(limitesDe(periodo))) entregas.incluir(venda);
    return entregas.linhas();
  }

  async pedidosEntregues(periodo: Periodo, entregador: string | undefined): Promise<PedidoEntregue[]> {
    const vendas = await this.vendas(limitesDe(periodo));
    // Without an `entregador` this finds the delivered orders that have none: a missing deliverer
    // gives undefined on both sides of the comparison.
    return vendas.filter((venda) => foiEntregue(venda) && venda.entregador?.id === entregador) as PedidoEntregue[];
  }

  private async vendas(alcance: Alcance): Promise<readonly Pedido[]> {
    const vendas = new VendasDoPeriodo(this.pedidoService, alcance);
    // The signal is empty until the pages have arrived, so it may be read only after this wait.
    // Reading also ends at MAXIMO_DE_PEDIDOS.
    await vendas.lerTodas();
    return vendas.pedidos();
  }
}
