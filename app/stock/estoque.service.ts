import { Injectable } from '@angular/core';
import { ambiente, urlApiPlataforma } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { StatusPedido, type Pedido } from '../core/pedido';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';

/** How the business keeps its stock. */
export interface ConfiguracaoEstoque {
  ativado: boolean;
}

const SEM_CONSUMO: readonly unknown[] = [StatusPedido.emCadastro, StatusPedido.cancelado, StatusPedido.rejeitado];

/** The way to the stock, which has an API of its own. */
@Injectable({ providedIn: 'root' })
export class EstoqueService {
  constructor(
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly localService: LocalService,
    private readonly errorHandlerService: ErrorHandlerService,
  ) {}

  /** Undefined while the business keeps none. */
  async buscarConfiguracao(): Promise<ConfiguracaoEstoque | undefined> {
    if (!this.localService.local?.id) return undefined;
    const consulta = new URLSearchParams(this.negocio);
    const url = `${urlApiPlataforma}/configuracao-estoque?${consulta}`;
    return (await this.http.get<ConfiguracaoEstoque | ''>(url, this.chave)) || undefined;
  }

  /** Tells the stock that an order was saved; it reads for itself what that takes. Never fails. */
  async salvarPedido({ id, status, produtos }: Pedido): Promise<unknown> {
    if (!produtos?.length || !status || SEM_CONSUMO.includes(status)) return null;
    try {
      if (!(await this.buscarConfiguracao())?.ativado) return null;
      const token = await this.nuvem.auth.currentUser?.getIdToken();
      return await this.http.post(`${urlApiPlataforma}/pedidos`, { ...this.negocio, pedidoId: id }, token, this.chave);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      return null;
    }
  }

  private get negocio() {
    return { projectId: ambiente.firebase.projectId, localId: this.localService.local!.id! };
  }

  private get chave() {
    return { ServerApiKey: ambiente.varuApiKey };
  }
}
