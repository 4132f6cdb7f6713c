import { Injectable } from '@angular/core';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import type { TipoPedido } from '../orders/record/pedido';

/** Which slots of other days are full. Only the back end knows who else has booked them. */
@Injectable({ providedIn: 'root' })
export class VagasLotadasService {
  constructor(
    private readonly http: Http,
    private readonly localService: LocalService,
  ) {}

  /** When those of a day, "2030-03-01", begin, in milliseconds. The place of the order itself counts as free. */
  async buscar(dia: string, tipo: TipoPedido, pedidoId = ''): Promise<Set<number>> {
    const pergunta = new URLSearchParams({ localId: this.localService.id!, dia, tipo, pedidoId });
    try {
      const { lotados } = await this.http.get<{ lotados: string[] }>(`${urlApi}/agendamentos/lotados?${pergunta}`);
      return new Set(lotados.map((inicio) => Date.parse(inicio)));
    } catch {
      // Whoever chooses a full one all the same is told when he orders.
      return new Set();
    }
  }
}
