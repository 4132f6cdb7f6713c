import { Injectable } from '@angular/core';
import { doc, getDoc, setDoc, type DocumentReference } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';

/** The member has been told of the order. */
export interface AlertaPedido {
  tocou: true;
}

/** The same for an order at a table, which is worth telling again when it grows and when it ends. */
export interface AlertaPedidoConsumo extends AlertaPedido {
  /** Total of the order at that time. */
  total: number;
  finalizou: boolean;
}

/** Remembers which orders have sounded for which member of the staff, on whatever device. */
@Injectable({ providedIn: 'root' })
export class AlertaService {
  constructor(private readonly localService: LocalService) {}

  buscar(uid: string, pedidoId: string): Promise<AlertaPedido | undefined> {
    return this.ler(this.marca(uid, 'pedidos', pedidoId));
  }

  salvar(uid: string, pedidoId: string): void {
    const alerta: AlertaPedido = { tocou: true };
    void setDoc(this.marca(uid, 'pedidos', pedidoId), alerta);
  }

  buscarConsumo(uid: string, pedidoId: string): Promise<AlertaPedidoConsumo | undefined> {
    return this.ler(this.marca(uid, 'pedidos_consumo', pedidoId));
  }

  salvarConsumo(uid: string, pedidoId: string, total: number, finalizou: boolean): void {
    const alerta: AlertaPedidoConsumo = { tocou: true, total, finalizou };
    void setDoc(this.marca(uid, 'pedidos_consumo', pedidoId), alerta);
  }

  private async ler<T>(marca: DocumentReference): Promise<T | undefined> {
    return (await getDoc(marca)).data() as T | undefined;
  }

  private marca(uid: string, tipo: 'pedidos' | 'pedidos_consumo', pedidoId: string): DocumentReference {
    return doc(this.localService.colecao('alertas'), uid, tipo, pedidoId);
  }
}
