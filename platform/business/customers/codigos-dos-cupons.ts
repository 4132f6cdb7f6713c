import type { Cupom } from '../../../app/customers/cupom';
import { encontrarPorCodigo } from '../../../app/customers/regras-do-cupom';
import { addressOf } from '../../web/caller';
import type { Business } from '../business';
import { isId, limitRequests, readBody, Refusal } from '../frame/api';

/** Customers of one mobile network share an address, and all of them may have been told of a coupon at once. */
const ERRADOS_POR_APARELHO = 50;

/** A coupon with a code belongs to whoever was told it. Customers can ask for one code, and not see them all. */
export function codigosDosCupons({ api, attempts, documents }: Business): void {
  const comCodigo = (local: string) =>
    documents.find<Cupom>(`locais/${local}/cupons_desconto`, { where: { on: true } }).filter(({ codigo }) => codigo);

  api.get('/cupons/existem', (c) => {
    const { localId } = c.req.query();
    if (!isId(localId)) throw new Refusal(400, 'Dados incorretos: localId.');
    return c.json({ existem: comCodigo(localId!).length > 0 });
  });

  api.post('/cupons/codigo', async (c) => {
    const { localId, codigo } = await readBody(c, { localId: 'id', codigo: 'text' });
    const tentativa = { [`cupom ${addressOf(c)}`]: ERRADOS_POR_APARELHO };
    limitRequests(attempts, tentativa);
    const cupom = encontrarPorCodigo(comCodigo(localId), codigo);
    if (cupom) attempts.forgive(tentativa);
    return c.json({ id: cupom?.id ?? null });
  });
}
