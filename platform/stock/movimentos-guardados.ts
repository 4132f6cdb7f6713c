import type { Insumo } from '../../app/stock/insumo';
import type { HistoricoInsumo, OperacaoMovimentacao } from '../../app/stock/movimentacao';
import type { Database } from '../database/database';
import type { InsumosGuardados } from './insumos-guardados';
import { emMilesimos } from './milesimos';

/** What changes the quantity of a stock item. */
export interface Movimento extends Pick<HistoricoInsumo, 'operacao' | 'tipo' | 'quantidade'> {
  data: Date;
  precoCusto?: number | null;
  motivoCorrecao?: HistoricoInsumo['motivoCorrecao'];
  observacao?: string | null;
  urlNotaFiscal?: string | null;
  pedidoId?: string | null;
}

/** Everything that came into a stock or left it. It outlives the stock item, whose name and code it keeps. */
export class MovimentosGuardados {
  constructor(
    private readonly database: Database,
    private readonly insumos: InsumosGuardados,
  ) {
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS movimentos_insumo(
        id INTEGER PRIMARY KEY, local TEXT NOT NULL, insumoId TEXT NOT NULL, codigo TEXT NOT NULL, nome TEXT NOT NULL,
        categoriaId TEXT NOT NULL, unidadeMedida TEXT NOT NULL, operacao TEXT NOT NULL, tipo TEXT NOT NULL,
        data INTEGER NOT NULL, dataCadastro INTEGER NOT NULL,
        quantidade INTEGER NOT NULL, quantidadeAnterior INTEGER NOT NULL, quantidadeFinal INTEGER NOT NULL,
        precoCusto INTEGER, motivoCorrecao TEXT, observacao TEXT, urlNotaFiscal TEXT, pedidoId TEXT
      );
      CREATE INDEX IF NOT EXISTS movimentos_por_data ON movimentos_insumo(local, data, id);
      CREATE INDEX IF NOT EXISTS movimentos_do_insumo ON movimentos_insumo(local, insumoId, data, id);
    `);
  }

  /** Changes what is on hand, and remembers why. */
  registrar(local: string, insumo: Insumo, movimento: Movimento, agora: Date): void {
    const anterior = emMilesimos(insumo.quantidade);
    const quantidade = emMilesimos(movimento.quantidade);
    const final = anterior + sinal(movimento.operacao) * quantidade;
    this.database.run(
      'INSERT INTO movimentos_insumo VALUES(NULL, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)',
      local,
      insumo.id,
      insumo.codigo,
      insumo.nome,
      insumo.categoriaId,
      insumo.unidadeMedida,
      movimento.operacao,
      movimento.tipo,
      movimento.data.getTime(),
      agora.getTime(),
      quantidade,
      anterior,
      final,
      movimento.precoCusto ? Math.round(movimento.precoCusto * 100) : null,
      movimento.motivoCorrecao ?? null,
      movimento.observacao ?? null,
      movimento.urlNotaFiscal ?? null,
      movimento.pedidoId ?? null,
    );
    this.insumos.definirQuantidade(local, insumo.id, final / 1000, agora);
  }
}

function sinal(operacao: OperacaoMovimentacao): 1 | -1 {
  return operacao === 'Entrada' ? 1 : -1;
}
