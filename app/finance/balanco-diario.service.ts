import { Injectable } from '@angular/core';
import { limit, where } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import type { BalancoDiario } from './balanco-diario';

@Injectable({ providedIn: 'root' })
export class BalancoDiarioService {
  constructor(private readonly localService: LocalService) {}

  /** That of the day which begins at this moment, if there is one. */
  buscarPorDia(dia: Date): Observable<BalancoDiario[]> {
    return this.localService.consultar('balancos_diario', where('dia', '==', dia), limit(1));
  }
}
