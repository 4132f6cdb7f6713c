import { Injectable } from '@angular/core';
import { orderBy, where } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import type { Avaliacao } from './avaliacao';

@Injectable({ providedIn: 'root' })
export class AvaliacaoService {
  constructor(private readonly localService: LocalService) {}

  /** Every rating of the business, the newest first, live; also those that others do not see. */
  buscarTodas(): Observable<Avaliacao[]> {
    return this.localService.consultar('avaliacoes', orderBy('data', 'desc'));
  }

  /** What the customer said about one order, live. */
  buscarPorIdDoPedido(idDoPedido: string): Observable<Avaliacao[]> {
    return this.localService.consultar('avaliacoes', where('idDoPedido', '==', idDoPedido));
  }
}
