import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CLIENTES } from '../../demo/pessoas';
import { UNIDADES } from '../../demo/unidades';
import { ceps } from '../ceps';
import type { Lugar } from './lugar';
import { mapas } from './mapas';

interface Endereco {
  logradouro: string;
  numero: string;
  bairro: string;
  cidade: string;
  uf: string;
  cep: string;
  latitude: number;
  longitude: number;
}

async function perguntar<T>(de: ReturnType<typeof mapas>, caminho: string, parametros = {}): Promise<T> {
  const resposta = await de.request(`${caminho}?${new URLSearchParams(parametros).toString()}`);
  return (await resposta.json()) as T;
}

test('the map knows the addresses of the demonstration, and the way between them', async () => {
  const clientes = CLIENTES.map(({ documento }) => (documento['enderecos'] as Endereco[])[0]);
  const lojas = UNIDADES.map(({ documento }) => documento['endereco'] as Endereco);
  for (const { logradouro, numero, bairro, cidade, uf, cep, latitude, longitude } of [...lojas, ...clientes]) {
    const address = `${logradouro} ${numero} - ${bairro}, ${cidade} - ${uf}, Brasil`;
    const { results } = await perguntar<{ results: Lugar[] }>(mapas(), '/json', { address });
    assert.deepEqual(results[0].geometry.location, { lat: latitude, lng: longitude }, address);
    assert.partialDeepStrictEqual(await perguntar(ceps(), `/${cep}/json/`), { logradouro, bairro, localidade: cidade });
    const rotas = await perguntar<number[]>(mapas(), '/rotas', {
      origem: `${lojas[0].latitude},${lojas[0].longitude}`,
      destino: `${latitude},${longitude}`,
    });
    assert.ok(Math.min(...rotas) >= 50 && Math.min(...rotas) < 12_000, address);
  }
});

test('what the map does not know gives no place, no code and no way', async () => {
  const longe = '-3.1,-60.02';
  assert.partialDeepStrictEqual(await perguntar(mapas(), '/json', { address: 'Manaus' }), { results: [] });
  assert.partialDeepStrictEqual(await perguntar(mapas(), '/json', { latlng: longe }), { results: [] });
  assert.deepEqual(await perguntar(mapas(), '/rotas', { origem: longe, destino: '-25.43,-49.27' }), []);
  assert.deepEqual(await perguntar(ceps(), '/69000000/json/'), { erro: 'true' });
});
