import { Injectable } from '@angular/core';
import { doc, writeBatch } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Novo } from '../core/data/colecao';
import { paraDocumento } from '../core/data/documento';
import type { Pagamento } from './conta';
import { StatusFinanceiro, type Despesa } from './despesa';
import type { RecorrenciaDespesa } from './recorrencia';
import { vencendoEntre } from './vencendo-entre';

@Injectable({ providedIn: 'root' })
export class DespesaService {
  private readonly colecao = colecaoDe<Despesa>(this.localService, 'despesas');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  /** Due from one moment to the other, live; the latest first. */
  readonly listarPorData = (inicio: Date, termino: Date) => this.colecao.listar(...vencendoEntre(inicio, termino));

  constructor(private readonly localService: LocalService) {}

  /** Makes of the expense what the database accepts, in place. */
  tratarObj(despesa: Despesa): Despesa {
    return Object.assign(despesa, paraDocumento(despesa));
  }

  pagar(pagamento: Pagamento): Promise<void> {
    return this.atualizar({ ...pagamento, status: StatusFinanceiro.pago });
  }

  /** Stores an expense and those that follow it, all of them or none. */
  async salvarRecorrencia(
    recorrencia: Pick<RecorrenciaDespesa, 'quantidade' | 'frequencia'>,
    novas: Novo<Despesa>[],
  ): Promise<void> {
    const despesas = novas.map((nova) => ({ ...nova, id: this.colecao.novoId() }));
    const registro = doc(this.localService.colecao('recorrencias_despesa'));
    const gravacao = writeBatch(registro.firestore);
    for (const despesa of despesas) {
      gravacao.set(doc(this.localService.colecao('despesas'), despesa.id), paraDocumento(despesa));
    }
    gravacao.set(registro, {
      ...recorrencia,
      id: registro.id,
      despesas: despesas.map(({ id, descricao, valor }) => ({ id, descricao, valor })),
    });
    await gravacao.commit();
  }
}
