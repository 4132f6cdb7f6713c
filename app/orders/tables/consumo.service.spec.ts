/*
 * Runs ConsumoService and MesaService on a shop that is opened once for all tests and closed after
 * the last. What one test stores stays there for the next, so the list of orders relies on the
 * first test storing none. Orders go in through salvar and come back through the live list of the
 * shift; tables take the same round through MesaService.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { filter, firstValueFrom } from 'rxjs';
import { Shop } from '../../../test/shop';
import { PermissaoPedido } from '../../accounts/usuario';
import { Http } from '../../core/data/http';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import type { CaixaService } from '../../hours/caixa.service';
import { EstoqueService } from '../../stock/estoque.service';
import { AgendamentoService } from '../agendamento.service';
import { novoPedido, type Pedido } from '../record/pedido';
import { PedidoService } from '../pedido.service';
import { ConsumoService } from './consumo.service';
import { MesaService } from './mesa.service';

let shop: Shop;
let consumoService: ConsumoService;
let mesaService: MesaService;
/**
 * Serves as the start of the shift and as `data_hora` of the orders, since buscarPorDia looks for
 * exactly the same moment.
 */
const inicio = Timestamp.fromDate(new Date('2030-03-01T21:00:00Z'));

before(async () => {
  shop = await Shop.open();
  // taxaDeConsumo gives 10 only with both switches on; otherwise it gives 0 and criar leaves the
  // surcharge fields out.
  const config = { permiteAcrescimoJuros: true, usarTaxaConsumo: true, taxaConsumo: 10 };
  shop.platform.documents.update('locais/cantina', { config });
  const permissoes = { menu: [], pedidos: Object.values(PermissaoPedido) };
  const { nuvem, localService } = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  // criar reads the config without waiting for it, so the business has to be there first.
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  const http = new Http();
  const estoque = new EstoqueService(nuvem, http, localService, new ErrorHandlerService());
  const pedidoService = new PedidoService(nuvem, localService, http, new AgendamentoService(localService), estoque);
  // Only the shift is asked for.
  const caixa = { horario: { id: 't', inicio } } as CaixaService;
  consumoService = new ConsumoService(localService, pedidoService, caixa);
  mesaService = new MesaService(localService);
});
after(() => shop.close());

it('begins an order for a table with its service charge, and stores nothing yet', async () => {
  const { id, tipo, numero_mesa, data_hora, status, acrescimoReais, valorAcrescimo } = await consumoService.criar(7);
  // The missing id is what makes salvar register the order later instead of updating it.
  assert.deepEqual([id, tipo, numero_mesa, status], [undefined, 'Consumir', 7, 'Em andamento']);
  assert.deepEqual([data_hora, acrescimoReais, valorAcrescimo], [inicio, false, 10]);
});

it('lists the orders of the tables in a shift by table', async () => {
  // Stored out of order on purpose. The third overrides the type below and must stay out of the
  // list, although its table number would come first.
  const pedidos: Partial<Pedido>[] = [{ numero_mesa: 10 }, { numero_mesa: 2 }, { tipo: 'Levar', numero_mesa: 1 }];
  for (const outros of pedidos) {
    await consumoService.salvar({
      ...novoPedido(),
      tipo: 'Consumir',
      status: 'Confirmado',
      data_hora: inicio,
      ...outros,
    });
  }
  // The list is live and may come before it is complete, so this waits for more than one order.
  const lista = await firstValueFrom(consumoService.buscarPorDia(inicio).pipe(filter(({ length }) => length > 1)));
  assert.deepEqual(
    lista.map(({ numero_mesa }) => numero_mesa),
    [2, 10],
  );
});

it('stores tables once, however often that is asked for', async () => {
  // nova gives each table its id before anything is stored, so the second saving meets the same
  // two ids and adds no more tables.
  const mesas = [2, 1].map((numero) => mesaService.nova(numero));
  await mesaService.salvarTodas(mesas);
  await mesaService.salvarTodas(mesas);
  await mesaService.atualizar({ id: mesas[0]!.id, on: false });
  const todas = await firstValueFrom(mesaService.buscarTodas());
  assert.deepEqual(
    todas.map(({ numero, on }) => [numero, on]),
    [
      [1, true],
      [2, false],
    ],
  );
});
