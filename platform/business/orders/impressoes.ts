import { isDeepStrictEqual } from 'node:util';
import { Recusa } from '../../../app/core/recusa';
import { podeSerImpresso } from '../../../app/orders/guardas-pedido';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { esperaPeloPrograma, type Impressao } from '../../../app/printing/impressao';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { storedTime, type Stored } from '../frame/plain-values';
import { comALoja } from './com-a-loja';

type Impressoes = NonNullable<Stored<Pedido>['impressoes']>;

const UM_MINUTO_MS = 60_000;

/**
 * The kitchen makes what its printer says. So only orders are printed that nobody can take back without a trace, and from then
 * on not their customers either. Each ticket stands in the order, with its table and what the guests were told to pay: a dish
 * that is made again, for whomever, is one more at the same total.
 */
export function impressoes({ documents, duties, equipe }: Business): void {
  duties.refuse<Impressao>('impressoes', (change) => {
    if (!change.byClient || !pedeTicket(change)) return;
    const pedido = documents.get<Pedido>(caminhoDoPedido(change));
    if (!pedido || !podeSerImpresso(pedido)) throw new Recusa('Este pedido não pode ser impresso.');
  });

  duties.keep<Pedido>('pedidos', ['impresso', 'impressoes']);
  duties.follow<Impressao>('impressoes', (change) => {
    const caminho = caminhoDoPedido(change);
    const pedido = pedeTicket(change) && documents.get<Pedido>(caminho);
    if (!pedido) return;
    const { local, time, uid } = change;
    const { impressoes = [], numero_mesa, tipo, valor_total: total } = pedido;
    const nome = equipe.membro(local, uid)?.nome ?? '';
    const mesa = tipo === TipoPedido.consumir ? numero_mesa : null;
    documents.update(caminho, {
      ...(comALoja(pedido) && { impresso: true }),
      impressoes: comMaisUma(
        impressoes,
        { nome, mesa, total, data: storedTime(time) },
        String(change.after!.impressora),
      ),
    });
  });
}

/** One tap prints on every printer. So only what comes out of the same one again is a copy more. */
function comMaisUma(
  impressoes: Impressoes,
  { data, ...toque }: Pick<Impressoes[number], 'nome' | 'mesa' | 'total' | 'data'>,
  impressora: string,
): Impressoes {
  const ultima = impressoes.at(-1);
  const mesmoToque =
    ultima && +data - +ultima.data < UM_MINUTO_MS && isDeepStrictEqual({ ...ultima, ...toque }, ultima);
  if (!mesmoToque) return [...impressoes, { ...toque, data, vias: 1, impressoras: [impressora] }];
  const impressoras = [...(ultima.impressoras ?? []), impressora];
  const vias = Math.max(ultima.vias, impressoras.filter((outra) => outra === impressora).length);
  return [...impressoes.slice(0, -1), { ...ultima, vias, impressoras }];
}

/** Also one that was written before may be made one of another order, or sent to another printer, or there once more. */
function pedeTicket({ before, after }: DocumentChange<Impressao>): boolean {
  if (!after?.pedido) return false;
  const outro = after.pedido !== before?.pedido || after.completo !== before.completo;
  return outro || (esperaPeloPrograma(after.status) && !isDeepStrictEqual(before, after));
}

function caminhoDoPedido({ after, local }: DocumentChange<Impressao>): string {
  return `locais/${local}/pedidos/${after?.pedido}`;
}
