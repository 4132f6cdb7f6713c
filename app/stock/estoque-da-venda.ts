import { Injectable } from '@angular/core';
import { ambiente, urlApiPlataforma } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import { SEM_VENDA, StatusPedido, type Pedido } from '../orders/record/pedido';
import type { ConfiguracaoEstoque } from './configuracao-estoque';
import {
  lerLimites,
  limitaVendas,
  semLimites,
  type LimitesDeEstoque,
  type QuantidadeDisponivel,
} from './limites-de-estoque';

export type Filtros = Record<string, string | undefined>;

const SEM_CONSUMO = [...SEM_VENDA, StatusPedido.emCadastro];

/** What every app asks the stock and tells it, those of customers included. It has an API of its own. */
@Injectable()
export abstract class EstoqueDaVenda {
  constructor(
    protected readonly nuvem: Nuvem,
    protected readonly http: Http,
    protected readonly localService: LocalService,
    protected readonly errorHandlerService: ErrorHandlerService,
  ) {}

  /** Undefined while the business keeps none. */
  async buscarConfiguracao(): Promise<ConfiguracaoEstoque | undefined> {
    if (!this.localService.local?.id) return undefined;
    const consulta = new URLSearchParams(this.negocio);
    const url = `${urlApiPlataforma}/configuracao-estoque?${consulta}`;
    return (await this.http.get<ConfiguracaoEstoque | ''>(url, this.chave)) || undefined;
  }

  /**
   * What can still be sold of a product, of some, or of all that have a stock. For a stored order, `pedidoId`, that
   * includes what it has taken itself.
   */
  async buscarQuantidadeDisponivelProdutos(
    produtoId?: string,
    produtosId: string[] = [],
    pedidoId?: string,
  ): Promise<QuantidadeDisponivel[]> {
    return this.buscarQuantidades('produtos', { produtoId, produtosId: emTexto(produtosId), pedidoId });
  }

  async buscarQuantidadeDisponivelItens(
    itemId?: string,
    itensId: string[] = [],
    pedidoId?: string,
  ): Promise<QuantidadeDisponivel[]> {
    return this.buscarQuantidades('itens-opcao', { itemId, itensId: emTexto(itensId), pedidoId });
  }

  /**
   * How much may be sold of these products and option items, where the business limits that; for a stored order,
   * `pedidoId`, with what it has taken itself. Never fails: what the stock does not answer has no limit.
   */
  async buscarLimites(produtosId: string[], itensId: string[], pedidoId?: string): Promise<LimitesDeEstoque> {
    const configuracao = await this.ouNada(this.buscarConfiguracao());
    if (!limitaVendas(configuracao)) return semLimites;
    const [produtos, itens] = await Promise.all([
      produtosId.length ? this.ouNada(this.buscarQuantidadeDisponivelProdutos(undefined, produtosId, pedidoId)) : [],
      itensId.length ? this.ouNada(this.buscarQuantidadeDisponivelItens(undefined, itensId, pedidoId)) : [],
    ]);
    return { produtos: lerLimites(configuracao, produtos), itens: lerLimites(configuracao, itens) };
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

  /** For screens that can do without the stock. */
  ouNada<T>(resposta: Promise<T>): Promise<T | undefined> {
    return resposta.catch((erro: unknown) => {
      this.errorHandlerService.registrarErro(erro);
      return undefined;
    });
  }

  private async buscarQuantidades(de: 'produtos' | 'itens-opcao', filtros: Filtros): Promise<QuantidadeDisponivel[]> {
    if (!this.localService.local?.id) return [];
    const url = this.endereco(`${de}/quantidade-disponivel`, filtros);
    return (await this.http.get<QuantidadeDisponivel[] | ''>(url, this.chave)) || [];
  }

  protected endereco(caminho: string, filtros: Filtros): string {
    const informados = Object.entries(filtros).filter((filtro): filtro is [string, string] => Boolean(filtro[1]));
    const consulta = new URLSearchParams([...Object.entries(this.negocio), ...informados]);
    return `${urlApiPlataforma}/${caminho}?${consulta}`;
  }

  protected get negocio() {
    return { projectId: ambiente.firebase.projectId, localId: this.localService.local!.id! };
  }

  protected get chave() {
    return { ServerApiKey: ambiente.varuApiKey };
  }
}

function emTexto(ids: string[]): string | undefined {
  return ids.length ? JSON.stringify([...new Set(ids)]) : undefined;
}
