import type { Cupom } from '../../../app/customers/cupom';
import { encontrarPorCodigo } from '../../../app/customers/regras-do-cupom';
import { addressOf } from '../../web/caller';
import type { Business } from '../business';
import { isId, readBody, Refusal } from '../frame/api';

/** Customers in the same place share an address. */
const CODIGOS_POR_APARELHO = 50;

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
    if (attempts.count({ [`cupom ${addressOf(c)}`]: CODIGOS_POR_APARELHO })) {
      throw new Refusal(429, 'Muitas tentativas. Tente novamente mais tarde.');
    }
    return c.json({ id: encontrarPorCodigo(comCodigo(localId), codigo)?.id ?? null });
  });
}
