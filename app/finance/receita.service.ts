import { Injectable } from '@angular/core';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Mudanca, type Novo } from '../core/data/colecao';
import { emTransacao } from '../core/data/transacao';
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
  /** Due from one moment to the other, live; the latest first. */
  readonly listarPorData = (inicio: Date, termino: Date) => this.colecao.listar(...vencendoEntre(inicio, termino));

  constructor(private readonly localService: LocalService) {}

  cadastrar(nova: Novo<Receita>): Promise<Receita> {
    return this.colecao.cadastrar({ ...nova, ...this.configurarCartao(nova) });
  }

  async atualizar(mudanca: Mudanca<Receita>): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      const guardada = await transacao.ler<Receita>('receitas', mudanca.id);
      transacao.atualizar('receitas', { ...mudanca, ...this.configurarCartao({ ...guardada, ...mudanca }) });
    });
  }

  pagar(pagamento: Pagamento): Promise<void> {
    return this.atualizar({ ...pagamento, status: StatusFinanceiro.pago });
  }

  private configurarCartao(receita: Partial<Receita>): Pick<Receita, 'taxa' | 'dataCredito'> {
    return configurarCartao(receita, this.localService.local?.tipoCartoes);
  }
}
