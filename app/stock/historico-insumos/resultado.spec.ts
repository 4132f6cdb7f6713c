/*
 * Checks with a faked stock service how `Resultado` joins its pages, on screen and for a file.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { EstoqueService } from '../estoque.service';
import type { HistoricoInsumo } from '../movimentacao';
import { Resultado } from './resultado';

it('shows each movement once, though others are recorded while somebody reads on', async () => {
  const movimentos = Array.from({ length: 15 }, (_, i) => ({ id: String(15 - i) }) as HistoricoInsumo);
  const estoque = {
    buscarHistoricoInsumos: async (pagina: number, _filtros: object, _ordem: undefined, porPagina: number) =>
      movimentos.slice((pagina - 1) * porPagina, pagina * porPagina),
  } as unknown as EstoqueService;
  const resultado = new Resultado(estoque, {}, undefined);
  await resultado.lerMais();
  // Moves all rows down by one: page one held 15 to 6, and page two now holds 6 to 1. The 6
  // arrives twice and must show once.
  movimentos.unshift({ id: '16' } as HistoricoInsumo);
  await resultado.lerMais();
  const ids = resultado.linhas()!.map(({ id }) => Number(id));
  assert.deepEqual(ids, [15, 14, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1]);

  // Another stock may always answer ten, and has no ids for them.
  const deDezEmDez = {
    buscarHistoricoInsumos: async (pagina: number) => movimentos.slice(pagina * 10 - 10, pagina * 10).map(() => ({})),
  };
  // The pages bring 10 and then 6 rows, and the shorter one ends the reading. Without ids no row
  // may be taken for a repeat, hence 16.
  const exportado = await new Resultado(deDezEmDez as unknown as EstoqueService, {}, undefined).lerTudo();
  assert.equal(exportado.length, 16);
});
