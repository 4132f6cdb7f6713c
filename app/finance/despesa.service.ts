import { Injectable } from '@angular/core';
import { doc, writeBatch } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Novo } from '../core/data/colecao';
import { paraDocumento } from '../core/data/documento';
import { numero } from '../core/dinheiro';
import { inicioDoDia } from '../core/time/data-hora';
import { diaEm } from '../core/time/fuso';
import { TimeService } from '../core/time/time.service';
import type { Pagamento } from './conta';
import { StatusFinanceiro, type Despesa } from './despesa';
import { criarRecorrencia, diasSeguintes, type Repeticao } from './recorrencia';
import { vencendoEntre } from './vencendo-entre';

@Injectable({ providedIn: 'root' })
export class DespesaService {
  private readonly colecao = colecaoDe<Despesa>(this.localService, 'despesas');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarPorIdUmaVez = this.colecao.buscarPorIdUmaVez;
  /** Due from one moment to the other, live; the latest first. */
  readonly listarPorData = (inicio: Date, termino: Date) => this.colecao.listar(...vencendoEntre(inicio, termino));

  constructor(
    private readonly localService: LocalService,
    private readonly timeService: TimeService,
  ) {}

  /** Makes of the expense what the database accepts, in place. */
  tratarObj(despesa: Despesa): Despesa {
    return Object.assign(despesa, paraDocumento(despesa));
  }

  pagar(pagamento: Pagamento): Promise<void> {
    return this.atualizar({ ...pagamento, status: StatusFinanceiro.pago });
  }

  /**
   * The expenses that follow one that comes again, in everything else like it. Value and due date are given as they stand
   * in their fields, and nothing is stored.
   */
  criarRecorrencia(
    despesa: Novo<Despesa>,
    recorrencia: Repeticao,
    valor: string | number,
    dataVencimento: string,
  ): Novo<Despesa>[] {
    const { descricao, dataCompetencia } = despesa;
    const { quantidade, frequencia } = recorrencia;
    const vencimento = this.timeService.formatToTimestamp(dataVencimento, 'inicio')!;
    const primeira = { descricao, valor: numero(valor), dataVencimento: diaEm(vencimento.toDate()) };
    const competencias = dataCompetencia
      ? diasSeguintes(diaEm(dataCompetencia.toDate()), frequencia, quantidade).map(inicioDoDia)
      : [];
    return criarRecorrencia(primeira, recorrencia).map((parcela, i) => ({
      ...despesa,
      ...parcela,
      dataVencimento: inicioDoDia(parcela.dataVencimento),
      dataCompetencia: competencias[i] ?? null,
      recorrente: true,
    }));
  }

  /** Stores an expense and those that follow it, all of them or none. */
  async salvarRecorrencia(recorrencia: Repeticao, primeira: Novo<Despesa>, seguintes: Novo<Despesa>[]): Promise<void> {
    const despesas = [primeira, ...seguintes].map((nova) => ({ ...nova, id: this.colecao.novoId() }));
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
