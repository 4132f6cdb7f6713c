import { Injectable } from '@angular/core';
import { doc, updateDoc } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';

/** Orders that customers pay later. */
@Injectable({ providedIn: 'root' })
export class VendaPrazoService {
  constructor(private readonly localService: LocalService) {}

  /** The customer has come to pay. The back end settles the sale. */
  async pagarPedido(id: string): Promise<void> {
    await updateDoc(doc(this.localService.colecao('pedidos'), id), { pago: true });
  }
}
