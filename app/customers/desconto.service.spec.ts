/*
 * Runs `DescontoService` against a test shop with one active and one inactive coupon, once with
 * the ordinary `Http` and once with one whose requests fail. The same answers are expected both
 * times, so the second round proves the way through the database.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { ErroHttp, Http } from '../core/data/http';
import { DescontoService } from './desconto.service';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

/** A back end that has no requests of its own for coupons. */
class OutroServidor extends Http {
  /**
   * A 404 stands for a back end without these addresses, on which the service has to search the
   * active coupons itself.
   */
  override async texto(): Promise<string> {
    throw new ErroHttp(404, '');
  }
  override async post<T>(): Promise<T> {
    throw new ErroHttp(404, '');
  }
}

it('finds a typed code, whether the back end looks for it or only the database is there', async () => {
  const cupom = { id: 'dez', codigo: 'DEZ', on: true, tipo: 'Código', valorDesconto: 10 };
  for (const guardado of [cupom, { ...cupom, id: 'onze', codigo: 'ONZE', on: false }]) {
    shop.platform.documents.set(`locais/cantina/cupons_desconto/${guardado.id}`, guardado);
  }
  // Where the database shows all coupons, customers read as much as the staff does here.
  const { localService } = await shop.enter({ nome: 'Ana Lima', tipo: 'Gerência', empresa: true });
  for (const http of [new Http(), new OutroServidor()]) {
    const descontoService = new DescontoService(localService, http);
    assert.equal(await descontoService.existeCodigo(), true);
    assert.equal((await descontoService.buscarPeloDigitado('dez'))?.id, 'dez');
    // ONZE is stored but switched off, so its code must not be found.
    assert.equal(await descontoService.buscarPeloDigitado('onze'), undefined);
    assert.equal((await firstValueFrom(descontoService.buscarTodosAtivos())).length, 1);
  }
});
