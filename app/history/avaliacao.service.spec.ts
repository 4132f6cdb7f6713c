/*
 * Runs the rating service in a test shop. One customer rates two orders on different days, then
 * one of them again twice at the same moment, and the searches must still find the first ratings.
 * The saves have to come in this order, because the expected results depend on their dates.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { Http } from '../core/data/http';
import { TimeService } from '../core/time/time.service';
import { AvaliacaoService } from './avaliacao.service';

let shop: Shop;
before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('keeps what was said first about an order, and finds it by stars and days', async () => {
  const { authService, localService } = await shop.enter({ tipo: 'Cliente', nome: 'Rui' });
  const timeService = new TimeService(new Http());
  const service = new AvaliacaoService(localService, timeService);
  const usuario = { uid: authService.uid!, nome: 'Rui' };
  const avaliar = async (idDoPedido: string, estrelas: number, dia: string) => {
    // The clock is moved before saving, because the service dates the rating itself.
    shop.platform.clock.set(new Date(`${dia}T12:00:00-03:00`));
    await service.cadastrar({ idDoPedido, estrelas, comentario: null, usuario });
  };
  for (const id of ['a', 'b']) {
    shop.platform.documents.set(`locais/cantina/pedidos/${id}`, { status: 'Finalizado', cliente: usuario });
  }
  await avaliar('a', 2, '2030-01-01');
  await avaliar('b', 5, '2030-01-02');
  // Two taps, or two devices.
  await Promise.all([avaliar('a', 5, '2030-01-03'), avaliar('a', 5, '2030-01-03')]);

  // A device that knows some of them already would begin with those.
  const achar = async (...filtro: Parameters<AvaliacaoService['buscarPorFiltro']>) => {
    const outroAparelho = new AvaliacaoService(shop.visit().localService, timeService);
    return (await firstValueFrom(outroAparelho.buscarPorFiltro(...filtro))).map(
      ({ id, estrelas }) => `${id}${estrelas}`,
    );
  };
  // -1 puts no condition on the stars. The newest comes first, and 'a' still has its 2 stars in
  // spite of the later 5.
  assert.deepEqual(await achar(-1), ['b5', 'a2']);
  assert.deepEqual(await achar(5), ['b5']);
  // The end of the first day takes in 'a', rated at noon, and leaves out 'b' of the next day.
  assert.deepEqual(await achar(null, null, new Date('2030-01-01T23:59:59-03:00')), ['a2']);
  // Both conditions hold together: the one rating with 5 stars came a day too late.
  assert.deepEqual(await achar(5, null, new Date('2030-01-01T23:59:59-03:00')), []);
});
