import { PermissaoMenu } from '../../app/accounts/usuario';
import { ehContagem } from '../../app/core/quantia';
import type { ItensDaNota } from '../../app/stock/nota-de-compra';
import type { Business } from '../business/business';
import { Refusal, type Api } from '../business/frame/api';
import { exigirUma } from './acesso';

const CHAVE = /^[\w-]{1,64}$/;
const ARQUIVO = /^(?:https?:\/\/[^/?#]+)?(\/v0\/b\/[^/?]+\/o\/([^/?]+)\?.*)$/;

type Guardados = Pick<Business, 'insumos' | 'memory'>;

/** An item by its place in the invoice, with the stock item that was made of it. Older entries are the bare place. */
type Recebido = number | { item: number; insumoId: string };

/** Which items of a supplier's invoice have come into the stock, by their places in it. */
export function notasDeCompra(api: Api, { equipe, insumos, memory }: Business): void {
  api.get('/notas-de-compra/:chave', (c) => {
    const local = exigirUma(equipe, c, c.req.query('localId') ?? '', [PermissaoMenu.insumos]);
    return c.json(recebidos({ insumos, memory }, local, c.req.param('chave')).map(lugarDe));
  });
}

/**
 * Each of them comes in once, whoever sends it how often; that of a new stock item, `insumoId`, once more when that was
 * deleted. Belongs into the commit that brings it.
 */
export function receberDaNota(negocio: Guardados, local: string, nota: unknown, insumoId?: string): void {
  if (!nota) return;
  const { chave, itens } = nota as Partial<ItensDaNota>;
  if (typeof chave !== 'string' || !CHAVE.test(chave) || !Array.isArray(itens) || !itens.every(ehContagem)) {
    throw new Refusal(400, 'Dados incorretos: notaFiscal.');
  }
  const anteriores = recebidos(negocio, local, chave);
  if (anteriores.some((anterior) => itens.includes(lugarDe(anterior)))) {
    throw new Refusal(409, 'Esta nota fiscal já foi registrada. Confira o histórico de insumos.');
  }
  const novos = insumoId ? itens.map((item) => ({ item, insumoId })) : itens;
  negocio.memory.set(lembranca(local, chave), [...anteriores, ...novos]);
}

/** People open the file of an invoice, so it can only be one that the business has stored for this. */
export function lerNotaFiscal(local: string, url: unknown): string | null {
  if (!url) return null;
  // Older apps name the server, too.
  const [, endereco, nome] = (typeof url === 'string' && ARQUIVO.exec(url)) || [];
  if (nome?.startsWith(encodeURIComponent(`locais/${local}/estoque/notas-fiscais/`))) return endereco!;
  throw new Refusal(400, 'A nota fiscal não foi encontrada.');
}

function recebidos({ insumos, memory }: Guardados, local: string, chave: string): Recebido[] {
  const guardados = memory.get<Recebido[]>(lembranca(local, chave)) ?? [];
  return guardados.filter((recebido) => typeof recebido === 'number' || insumos.buscar(local, recebido.insumoId));
}

function lugarDe(recebido: Recebido): number {
  return typeof recebido === 'number' ? recebido : recebido.item;
}

function lembranca(local: string, chave: string): string {
  return `estoque/${local}/notas/${chave}`;
}
