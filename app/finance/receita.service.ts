import { Injectable } from '@angular/core';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Mudanca, type Novo } from '../core/data/colecao';
import { emTransacao } from '../core/data/transacao';
import { getTipoCartao } from './cartoes-aceitos';
import { configurarCartao } from './configurar-cartao';
import type { Pagamento } from './conta';
import { StatusFinanceiro } from './despesa';
import type { Receita } from './receita';
import { vencendoEntre } from './vencendo-entre';

/** Every change of a revenue by card takes fee and day of credit from the brand as the business has it then. */
@Injectable({ providedIn: 'root' })
export class ReceitaService {
  private readonly colecao = colecaoDe<Receita>(this.localService, 'receitas');

  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarPorIdUmaVez = this.colecao.buscarPorIdUmaVez;
  readonly getTipoCartao = getTipoCartao;
  /** Due from one moment to the other, live; the latest first. */
  readonly listarPorData = (inicio: Date, termino: Date) => this.colecao.listar(...vencendoEntre(inicio, termino));

  constructor(private readonly localService: LocalService) {}

  cadastrar(nova: Novo<Receita>): Promise<Receita> {
    return this.colecao.cadastrar(this.configurarCartao({ ...nova }));
  }

  async atualizar(mudanca: Mudanca<Receita>): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      const guardada = await transacao.ler<Receita>('receitas', mudanca.id);
      transacao.atualizar('receitas', { ...mudanca, ...configurarCartao({ ...guardada, ...mudanca }, this.cartoes) });
    });
  }

  pagar(pagamento: Pagamento): Promise<void> {
    return this.atualizar({ ...pagamento, status: StatusFinanceiro.pago });
  }

  /** Notes on a revenue by card what its brand decides. */
  configurarCartao<R extends Partial<Receita>>(receita: R): R {
    return Object.assign(receita, configurarCartao(receita, this.cartoes));
  }

  private get cartoes() {
    return this.localService.local?.tipoCartoes;
  }
}
