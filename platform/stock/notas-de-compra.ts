import { PermissaoMenu } from '../../app/accounts/usuario';
import { ehContagem } from '../../app/core/quantia';
import type { ItensDaNota } from '../../app/stock/nota-de-compra';
import type { Business } from '../business/business';
import { Refusal, type Api } from '../business/frame/api';
import type { Memory } from '../business/frame/memory';
import { exigirUma } from './acesso';

const CHAVE = /^[\w-]{1,64}$/;

/** Which items of a supplier's invoice have come into the stock, by their places in it. */
export function notasDeCompra(api: Api, { equipe, memory }: Business): void {
  api.get('/notas-de-compra/:chave', (c) => {
    const local = exigirUma(equipe, c, c.req.query('localId') ?? '', [PermissaoMenu.insumos]);
    return c.json(recebidos(memory, local, c.req.param('chave')));
  });
}

/** Each of them comes in once, whoever sends it how often. Belongs into the commit that brings it. */
export function receberDaNota(memory: Memory, local: string, nota: unknown): void {
  if (!nota) return;
  const { chave, itens } = nota as Partial<ItensDaNota>;
  if (typeof chave !== 'string' || !CHAVE.test(chave) || !Array.isArray(itens) || !itens.every(ehContagem)) {
    throw new Refusal(400, 'Dados incorretos: notaFiscal.');
  }
  const anteriores = recebidos(memory, local, chave);
  if (itens.some((item) => anteriores.includes(item))) {
    throw new Refusal(409, 'Esta nota fiscal já foi registrada. Confira o histórico de insumos.');
  }
  memory.set(lembranca(local, chave), [...anteriores, ...itens]);
}

function recebidos(memory: Memory, local: string, chave: string): number[] {
  return memory.get(lembranca(local, chave)) ?? [];
}

function lembranca(local: string, chave: string): string {
  return `estoque/${local}/notas/${chave}`;
}
