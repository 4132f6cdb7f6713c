import { Injectable } from '@angular/core';
import { orderBy } from 'firebase/firestore';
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
}
