import { isDeepStrictEqual } from 'node:util';
import { Recusa } from '../../../app/core/recusa';
import { podeSerImpresso } from '../../../app/orders/guardas-pedido';
import { TipoPedido, type ImpressaoDoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { esperaPeloPrograma, type Impressao, type Impressora } from '../../../app/printing/impressao';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { emUmaLinha } from '../frame/em-uma-linha';
import { storedTime, type Stored } from '../frame/plain-values';
import { anotar } from './anotar';
import { comALoja } from './com-a-loja';

type Ticket = Stored<ImpressaoDoPedido>;

const UM_MINUTO_MS = 60_000;
const MAIS_VIAS = 20;

/**
 * The kitchen makes what its printer says. So only orders are printed that nobody can take back without a trace, and from then
 * on not their customers either. Each ticket stands in the order, with its table and what the guests were told to pay: a dish
 * that is made again, for whomever, is on one more ticket of all that was ordered.
 */
export function impressoes({ documents, duties, equipe }: Business): void {
  duties.refuse<Impressao>('impressoes', (change) => {
    if (!change.byClient || !pedeTicket(change)) return;
    const pedido = documents.get<Pedido>(caminhoDoPedido(change));
    if (!pedido || !podeSerImpresso(pedido)) throw new Recusa('Este pedido não pode ser impresso.');
  });

  // The name of a printer stands on its test ticket, which must not look like that of an order.
  duties.correct<Impressora>('impressoras', ({ after }) => after && { nome: emUmaLinha(String(after.nome ?? '')) });

  duties.keep<Pedido>('pedidos', ['impresso', 'impressoes']);
  duties.follow<Impressao>('impressoes', (change) => {
    const caminho = caminhoDoPedido(change);
    const pedido = pedeTicket(change) && documents.get<Pedido>(caminho);
    if (!pedido) return;
    const { after, local, time, uid } = change;
    const { impressoes = [], numero_mesa, tipo, valor_total: total } = pedido;
    const nome = equipe.nome(local, uid);
    const naMesa = tipo === TipoPedido.consumir;
    const soNovos = naMesa && !after!.completo;
    const onde = { mesa: naMesa ? numero_mesa : null, impressoras: [String(after!.impressora).slice(0, 100)] };
    documents.update(caminho, {
      ...(comALoja(pedido) && { impresso: true }),
      impressoes: comMaisUma(impressoes, { nome, total, soNovos, data: storedTime(time), ...onde }),
    });
  });
}

/** One tap prints on every printer. */
function comMaisUma(impressoes: Ticket[], nova: Ticket): Ticket[] {
  const ultima = impressoes.at(-1);
  const { data, impressoras, ...toque } = nova;
  const mesmoToque =
    ultima && +data - +ultima.data < UM_MINUTO_MS && isDeepStrictEqual({ ...ultima, ...toque }, ultima);
  if (!mesmoToque || ultima.impressoras.length >= MAIS_VIAS) {
    return anotar(impressoes, [nova], ({ soNovos }) => soNovos);
  }
  return [...impressoes.slice(0, -1), { ...ultima, impressoras: [...ultima.impressoras, ...impressoras] }];
}

/** Also one that was written before may be made one of another order, or sent to another printer, or there once more. */
function pedeTicket({ before, after }: DocumentChange<Impressao>): boolean {
  if (!after?.pedido) return false;
  return after.pedido !== before?.pedido || (esperaPeloPrograma(after.status) && !isDeepStrictEqual(before, after));
}

function caminhoDoPedido({ after, local }: DocumentChange<Impressao>): string {
  return `locais/${local}/pedidos/${after?.pedido}`;
}
