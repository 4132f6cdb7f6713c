/*
 * Follows one customer's points through spending, a repeated spending and the return, against the
 * stored account and not the device's copy.
 */
import assert from 'node:assert/strict';
import { after, it } from 'node:test';
import { Shop } from '../../test/shop';
import type { Usuario } from '../accounts/usuario';
import { novaFidelidade } from '../core/business-document/fidelidade';
import { Http } from '../core/data/http';
import { TimeService } from '../core/time/time.service';
import { ClienteService } from '../customers/cliente.service';
import { novoPedido } from '../orders/record/pedido';
import { ContaFidelidadeService } from './conta-fidelidade.service';

const shop = await Shop.open();
after(() => shop.close());

it('spends what is stored now, once for each order, and gives it back', async () => {
  const { documents } = shop.platform;
  // A point is worth 0,50 off, so the discount of 10 on the order below costs 20 points.
  const fidelidade = { ...novaFidelidade(), on: true, valPto: '10,00', descPt: '0,50', minPto: 5, limDes: 20 };
  documents.update('locais/cantina', { fidelidade });
  const { nuvem, localService, authService } = await shop.enter({
    nome: 'Rui',
    tipo: 'Cliente',
    score: 30,
    pontos: [],
  });
  const http = new Http();
  const clienteService = new ClienteService(nuvem, localService, http);
  const conta = new ContaFidelidadeService(localService, new TimeService(http), clienteService);
  // A copy of its own, which lets the test see that the service also brings the passed user up to
  // date.
  const rui = { ...(await authService.usuarioPronto())! };
  const guardado = () => documents.get<Usuario>(`locais/cantina/usuarios/${rui.uid}`)!;

  // The back end credits points of which this device knows nothing yet.
  documents.update(`locais/cantina/usuarios/${rui.uid}`, { score: 34, pontos: [{ ganho: 4, data: new Date() }] });
  const pedido = { ...novoPedido(), id: 'p', cliente: { uid: rui.uid! }, valor_total: 40, desc: 10 };
  await conta.gastar(pedido, rui);
  // The repeat must change nothing: 34 - 20 stays 14, with two entries, the credit and this order.
  // Reckoning from the device's 30 would have given 10.
  await conta.gastar(pedido, rui);
  assert.deepEqual([guardado().score, guardado().pontos?.length, rui.score], [14, 2, 14]);
  // Returning the points also removes the order's entry, leaving only the credit of 4.
  await conta.devolver(pedido, rui);
  assert.deepEqual([guardado().score, guardado().pontos?.length], [34, 1]);
});
