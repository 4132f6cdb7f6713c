/*
 * Runs TaxaService and LocalizacaoService against a test shop with stored documents, from
 * measuring a route to the distance kept on the customer's address. One shop and one set of
 * services serve the whole run; before each test the business returns to its place and the
 * customer is stored afresh. The fee table is not emptied in between, so rows of one test are
 * still there in the next. Work that the services do not wait for is awaited by polling with
 * ateQue.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, it } from 'node:test';
import { filter, firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import type { Permissoes, Usuario } from '../accounts/usuario';
import { novoEndereco, type Endereco } from '../core/business-document/endereco';
import type { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { TimeService } from '../core/time/time.service';
import { novoPedido, type Pedido } from '../orders/record/pedido';
import { EnderecoService } from './endereco.service';
import { EnderecosDoClienteService } from './enderecos-do-cliente.service';
import { LocalizacaoService } from './localizacao.service';
import { MapasService } from './maps/mapas.service';
import { TaxaService } from './taxa.service';

/**
 * The distances in these tests start here; a test that moves the business is undone by beforeEach.
 */
const LOJA = { latitude: -25.431551, longitude: -49.281376 };
const FLORES = endereco('Rua das Flores', '45', 'Centro', -25.433347, -49.280132);
const BOSQUE = endereco('Rua do Bosque', '300', 'Batel', -25.44233, -49.293515);

let shop: Shop;
let localService: LocalService;
let localizacaoService: LocalizacaoService;
let taxaService: TaxaService;
let cliente: Usuario;

before(async () => {
  shop = await Shop.open();
  // The place is stored before anyone enters. localService is still undefined then, so empresaEm
  // does not wait for it.
  await empresaEm(LOJA);
  const permissoes: Permissoes = { menu: ['Taxas'], pedidos: ['Cadastrar'] };
  const entrada = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  localService = entrada.localService;
  // TaxaService reads the business without checking that it has loaded, so the tests may start
  // only once it is there.
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  const http = new Http();
  const enderecosDoCliente = new EnderecosDoClienteService(localService);
  const enderecoService = new EnderecoService(http);
  localizacaoService = new LocalizacaoService(
    http,
    localService,
    enderecosDoCliente,
    enderecoService,
    new MapasService(),
  );
  taxaService = new TaxaService(new TimeService(http), localService, localizacaoService, enderecosDoCliente);
});
beforeEach(async () => {
  // Without a remembered latitude the device vouches for no distance, so each test begins as if
  // nothing had been measured.
  localStorage.removeItem('latitude');
  await empresaEm(LOJA);
  // The addresses are copies, since measuring writes the distance onto the address object and
  // would otherwise change the constants for later tests.
  cliente = { id: 'bia', nome: 'Bia', tipo: 'Cliente', enderecos: [{ ...FLORES }, { ...BOSQUE }] };
  shop.platform.documents.set('locais/cantina/usuarios/bia', { ...cliente });
});
after(() => shop.close());

it('measures a route once, and remembers it on the very address that was chosen', async () => {
  // This has to be the object from the customer's own list: atualizarDistanciaNoUsuario looks it
  // up with indexOf, and a copy would not be remembered.
  const [flores] = cliente.enderecos!;
  assert.equal(await localizacaoService.isNecessarioCalcularDistancia(flores!, cliente), true);
  const pedido = pedidoPara(flores!);
  assert.equal(await taxaService.calcularTaxaPorKm(pedido, flores, cliente), true);
  // The route of 0.325 km at 2,00 costs 0.65. The old fee of 5 leaves the total of 25 first, which
  // gives 20 + 0.65.
  assert.deepEqual([pedido.valor_entrega, pedido.valor_total], [0.65, 20.65]);
  // The fee is returned before the distance is stored. The position on the device is written last,
  // so once it matches, the address has been saved too.
  await ateQue(() => localizacaoService.empresaFicouNoLugar());
  assert.deepEqual(distanciasGuardadas(), [0.325, null]);
  assert.equal(await localizacaoService.isNecessarioCalcularDistancia(flores!, cliente), false);
});

it('believes no distance from before the business moved, on any address', async () => {
  const [flores, bosque] = cliente.enderecos!;
  await taxaService.calcularTaxaPorKm(pedidoPara(flores!), flores, cliente);
  await ateQue(() => localizacaoService.empresaFicouNoLugar());
  await taxaService.calcularTaxaPorKm(pedidoPara(bosque!), bosque, cliente);
  // The device already holds the right position from the first route, so waiting for that would
  // end too early; the stored distances themselves have to be awaited.
  await ateQue(() => distanciasGuardadas().every(Boolean));

  await empresaEm({ latitude: -25.393822, longitude: -49.246301 });
  assert.equal(await localizacaoService.isNecessarioCalcularDistancia(flores!, cliente), true);
  // Asking about one address clears the distances of the others as well, both on the object in
  // memory and in the stored customer.
  assert.deepEqual([bosque!.distancia, ...distanciasGuardadas()], [null, null, null]);
});

it('says so when no fee was found, and leaves the order alone', async () => {
  // One address has no position and the other lies too far off for a route to be found. In both
  // cases fee and total have to stay at 5 and 25.
  const semLugar = pedidoPara({ ...FLORES, latitude: null });
  const longe = pedidoPara({ ...FLORES, latitude: -3.1, longitude: -60 });
  for (const pedido of [semLugar, longe]) {
    assert.equal(await taxaService.calcularTaxaPorKm(pedido), false);
    assert.deepEqual([pedido.valor_entrega, pedido.valor_total], [5, 25]);
  }
  // The customer chose another address while the route was being measured.
  const trocado = pedidoPara(FLORES);
  // Not awaited on purpose: the call runs up to the measuring and has noted the first address by
  // then, so the next line swaps it in the middle.
  const medindo = taxaService.calcularTaxaPorKm(trocado);
  trocado.endereco_entrega = BOSQUE;
  assert.equal(await medindo, false);
  assert.equal(trocado.valor_entrega, 5);
});

it('keeps one row for each neighbourhood, and those of other cities apart', async () => {
  await taxaService.cadastrar({ bairro: 'Centro', valor: '9,00', outraCidade: true, cidade: 'Pinhais' });
  // Accent, case and outer space do not make a new neighbourhood, so the next row replaces this
  // one. The row of Pinhais has the same name but stays.
  await taxaService.cadastrar({ bairro: ' cêntro', valor: '5,00', outraCidade: false });
  await taxaService.cadastrar({ bairro: 'Centro', valor: '6,00', outraCidade: false });
  const linhas = shop.platform.documents.find('locais/cantina/taxas_entrega', { orderBy: 'valor' });
  assert.deepEqual(
    linhas.map(({ valor }) => valor),
    ['6,00', '9,00'],
  );
  assert.equal((await taxaService.buscarTaxaPorBairro({ ...FLORES, cidade: 'Pinhais' }))?.valor, '9,00');
});

it('keeps what another manager has changed in a row, and brings a deleted one not back', async () => {
  await taxaService.cadastrar({ bairro: 'Batel', valor: '7,00', outraCidade: false });
  // Rows named "Centro" are left over from the test before, so the row of this test is found by
  // not being one of them.
  const ler = () =>
    shop.platform.documents.find('locais/cantina/taxas_entrega').find(({ bairro }) => bairro !== 'Centro');
  const { id } = ler()!;
  await taxaService.atualizar({ id, valor: '8,00' });
  // This change carries no amount. The 8,00 written just before has to survive, which a write of
  // the whole row from an old copy would undo.
  await taxaService.atualizar({ id, bairro: 'Batel Novo' });
  assert.partialDeepStrictEqual(ler(), { bairro: 'Batel Novo', valor: '8,00' });
  await taxaService.excluir(id);
  await assert.rejects(taxaService.atualizar({ id, valor: '9,00' }));
  // The refused update may not have created the row again with only an amount in it.
  assert.equal(ler(), undefined);
});

it('finds an address on the map without touching the door that was typed', async () => {
  const digitado = {
    ...novoEndereco(),
    logradouro: 'R. das Flores',
    numero: '45B',
    bairro: 'centro',
    cidade: 'Curitiba',
  };
  // Street, neighbourhood and postcode come from the map, while the number stays "45B" as typed.
  const achado = await localizacaoService.atualizarLatLongPorEndereco(digitado);
  const { logradouro, numero, bairro, cep, latitude } = achado!;
  assert.deepEqual(
    [logradouro, numero, bairro, cep, latitude],
    ['Rua das Flores', '45B', 'Centro', '80010040', -25.433347],
  );
  assert.equal(await localizacaoService.atualizarLatLongPorEndereco({ ...digitado, cidade: 'CURITIBA' }), null);
});

async function empresaEm(posicao: { latitude: number; longitude: number }): Promise<void> {
  const taxaPorKm = { isTaxaPorKm: true, valorPorKm: '2,00', distanciaMax: 10 };
  shop.platform.documents.update('locais/cantina', { endereco: { cidade: 'Curitiba', ...posicao }, taxaPorKm });
  // The services see the change only when the live document arrives. Only the latitude is
  // compared, so a new place has to differ in it.
  if (localService) await ateQue(() => localService.local?.endereco.latitude === posicao.latitude);
}

/**
 * Reads the stored customer, not the object in memory, to show what was really saved.
 */
function distanciasGuardadas(): unknown[] {
  const { enderecos } = shop.platform.documents.get<{ enderecos: Endereco[] }>('locais/cantina/usuarios/bia')!;
  return enderecos.map(({ distancia }) => distancia);
}

/**
 * The total includes the fee, so the goods are worth 20. The address is passed on uncopied,
 * because the service compares it by identity.
 */
function pedidoPara(endereco_entrega: Endereco): Pedido {
  return { ...novoPedido(), valor_total: 25, valor_entrega: 5, endereco_entrega };
}

function endereco(logradouro: string, numero: string, bairro: string, latitude: number, longitude: number): Endereco {
  return { ...novoEndereco(), logradouro, numero, bairro, cidade: 'Curitiba', uf: 'PR', latitude, longitude };
}

/**
 * The condition is tested before the first pause, so nothing is lost when it already holds. The
 * timer gives pending work a chance to run.
 */
async function ateQue(condicao: () => boolean): Promise<void> {
  while (!condicao()) await new Promise((resolver) => setTimeout(resolver, 5));
}
