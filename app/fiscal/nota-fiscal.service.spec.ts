/*
 * Saves the same draft twice through `NotaFiscalService` into the shop of the tests, then compares
 * what is stored with the object in memory.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { Http } from '../core/data/http';
import type { NotaFiscal } from './nota-fiscal';
import { NotaFiscalService } from './nota-fiscal.service';

it('gives a draft and its lines their ids, under which they are written again', async (t) => {
  const shop = await Shop.open();
  t.after(() => shop.close());
  const permissoes = { menu: ['Notas Fiscais' as const], pedidos: [] };
  const { nuvem, localService } = await shop.enter({ nome: 'Ana', tipo: 'Gerência', empresa: true, permissoes });
  await firstValueFrom(localService.local$);
  const service = new NotaFiscalService(nuvem, new Http(), localService);
  const produto = { id: 'pastel', nome: 'Pastel', preco: '10,00' };
  const nota: NotaFiscal = { status: 'rascunho', total: 10, produtos: [{ qnt: 1, valor: 10, produto }] };
  // The first call writes the ids into `nota` itself, so the second finds them there and keeps
  // them.
  await service.salvar(nota);
  await service.salvar(nota);
  const guardadas = shop.platform.documents.find<NotaFiscal>('locais/cantina/notas_fiscais');
  // The expected list has a single entry, so a second document would fail the test.
  assert.deepEqual(
    guardadas.map(({ id, produtos }) => [id, produtos[0]!.id]),
    [[nota.id, nota.produtos[0]!.id]],
  );
  // Needed besides the comparison, which would also hold if the ids were undefined on both sides.
  assert.ok(nota.id && nota.produtos[0]!.id);
});
