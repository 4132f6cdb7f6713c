import { Injectable } from '@angular/core';
import { limit, orderBy, query, startAfter, startAt, where } from 'firebase/firestore';
import { ambiente } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { lerUmaVez } from '../core/data/uma-vez';
import { dentroDaJanela, type Janela } from '../core/time/janela';
import { limitesDe, type Periodo } from '../core/time/periodos';
import type { Entregador } from '../orders/deliverers/entregador';
import { PedidoService } from '../orders/pedido.service';
import type { Pedido } from '../orders/record/pedido';
import { lerBalanco, type BalancoGuardado } from './balanco-do-produto';
import { ComprasPorCliente, type Compras } from './compras-do-cliente';
import { EntregasPorEntregador, foiEntregue, type Entregas, type PedidoEntregue } from './entregas';
import { ProdutosDoPeriodo } from './produtos-do-periodo';
import { Faturamento, type RespostaFaturamento } from './faturamento';
import type { ProdutosVendidos } from './produtos-vendidos';
import { VendasDoPeriodo, type Alcance } from './vendas-do-periodo';

/** Adds up what the back end has no request for, where it is another one than ours. */
@Injectable({ providedIn: 'root' })
export class RelatoriosNoAparelho {
  constructor(
    private readonly localService: LocalService,
    private readonly pedidoService: PedidoService,
  ) {}

  async faturamento(alcance: Alcance): Promise<RespostaFaturamento> {
    return new Faturamento().somar(await this.vendas(alcance)).resposta();
  }

  async clientes(periodo: Periodo, menosCompram: boolean, janela?: Janela): Promise<Compras[]> {
    const compras = new ComprasPorCliente();
    for (const venda of await this.vendas(limitesDe(periodo))) {
      if (!janela || dentroDaJanela(venda.data_insercao!.toDate(), janela)) compras.incluir(venda);
    }
    return compras.emOrdem(menosCompram);
  }

  async entregas(periodo: Periodo): Promise<Entregas[]> {
    const entregadores = query(this.localService.colecao('entregadores'), orderBy('nome'));
    const entregas = new EntregasPorEntregador(await lerUmaVez<Entregador>(entregadores));
    for (const venda of await this.vendas(limitesDe(periodo))) entregas.incluir(venda);
    return entregas.linhas();
  }

  async pedidosEntregues(periodo: Periodo, entregador: string | undefined): Promise<PedidoEntregue[]> {
    const vendas = await this.vendas(limitesDe(periodo));
    return vendas.filter((venda) => foiEntregue(venda) && venda.entregador?.id === entregador) as PedidoEntregue[];
  }

  /** The back end keeps what was sold on each day. */
  async produtos(periodo: Periodo, janela?: Janela): Promise<ProdutosVendidos> {
    const soma = new ProdutosDoPeriodo(janela && ((momento) => dentroDaJanela(momento, janela)));
    const { inicio, termino } = limitesDe(periodo);
    const balancos = query(
      this.localService.colecao('balancos_produtos'),
      where('dia', '<=', termino),
      orderBy('dia'),
      limit(ambiente.limitFirebase),
    );
    let dias = await lerUmaVez<BalancoGuardado>(query(balancos, startAt(inicio)));
    while (dias.length) {
      for (const dia of dias) soma.somar(lerBalanco(dia));
      const ultimo = dias[ambiente.limitFirebase - 1];
      dias = ultimo ? await lerUmaVez(query(balancos, startAfter(ultimo.dia))) : [];
    }
    return soma.resposta();
  }

  private async vendas(alcance: Alcance): Promise<readonly Pedido[]> {
    const vendas = new VendasDoPeriodo(this.pedidoService, alcance);
    await vendas.lerTodas();
    return vendas.pedidos();
  }
}
