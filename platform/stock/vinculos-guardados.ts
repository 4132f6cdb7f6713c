import type { TipoVinculo } from '../../app/stock/insumo';
import type { Autor } from '../business/accounts/equipe';
import type { Database } from '../database/database';
import { emMilesimos } from './milesimos';

/** Both can be stock items themselves, or take some. */
export type Estocado = 'produtos' | 'itens';

/** Where the menu keeps them. */
export const COLECOES = { produtos: 'produtos', itens: 'itens_opcao' } satisfies Record<Estocado, string>;

/** A product or option item that is a stock item, or takes some of it. */
export interface Vinculo {
  /** Of the product or option item. */
  id: string;
  insumoId: string;
  /** Of the stock item, in its unit, for one of them. */
  quantidade: number;
  vinculo: TipoVinculo;
  /** An option item may take it only in this product or group. */
  produtoId: string | null;
  opcaoId: string | null;
}

/** With what is on hand of the stock item. */
export type VinculoEmEstoque = Vinculo & { emEstoque: number };

interface Filtro {
  /** Of products or option items. */
  ids?: string[];
  insumoId?: string;
}

const CONDICOES = {
  ids: 'v.id IN (SELECT value FROM json_each(?))',
  insumoId: 'v.insumoId = ?',
};

/** What a product or option item took before, and takes now. */
type Ouvinte = (autor: Autor, de: Estocado, id: string, antes: VinculoEmEstoque[], agora: VinculoEmEstoque[]) => void;

/** What the products and option items of every business are made of. */
export class VinculosGuardados {
  private readonly ouvintes: Ouvinte[] = [];

  constructor(private readonly database: Database) {
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS vinculos_insumo(
        local TEXT, de TEXT, id TEXT, insumoId TEXT, produtoId TEXT, opcaoId TEXT,
        quantidade INTEGER NOT NULL, vinculo TEXT NOT NULL
      );
      CREATE INDEX IF NOT EXISTS vinculos_de ON vinculos_insumo(local, de, id);
      CREATE INDEX IF NOT EXISTS vinculos_do_insumo ON vinculos_insumo(local, insumoId);
    `);
  }

  /** In the order in which they were made. */
  listar(local: string, de: Estocado, { ids, insumoId }: Filtro = {}): VinculoEmEstoque[] {
    const valores = { ids: ids && JSON.stringify(ids), insumoId };
    const exigidos = Object.entries(valores).filter(([, valor]) => valor);
    const condicoes = exigidos.map(([nome]) => ` AND ${CONDICOES[nome as keyof Filtro]}`);
    const sql = `
      SELECT v.id, v.insumoId, v.produtoId, v.opcaoId, v.quantidade, v.vinculo, i.quantidade AS emEstoque
      FROM vinculos_insumo v JOIN insumos i ON i.local = v.local AND i.id = v.insumoId
      WHERE v.local = ? AND v.de = ?${condicoes.join('')} ORDER BY v.rowid`;
    return this.database
      .all<VinculoEmEstoque>(sql, local, de, ...exigidos.map(([, valor]) => valor!))
      .map((linha) => ({ ...linha, quantidade: linha.quantidade / 1000, emEstoque: linha.emEstoque / 1000 }));
  }

  /** The products and option items that take more than so much of a stock item for one. */
  queUsamMais(local: string, insumoId: string, quantidade: number): { de: Estocado; id: string }[] {
    // Left to itself, the database would go through all links of the business, because they lie there without repetition.
    const sql = `
      SELECT DISTINCT de, id FROM vinculos_insumo INDEXED BY vinculos_do_insumo
      WHERE local = ? AND insumoId = ? AND quantidade > ?`;
    return this.database.all(sql, local, insumoId, emMilesimos(quantidade));
  }

  vincular(local: string, de: Estocado, { id, insumoId, produtoId, opcaoId, quantidade, vinculo }: Vinculo): void {
    this.database.run(
      'INSERT INTO vinculos_insumo VALUES(?, ?, ?, ?, ?, ?, ?, ?)',
      local,
      de,
      id,
      insumoId,
      produtoId,
      opcaoId,
      emMilesimos(quantidade),
      vinculo,
    );
  }

  /** Those of a product or option item, or of a stock item, are these from now on. */
  trocar(autor: Autor, de: Estocado, coluna: 'id' | 'insumoId', id: string, novos: Vinculo[]): void {
    const { local } = autor;
    const eram = this.listar(local, de, coluna === 'id' ? { ids: [id] } : { insumoId: id });
    const mudados = [...new Set([...eram, ...novos].map((vinculo) => vinculo.id))];
    const antes = mudados.map((mudado) => this.listar(local, de, { ids: [mudado] }));
    this.database.run(`DELETE FROM vinculos_insumo WHERE local = ? AND de = ? AND ${coluna} = ?`, local, de, id);
    for (const novo of novos) this.vincular(local, de, novo);
    for (const [i, mudado] of mudados.entries()) {
      const agora = this.listar(local, de, { ids: [mudado] });
      for (const ouvinte of this.ouvintes) ouvinte(autor, de, mudado, antes[i]!, agora);
    }
  }

  /** What it does stands or falls with the change. */
  aoTrocar(ouvinte: Ouvinte): void {
    this.ouvintes.push(ouvinte);
  }
}
