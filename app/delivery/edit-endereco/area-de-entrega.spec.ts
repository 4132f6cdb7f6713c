/*
 * Runs AreaDeEntrega together with the real EnderecoEmEdicao and PreencherEndereco, while the
 * services around them are stubs. The stubs for the map and the postal codes read the variables
 * below at each call, so a test can change the answers after the injector was built. Each test
 * starts from a fresh address, a business that charges by distance up to 10 km, and one known
 * postal code.
 */
import '@angular/compiler';
import assert from 'node:assert/strict';
import { beforeEach, it } from 'node:test';
import { Injector } from '@angular/core';
import { of } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { novoLocal, type Local } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { EnderecoEmEdicao } from '../campos-endereco/endereco-em-edicao';
import { PreencherEndereco } from '../campos-endereco/preencher-endereco';
import { EnderecoService, type EnderecoPostal } from '../endereco.service';
import { LocalizacaoService } from '../localizacao.service';
import { TaxaService } from '../taxa.service';
import { AreaDeEntrega } from './area-de-entrega';

const POSTAL = { cep: '80010-040', logradouro: 'Rua das Flores', bairro: 'Centro', localidade: 'Curitiba', uf: 'PR' };
const ENTREGA = { livre: false, semMapa: false };

let local: Local;
let km: number | undefined;
let noMapa: { latitude: number; longitude: number } | undefined;
let respostas: Record<string, Promise<EnderecoPostal>>;
let endereco: EnderecoEmEdicao;
let preencher: PreencherEndereco;
let area: AreaDeEntrega;

beforeEach(() => {
  local = { ...novoLocal(), taxaPorKm: { isTaxaPorKm: true, distanciaMax: 10 } };
  km = 5;
  noMapa = { latitude: -25.4, longitude: -49.2 };
  respostas = { '80010040': Promise.resolve(POSTAL) };
  const localizacao = {
    // Echoes the question with a door and, if set, a position. With noMapa undefined the null
    // latitude of the question remains, which localizar takes as not found. The door '1' must
    // never show up in the fields.
    atualizarLatLongPorEndereco: (procurado: object) => Promise.resolve({ ...procurado, numero: '1', ...noMapa }),
    calcularDistancia: () => Promise.resolve(km),
  };
  // The factories run inside the injector, where inject() works. Each instance is kept, so the
  // endereco read by the tests is the one that preencher fills.
  const injetor = Injector.create({
    providers: [
      { provide: LocalService, useValue: { local, local$: of(local), podeRetirar: () => true } },
      { provide: LocalizacaoService, useValue: localizacao },
      { provide: EnderecoService, useValue: { buscar: (cep: string) => respostas[cep] } },
      { provide: TaxaService, useValue: { buscarTaxaPorBairro: () => Promise.resolve(undefined) } },
      { provide: AuthService, useValue: { isEquipe: () => false } },
      { provide: ErrorHandlerService, useValue: { registrarErro: () => undefined } },
      { provide: EnderecoEmEdicao, useFactory: () => new EnderecoEmEdicao() },
      { provide: PreencherEndereco, useFactory: () => new PreencherEndereco() },
      { provide: AreaDeEntrega, useFactory: () => new AreaDeEntrega() },
    ],
  });
  endereco = injetor.get(EnderecoEmEdicao);
  preencher = injetor.get(PreencherEndereco);
  area = injetor.get(AreaDeEntrega);
});

it('accepts what the business serves, and says why not otherwise', async () => {
  await preencher.porCep('80010040');
  // The limit itself is still served. 10.04 is refused although distanciaLegivel would round it to
  // "10,0".
  for (const [distancia, recusa] of [
    [10, undefined],
    [10.04, 'longe'],
    [undefined, 'semDistancia'],
  ] as const) {
    km = distancia;
    assert.equal(await area.recusar(ENTREGA), recusa);
  }
  assert.match(area.explicar('longe').texto, /Atendemos até 10km/);
  assert.match(area.explicar('semBairro').texto, /ou retirar em nossa loja\.$/);
  // The LocalService stub holds this same object, so the change counts at once. The fee stub knows
  // no neighbourhood, which leads to 'semBairro'.
  local.taxaPorKm.isTaxaPorKm = false;
  assert.equal(await area.recusar(ENTREGA), 'semBairro');
  // One fee for all, even none, refuses nobody.
  local.valorTaxaQualquer = 0;
  assert.equal(await area.recusar(ENTREGA), undefined);
});

it('does not measure to where the address was before it was changed', async () => {
  await preencher.porCep('80010040');
  endereco.form.controls.logradouro.setValue('Rua que o mapa não conhece');
  // The position found by porCep is still stored, since a failed search does not clear it. Only
  // the comparison with the address it was found for shows that it no longer holds.
  noMapa = undefined;
  assert.equal(await area.recusar(ENTREGA), 'semDistancia');
});

it('keeps the typed door, and the answer to the last question', async () => {
  // No street is filled in yet, so porCep sees no change of street and leaves the door alone.
  endereco.form.controls.numero.setValue('45B');
  const antiga = Promise.withResolvers<EnderecoPostal>();
  const nova = Promise.withResolvers<EnderecoPostal>();
  respostas = { '80420110': antiga.promise, '80010040': nova.promise };
  // Both searches start before either is answered. The second raises the counter to 2, so the
  // answer to the first, which carries 1, is dropped even though it arrives earlier.
  const buscas = [preencher.porCep('80420110'), preencher.porCep('80010040')];
  antiga.resolve({ ...POSTAL, cep: '80420-110', bairro: 'Batel' });
  await buscas[0];
  assert.equal(endereco.ler().bairro, null);
  // Whoever saves in this moment has not seen the address yet.
  const semMudar = preencher.terminar();
  // terminar has already noted the address without a neighbourhood and waits for the latest
  // search. This answer then fills in Centro, so its comparison gives false.
  nova.resolve(POSTAL);
  assert.equal(await semMudar, false);
  const { cep, bairro, numero } = endereco.ler();
  // ler gives the postal code without the hyphen that the form shows.
  assert.deepEqual([cep, bairro, numero], ['80010040', 'Centro', '45B']);
});
