import { diaEm } from '../../app/core/time/fuso';
import type { Periodo } from '../../app/core/time/periodos';
import type { UnidadeMedida } from '../../app/stock/insumo';
import { OperacaoMovimentacao, TipoMovimentacao, type HistoricoInsumo } from '../../app/stock/movimentacao';
import type { Documents } from '../business/frame/documents';
import { fusoDoLocal } from '../business/hours/fuso-do-local';
import type { Database } from '../database/database';
import { resumir, type Mes, type Resumo } from './resumo-do-insumo';

/** Quantities are whole thousandths, the price is in cents, and the date in milliseconds. */
export type MovimentoSomado = Pick<HistoricoInsumo, 'operacao' | 'tipo' | 'quantidade' | 'precoCusto'> & {
  insumoId: string;
  data: number;
};

export interface Identificacao {
  codigo: string;
  nome: string;
  unidadeMedida: UnidadeMedida;
}

type InsumoNoPeriodo = Identificacao & Resumo;

const { COMPRA, CORRECAO, DEVOLUCAO, PEDIDO, VENDA } = TipoMovimentacao;
/** How long everybody else may have to wait while a report is made. */
const FATIA_MS = 10;

/**
 * Keeps what came and went of each stock item on each day, by the calendar of the business. Reports add up these days, so
 * they take no longer when there were more orders.
 */
export class SomasDoEstoque {
  constructor(
    private readonly database: Database,
    private readonly documents: Documents,
  ) {
    const existe = database.get("SELECT 1 FROM sqlite_master WHERE name = 'dias_do_insumo'");
    if (!existe) database.transaction(() => this.criar());
  }

  /** Belongs into the transaction that stores the movement itself. */
  somar(local: string, { insumoId, data, operacao, tipo, quantidade, precoCusto }: MovimentoSomado): void {
    const entrou = operacao === OperacaoMovimentacao.ENTRADA ? quantidade : -quantidade;
    const comPreco = tipo === COMPRA && precoCusto ? quantidade : 0;
    this.database.run(
      `INSERT INTO dias_do_insumo VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE SET
        saldo = saldo + excluded.saldo, comprado = comprado + excluded.comprado, vendido = vendido + excluded.vendido,
        corrigido = corrigido + excluded.corrigido, comPreco = comPreco + excluded.comPreco,
        gasto = gasto + excluded.gasto`,
      local,
      insumoId,
      diaEm(new Date(data), fusoDoLocal(this.documents, local)),
      entrou,
      tipo === COMPRA || tipo === DEVOLUCAO ? entrou : 0,
      tipo === PEDIDO || tipo === VENDA ? -entrou : 0,
      tipo === CORRECAO ? entrou : 0,
      comPreco,
      comPreco * (precoCusto ?? 0),
    );
  }

  /** Every stock item that there was until the end of the period, also those that were deleted since. */
  async doPeriodo(local: string, periodo: Periodo): Promise<InsumoNoPeriodo[]> {
    const insumos: InsumoNoPeriodo[] = [];
    let fim = performance.now() + FATIA_MS;
    for (let id = this.depoisDe(local, ''); id; id = this.depoisDe(local, id)) {
      const meses = this.meses(local, id, periodo);
      if (meses.length) insumos.push({ ...this.identificar(local, id), ...resumir(meses) });
      if (performance.now() < fim) continue;
      await new Promise(setImmediate);
      fim = performance.now() + FATIA_MS;
    }
    return insumos;
  }

  /** As it is called today, or was when it last moved. */
  identificar(local: string, id: string): Identificacao {
    const atual = 'SELECT codigo, nome, unidadeMedida FROM insumos WHERE local = ? AND id = ?';
    const ultimo = `
      SELECT codigo, nome, unidadeMedida FROM movimentos_insumo WHERE local = ? AND insumoId = ?
      ORDER BY data DESC, id DESC LIMIT 1`;
    return this.database.get(atual, local, id) ?? this.database.get(ultimo, local, id)!;
  }

  /** How much there was at the end of that day, in thousandths. */
  saldo(local: string, insumoId: string, data: Date): number {
    const sql = 'SELECT total(saldo) AS saldo FROM dias_do_insumo WHERE local = ? AND insumoId = ? AND dia <= ?';
    const dia = diaEm(data, fusoDoLocal(this.documents, local));
    return this.database.get<{ saldo: number }>(sql, local, insumoId, dia)!.saldo;
  }

  /** In reais, of one unit, in the last month in which it was bought. 0 as long as nobody has said what was paid. */
  preco(local: string, insumoId: string): number {
    const sql = `
      SELECT total(gasto) / total(comPreco) AS centavos FROM dias_do_insumo
      WHERE local = ?1 AND insumoId = ?2 AND dia >= (
        SELECT substr(dia, 1, 7) FROM dias_do_insumo
        WHERE local = ?1 AND insumoId = ?2 AND comPreco > 0 ORDER BY dia DESC LIMIT 1
      )`;
    const { centavos } = this.database.get<{ centavos: number | null }>(sql, local, insumoId)!;
    return Math.round(centavos ?? 0) / 100;
  }

  /** With the movements that were stored before their days were added up. */
  private criar(): void {
    this.database.connection.exec(`
      CREATE TABLE dias_do_insumo(
        local TEXT, insumoId TEXT, dia TEXT,
        saldo INTEGER NOT NULL, comprado INTEGER NOT NULL, vendido INTEGER NOT NULL, corrigido INTEGER NOT NULL,
        comPreco INTEGER NOT NULL, gasto INTEGER NOT NULL,
        PRIMARY KEY(local, insumoId, dia)
      ) WITHOUT ROWID`);
    const guardados = 'SELECT local, insumoId, data, operacao, tipo, quantidade, precoCusto FROM movimentos_insumo';
    for (const movimento of this.database.all<MovimentoSomado & { local: string }>(guardados)) {
      this.somar(movimento.local, movimento);
    }
  }

  private depoisDe(local: string, id: string): string | undefined {
    const sql = 'SELECT insumoId FROM dias_do_insumo WHERE local = ? AND insumoId > ? ORDER BY insumoId LIMIT 1';
    return this.database.get<{ insumoId: string }>(sql, local, id)?.insumoId;
  }

  private meses(local: string, id: string, { inicio, termino }: Periodo): Mes[] {
    return this.database.all<Mes>(
      `SELECT substr(dia, 1, 7) mes, dia >= ? noPeriodo, total(saldo) saldo, total(comprado) comprado,
        total(vendido) vendido, total(corrigido) corrigido, total(comPreco) comPreco, total(gasto) gasto
      FROM dias_do_insumo WHERE local = ? AND insumoId = ? AND dia <= ? GROUP BY 1, 2 ORDER BY 1, 2`,
      inicio,
      local,
      id,
      termino,
    );
  }
}
