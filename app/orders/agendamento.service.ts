import { Injectable } from '@angular/core';
import { doc, getDoc, getDocs, orderBy, query, where, type QuerySnapshot, type Timestamp } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import type { Agendamento, AgendamentoComPedido } from './agendamento';
import type { Pedido } from './record/pedido';

/** Reads which slots are booked. Only `PedidoService` books and frees them. */
@Injectable({ providedIn: 'root' })
export class AgendamentoService {
  constructor(private readonly localService: LocalService) {}

  /** The slots that begin from then on, the earliest first, each with its order. */
  async agendamentos(inicio: Timestamp): Promise<AgendamentoComPedido[]> {
    const { docs } = await getDocs(query(this.colecao, where('inicio', '>=', inicio), orderBy('inicio')));
    const agendamentos = docs.map((documento) => documento.data() as Agendamento);
    // Older apps have booked some that name no order. The back end keeps one for each order.
    return Promise.all(agendamentos.filter(({ pedidoId }) => pedidoId).map((um) => this.comPedido(um)));
  }

  /** Every slot ever booked, live. */
  buscar(): Observable<Agendamento[]> {
    return this.localService.consultar('agendamentos');
  }

  buscarPorPedido(pedidoId: string): Promise<QuerySnapshot> {
    return getDocs(query(this.colecao, where('pedidoId', '==', pedidoId)));
  }

  async buscarAgendamentoPorPedido(pedidoId: string): Promise<Agendamento | null> {
    const { docs } = await this.buscarPorPedido(pedidoId);
    return (docs[0]?.data() as Agendamento | undefined) ?? null;
  }

  private async comPedido(agendamento: Agendamento): Promise<AgendamentoComPedido> {
    const pedido = await getDoc(doc(this.localService.colecao('pedidos'), agendamento.pedidoId));
    return { ...agendamento, pedido: pedido.data() as Pedido | undefined };
  }

  private get colecao() {
    return this.localService.colecao('agendamentos');
  }
}
