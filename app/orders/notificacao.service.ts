import { Injectable } from '@angular/core';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import type { Pedido } from './record/pedido';

/** Asks the back end to tell people about an order. Nobody waits for that, and nothing depends on it. */
@Injectable({ providedIn: 'root' })
export class NotificacaoService {
  constructor(
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly localService: LocalService,
  ) {}

  /** Tells the customer how the order is going, or the staff what the customer has done. */
  enviar(destino: 'cliente' | 'equipe', pedido: Pedido): Promise<void> {
    return this.pedir('/notificar', pedido, { destino });
  }

  /** Tells the customer what the staff has answered to the rating. */
  enviarResposta(pedido: Pedido, avaliacaoId: string, resposta: string): Promise<void> {
    return this.pedir('/notificar-resposta', pedido, { avaliacaoId, resposta });
  }

  /** Customers without an account cannot be reached. */
  private async pedir(caminho: string, pedido: Pedido, outros: object): Promise<void> {
    if (!pedido.cliente?.uid || !this.nuvem.auth.currentUser) return;
    const corpo = { ...outros, pedido, local: this.localService.local?.id };
    try {
      const token = await this.nuvem.identidade();
      this.http.post(urlApi + caminho, corpo, token).catch(() => {});
    } catch {
      // Without a token there is nobody to ask for.
    }
  }
}
