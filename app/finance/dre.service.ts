import { Injectable } from '@angular/core';
import type { DreMes } from './dre';
import { ExtratoService } from './extrato.service';

/** The income statement. */
@Injectable({ providedIn: 'root' })
export class DreService {
  constructor(private readonly extratoService: ExtratoService) {}

  /** The months of the year in which the day lies. */
  gerar(dia: Date): Promise<DreMes[]> {
    return this.extratoService.pedir('dre', dia);
  }
}
