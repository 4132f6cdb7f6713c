/*
 * Stores stock items and their categories in two SQL tables, both keyed by business and id. Reads
 * of stock items share the `INSUMOS` query and pass through `lerLinha`, which turns whole
 * thousandths and milliseconds into the numbers and ISO dates of an `Insumo`; writes convert the
 * other way. The stock situation is not stored but worked out on each read.
 */
import { porNome } from '../../app/core/por-nome';
import { SituacaoEstoque, type CategoriaInsumo, type DadosDoInsumo, type Insumo } from '../../app/stock/insumo';
import type { Database } from '../database/database';
import { emMilesimos } from './milesimos';

/** Quantities are kept as whole thousandths, and dates in milliseconds. */
type Linha = Omit<Insumo, 'situacaoEstoque' | 'dataCadastro' | 'dataUltimaAtualizacao'> & {
  dataCadastro: number;
  dataUltimaAtualizacao: number;
};

/**
 * Ends in an open `WHERE`, to which the callers add a further condition or an order. The inner
 * join means that an item shows up only while its category exists.
 */
const INSUMOS = `
  SELECT i.id, i.codigo, i.nome, i.categoriaId, c.nome AS categoria, i.unidadeMedida, i.quantidade, i.quantidadeMinima,
    i.descricao, i.dataCadastro, i.dataUltimaAtualizacao
  FROM insumos i JOIN categorias_insumo c ON c.local = i.local AND c.id = i.categoriaId
  WHERE i.local = ?`;

/** The stock items of every business, and their categories. */
export class InsumosGuardados {
  /**
   * Creates the tables when they are not there yet, so constructing this again over the same
   * database keeps what is stored.
   */
  constructor(private readonly database: Database) {
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS categorias_insumo(
        local TEXT, id TEXT, nome TEXT NOT NULL, PRIMARY KEY(local, id)
      ) WITHOUT ROWID;
      CREATE TABLE IF NOT EXISTS insumos(
        local TEXT, id TEXT, codigo TEXT NOT NULL, nome TEXT NOT NULL, categoriaId TEXT NOT NULL,
        unidadeMedida TEXT NOT NULL, quantidade INTEGER NOT NULL, quantidadeMinima INTEGER NOT NULL, descricao TEXT,
        dataCadastro INTEGER NOT NULL, dataUltimaAtualizacao INTEGER NOT NULL,
        PRIMARY KEY(local, id), UNIQUE(local, codigo)
      ) WITHOUT ROWID;
    `);
  }

  /**
   * The left join keeps categories without stock items, and `count(i.id)` skips the nulls it
   * yields for them, so they count 0.
   */
  categorias(local: string): CategoriaInsumo[] {
    const sql = `
      SELECT c.id, c.nome, count(i.id) AS quantidadeInsumos
      FROM categorias_insumo c LEFT JOIN insumos i ON i.local = c.local AND i.categoriaId = c.id
      WHERE c.local = ? GROUP BY c.id`;
    const categorias = this.database.all<CategoriaInsumo>(sql, local).map((categoria) => ({ ...categoria }));
    return categorias.sort(porNome);
  }

  /**
   * An id that is already there is replaced, so this both adds and renames.
   */
  salvarCategoria(local: string, id: string, nome: string): void {
    this.database.run('INSERT OR REPLACE INTO categorias_insumo VALUES(?, ?, ?)', local, id, nome);
  }

  /**
   * Does not look for stock items that are still in the category. The join would no longer find
   * them, so callers have to make sure that it is empty.
   */
  excluirCategoria(local: string, id: string): void {
    this.database.run('DELETE FROM categorias_insumo WHERE local = ? AND id = ?', local, id);
  }

  listar(local: string): Insumo[] {
    return this.database.all<Linha>(`${INSUMOS} ORDER BY i.codigo`, local).map(lerLinha);
  }

  buscar(local: string, id: string): Insumo | undefined {
    const linha = this.database.get<Linha>(`${INSUMOS} AND i.id = ?`, local, id);
    return linha && lerLinha(linha);
  }

  /**
   * At most one can match, as the table holds a code once per business.
   */
  comCodigo(local: string, codigo: string): Insumo | undefined {
    const linha = this.database.get<Linha>(`${INSUMOS} AND i.codigo = ?`, local, codigo);
    return linha && lerLinha(linha);
  }

  /** Begins with nothing on hand. */
  cadastrar(local: string, id: string, dados: DadosDoInsumo, agora: Date): void {
    // The `INSERT` names no columns, so its values have to follow the order of the table. The
    // fixed 0 is the quantity.
    const momento = agora.getTime();
    this.database.run(
      'INSERT INTO insumos VALUES(?, ?, ?, ?, ?, ?, 0, ?, ?, ?, ?)',
      local,
      id,
      dados.codigo,
      dados.nome,
      dados.categoriaId,
      dados.unidadeMedida,
      emMilesimos(dados.quantidadeMinima),
      dados.descricao,
      momento,
      momento,
    );
  }

  /**
   * Leaves the quantity alone, which only `definirQuantidade` writes after the item was created.
   */
  atualizar(local: string, id: string, dados: DadosDoInsumo, agora: Date): void {
    this.database.run(
      `UPDATE insumos SET codigo = ?, nome = ?, categoriaId = ?, unidadeMedida = ?, quantidadeMinima = ?, descricao = ?,
        dataUltimaAtualizacao = ? WHERE local = ? AND id = ?`,
      dados.codigo,
      dados.nome,
      dados.categoriaId,
      dados.unidadeMedida,
      emMilesimos(dados.quantidadeMinima),
      dados.descricao,
      agora.getTime(),
      local,
      id,
    );
  }

  /**
   * Sets the new total and adds nothing to the old one: 2.5 is stored as 2500.
   */
  definirQuantidade(local: string, id: string, quantidade: number, agora: Date): void {
    const sql = 'UPDATE insumos SET quantidade = ?, dataUltimaAtualizacao = ? WHERE local = ? AND id = ?';
    this.database.run(sql, emMilesimos(quantidade), agora.getTime(), local, id);
  }

  excluir(local: string, id: string): void {
    this.database.run('DELETE FROM insumos WHERE local = ? AND id = ?', local, id);
  }
}

function lerLinha(linha: Linha): Insumo {
  return {
    ...linha,
    quantidade: linha.quantidade / 1000,
    quantidadeMinima: linha.quantidadeMinima / 1000,
    situacaoEstoque: situacaoDe(linha),
    dataCadastro: new Date(linha.dataCadastro).toISOString(),
    dataUltimaAtualizacao: new Date(linha.dataUltimaAtualizacao).toISOString(),
  };
}

/**
 * Compares the stored thousandths directly, as both sides have the same scale. With a minimum of
 * 3000, 2500 is below it and 3000 is regular. Zero is out of stock even when the minimum is zero
 * too.
 */
function situacaoDe({ quantidade, quantidadeMinima }: Linha): SituacaoEstoque {
  if (quantidade < 0) return SituacaoEstoque.NEGATIVO;
  if (!quantidade) return SituacaoEstoque.SEMESTOQUE;
  return quantidade < quantidadeMinima ? SituacaoEstoque.ABAIXOMINIMO : SituacaoEstoque.REGULAR;
}
