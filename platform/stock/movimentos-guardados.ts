import { normalizar } from '../../app/core/lists/texto-de-busca';
import { ehQuantia } from '../../app/core/quantia';
import { Recusa } from '../../app/core/recusa';
import type { Insumo } from '../../app/stock/insumo';
import type { HistoricoInsumo, OperacaoMovimentacao } from '../../app/stock/movimentacao';
import type { Documents } from '../business/frame/documents';
import type { Database } from '../database/database';
import type { InsumosGuardados } from './insumos-guardados';
import { emMilesimos } from './milesimos';
import { SomasDoEstoque } from './somas-do-estoque';

/** What changes the quantity of a stock item. */
export interface Movimento extends Pick<HistoricoInsumo, 'operacao' | 'tipo' | 'quantidade'> {
  data: Date;
  precoCusto?: number | null;
  motivoCorrecao?: HistoricoInsumo['motivoCorrecao'];
  observacao?: string | null;
  urlNotaFiscal?: string | null;
  pedidoId?: string | null;
}

/** Quantities are kept as whole thousandths, prices in cents, and dates in milliseconds. */
type Linha = Omit<HistoricoInsumo, 'id' | 'insumo' | 'data' | 'dataCadastro'> & {
  id: number;
  nome: string;
  codigo: string;
  data: number;
  dataCadastro: number;
};

const DIA_MS = 24 * 60 * 60 * 1000;

const FILTROS = {
  insumoId: 'insumoId = ?',
  operacao: 'operacao = ?',
  tipo: 'tipo = ?',
  motivoCorrecao: 'motivoCorrecao = ?',
  desde: 'data >= ?',
  antesDe: 'data < ?',
};

/** One of these stock items, or one that was deleted and was in that category then, and had that in its name. */
const DOS_INSUMOS = `(insumoId IN (SELECT value FROM json_each(?)) OR (
  insumoId NOT IN (SELECT id FROM insumos i WHERE i.local = movimentos_insumo.local)
  AND ? IN ('', categoriaId) AND instr(busca, ?)))`;

const ORDENS = {
  recentes: 'data DESC, id DESC',
  'ordernarData asc': 'data, id',
  'ordernarData desc': 'data DESC, id DESC',
  'ordernarQuantidade asc': 'quantidade, data, id',
  'ordernarQuantidade desc': 'quantidade DESC, data DESC, id DESC',
  // Most movements have no price.
  'ordernarPrecoCusto asc': 'precoCusto NULLS LAST, data, id',
  'ordernarPrecoCusto desc': 'precoCusto DESC, data DESC, id DESC',
};

type FiltrosDosMovimentos = Partial<Record<keyof typeof FILTROS, string | number>> &
  Partial<Record<'categoriaId' | 'nomeInsumo', string>>;

export type OrdemDosMovimentos = keyof typeof ORDENS;

export function ehOrdem(texto: string): texto is OrdemDosMovimentos {
  return Object.hasOwn(ORDENS, texto);
}

/** Quantities on hand, before and after. */
type Ouvinte = (local: string, insumoId: string, antes: number, depois: number) => void;

/** Everything that came into a stock or left it. It outlives the stock item, whose name and code it keeps. */
export class MovimentosGuardados {
  /** What they add up to. */
  readonly somas: SomasDoEstoque;
  private readonly ouvintes: Ouvinte[] = [];

  constructor(
    private readonly database: Database,
    private readonly insumos: InsumosGuardados,
    documents: Documents,
  ) {
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS movimentos_insumo(
        id INTEGER PRIMARY KEY, local TEXT NOT NULL, insumoId TEXT NOT NULL, codigo TEXT NOT NULL, nome TEXT NOT NULL, busca TEXT NOT NULL,
        categoriaId TEXT NOT NULL, unidadeMedida TEXT NOT NULL, operacao TEXT NOT NULL, tipo TEXT NOT NULL,
        data INTEGER NOT NULL, dataCadastro INTEGER NOT NULL,
        quantidade INTEGER NOT NULL, quantidadeAnterior INTEGER NOT NULL, quantidadeFinal INTEGER NOT NULL,
        precoCusto INTEGER, motivoCorrecao TEXT, observacao TEXT, urlNotaFiscal TEXT, pedidoId TEXT
      );
      CREATE INDEX IF NOT EXISTS movimentos_por_data ON movimentos_insumo(local, data, id);
      CREATE INDEX IF NOT EXISTS movimentos_do_insumo ON movimentos_insumo(local, insumoId, data, id);
      CREATE INDEX IF NOT EXISTS movimentos_por_quantidade ON movimentos_insumo(local, quantidade, data, id);
      CREATE INDEX IF NOT EXISTS movimentos_por_preco ON movimentos_insumo(local, precoCusto, data, id);
      CREATE INDEX IF NOT EXISTS movimentos_do_pedido ON movimentos_insumo(pedidoId) WHERE pedidoId IS NOT NULL;
    `);
    this.somas = new SomasDoEstoque(database, documents);
  }

  /** Changes what is on hand, and remembers why. */
  registrar(local: string, insumo: Insumo, movimento: Movimento, agora: Date): void {
    const anterior = emMilesimos(insumo.quantidade);
    const quantidade = emMilesimos(movimento.quantidade);
    const final = anterior + sinal(movimento.operacao) * quantidade;
    // Beyond that it could be stored, but never be read again.
    if (!ehQuantia(Math.abs(final) / 1000)) throw new Recusa(`A quantidade de "${insumo.nome}" é grande demais.`);
    const data = movimento.data.getTime();
    // No report would know of it before that day. Clocks of other time zones may be ahead.
    if (data > agora.getTime() + DIA_MS) throw new Recusa('A data da movimentação não pode ser uma data futura.');
    const precoCusto = movimento.precoCusto ? Math.round(movimento.precoCusto * 100) : null;
    this.database.run(
      'INSERT INTO movimentos_insumo VALUES(NULL, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)',
      local,
      insumo.id,
      insumo.codigo,
      insumo.nome,
      normalizar(insumo.nome),
      insumo.categoriaId,
      insumo.unidadeMedida,
      movimento.operacao,
      movimento.tipo,
      data,
      agora.getTime(),
      quantidade,
      anterior,
      final,
      precoCusto,
      movimento.motivoCorrecao ?? null,
      movimento.observacao ?? null,
      movimento.urlNotaFiscal ?? null,
      movimento.pedidoId ?? null,
    );
    this.somas.somar(local, { ...movimento, insumoId: insumo.id, data, quantidade, precoCusto });
    this.insumos.definirQuantidade(local, insumo.id, final / 1000, agora);
    for (const ouvinte of this.ouvintes) ouvinte(local, insumo.id, anterior / 1000, final / 1000);
  }

  /** What it does stands or falls with the movement. */
  aoMudar(ouvinte: Ouvinte): void {
    this.ouvintes.push(ouvinte);
  }

  /** What an order has taken so far, by stock item and in thousandths. */
  doPedido(local: string, pedidoId: string): Map<string, number> {
    // Left to itself, the database would go through the movements of years, because they lie there by stock item.
    const sql = `
      SELECT insumoId, sum(iif(operacao = 'Saida', quantidade, -quantidade)) AS quantidade
      FROM movimentos_insumo INDEXED BY movimentos_do_pedido WHERE pedidoId = ? AND local = ? GROUP BY insumoId`;
    const linhas = this.database.all<{ insumoId: string; quantidade: number }>(sql, pedidoId, local);
    return new Map(linhas.map(({ insumoId, quantidade }) => [insumoId, quantidade]));
  }

  /**
   * The newest first, unless another order is asked for. Pages are counted from 1. Stock items are found by the category
   * and the name that they have today.
   */
  listar(
    local: string,
    { categoriaId = '', nomeInsumo = '', ...filtros }: FiltrosDosMovimentos,
    ordem: OrdemDosMovimentos,
    { pagina, porPagina }: { pagina: number; porPagina: number },
  ): HistoricoInsumo[] {
    const exigidos = Object.entries(filtros).filter(([, valor]) => valor !== undefined && valor !== '');
    const condicoes = exigidos.map(([nome]) => FILTROS[nome as keyof typeof FILTROS]);
    const valores = exigidos.map(([, valor]) => valor);
    const nome = normalizar(nomeInsumo).trim();
    if (categoriaId || nome) {
      const procurados = this.insumos.listar(local).filter((insumo) => {
        return (!categoriaId || insumo.categoriaId === categoriaId) && normalizar(insumo.nome).includes(nome);
      });
      condicoes.push(DOS_INSUMOS);
      valores.push(JSON.stringify(procurados.map(({ id }) => id)), categoriaId, nome);
    }
    const sql = `
      SELECT id, codigo, nome, unidadeMedida, operacao, tipo, data, dataCadastro, quantidade, quantidadeAnterior,
        quantidadeFinal, precoCusto, motivoCorrecao, observacao, urlNotaFiscal, pedidoId
      FROM movimentos_insumo WHERE ${['local = ?', ...condicoes].join(' AND ')} ORDER BY ${ORDENS[ordem]} LIMIT ? OFFSET ?`;
    return this.database.all<Linha>(sql, local, ...valores, porPagina, (pagina - 1) * porPagina).map(lerLinha);
  }
}

function lerLinha({ nome, codigo, ...linha }: Linha): HistoricoInsumo {
  return {
    ...linha,
    id: String(linha.id),
    insumo: { nome, codigo },
    data: new Date(linha.data).toISOString(),
    dataCadastro: new Date(linha.dataCadastro).toISOString(),
    quantidade: linha.quantidade / 1000,
    quantidadeAnterior: linha.quantidadeAnterior / 1000,
    quantidadeFinal: linha.quantidadeFinal / 1000,
    precoCusto: linha.precoCusto && linha.precoCusto / 100,
  };
}

function sinal(operacao: OperacaoMovimentacao): 1 | -1 {
  return operacao === 'Entrada' ? 1 : -1;
}
