import { Injectable } from '@angular/core';
import type { FluxoDiario, FluxoMensal } from './fluxo-caixa';
import { ExtratoService } from './extrato.service';

/** The money that comes and goes, as the back end adds it up. */
@Injectable({ providedIn: 'root' })
export class FluxoCaixaService {
  constructor(private readonly extratoService: ExtratoService) {}

  /** The months of the year in which the day lies. */
  gerarMensal(dia: Date): Promise<FluxoMensal> {
    return this.extratoService.pedir('fluxo-mensal', dia);
  }

  /** The days of its month. */
  gerarDiario(dia: Date): Promise<FluxoDiario> {
    return this.extratoService.pedir('fluxo-diario', dia);
  }
}
