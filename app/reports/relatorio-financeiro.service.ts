import { Injectable } from '@angular/core';
import { Timestamp } from 'firebase/firestore';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http, ouSemResposta } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import type { Janela } from '../core/time/janela';
import { limitesDe, type Periodo } from '../core/time/periodos';
import type { DadosNegocio } from './dados-negocio';
import type { Entregas, PedidoEntregue } from './entregas';
import type { RespostaFaturamento } from './faturamento';
import type { Compras } from './compras-do-cliente';
import { RelatoriosNoAparelho } from './relatorios-no-aparelho';
import type { Alcance } from './vendas-do-periodo';

/** JSON writes a time as a text. */
type Escrito<T, Data extends keyof T> = Omit<T, Data> & Partial<Record<Data, string>>;

/** What the back end adds up for the reports. The orders of a year are too many for a phone. */
@Injectable({ providedIn: 'root' })
export class RelatorioFinanceiroService {
  constructor(
    private readonly http: Http,
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
    private readonly relatoriosNoAparelho: RelatoriosNoAparelho,
  ) {}

  /** What every request for a report carries: who asks, and in which form. */
  async getHttpHeader(): Promise<Record<'Content-Type' | 'Authorization', string>> {
    return { 'Content-Type': 'application/json', Authorization: await this.nuvem.identidade() };
  }

  /** Other back ends leave out what there is nothing of, and answer nothing where nothing was sold. */
  async faturamento({ janela, ...dias }: Alcance): Promise<Partial<RespostaFaturamento> | null> {
    if (!janela) return this.pedir('faturamento', dias);
    const resposta = this.pedir<RespostaFaturamento>('faturamento/horario', { ...dias, ...janela });
    return ouSemResposta(resposta, () => this.relatoriosNoAparelho.faturamento({ ...dias, janela }));
  }

  /** Nothing for a period in which nothing was sold, came or went. */
  async dadosNegocio({ inicio, termino }: Periodo): Promise<DadosNegocio | null> {
    return this.pedir('dadosnegocio', { inicio: `${inicio} 00:00:00`, termino: `${termino} 23:59:59` });
  }

  /** Up to 50 customers, whoever ordered most often or most rarely first. */
  async clientes(periodo: Periodo, menosCompram: boolean, janela?: Janela): Promise<Compras[]> {
    const corpo = { ...limitesDe(periodo), menosCompram, ...janela };
    const resposta = this.pedir<Escrito<Compras, 'ultimoPedido'>[]>('clientes', corpo);
    const clientes = resposta.then((escritos) =>
      escritos.map((cliente) => ({ ...cliente, ultimoPedido: lerData(cliente.ultimoPedido) })),
    );
    return ouSemResposta<Compras[]>(clientes, () => this.relatoriosNoAparelho.clientes(periodo, menosCompram, janela));
  }

  async entregas(periodo: Periodo): Promise<Entregas[]> {
    const resposta = this.pedir<Entregas[]>('entregas', limitesDe(periodo));
    return ouSemResposta(resposta, () => this.relatoriosNoAparelho.entregas(periodo));
  }

  /** What that deliverer took out; without one, the deliveries that nobody is named for. */
  async pedidosEntregues(periodo: Periodo, entregador: string | undefined): Promise<PedidoEntregue[]> {
    const corpo = { ...limitesDe(periodo), entregador };
    const resposta = this.pedir<Escrito<PedidoEntregue, 'data_insercao'>[]>('entregas/pedidos', corpo);
    const pedidos = resposta.then((escritos) =>
      escritos.map((pedido) => ({ ...pedido, data_insercao: lerData(pedido.data_insercao) })),
    );
    return ouSemResposta<PedidoEntregue[]>(pedidos, () =>
      this.relatoriosNoAparelho.pedidosEntregues(periodo, entregador),
    );
  }

  private async pedir<T>(relatorio: string, corpo: object): Promise<T> {
    const url = `${urlApi}/financeiro/relatorios/${relatorio}`;
    const cabecalhos = await this.getHttpHeader();
    return this.http.post(url, { ...corpo, localId: this.localService.id }, undefined, cabecalhos);
  }
}

function lerData(texto: string | undefined): Timestamp | undefined {
  return texto ? Timestamp.fromDate(new Date(texto)) : undefined;
}
