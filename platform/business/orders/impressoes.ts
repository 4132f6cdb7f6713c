import { isDeepStrictEqual } from 'node:util';
import { Recusa } from '../../../app/core/recusa';
import { podeSerImpresso } from '../../../app/orders/guardas-pedido';
import { encerrado } from '../../../app/orders/movimentos';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { esperaPeloPrograma, type Impressao } from '../../../app/printing/impressao';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { storedTime, type Stored } from '../frame/plain-values';
import { comALoja } from './com-a-loja';
import { esquecerPratos, fazDeNovo } from './pratos-nos-tickets';

type Impressoes = NonNullable<Stored<Pedido>['impressoes']>;

const UM_MINUTO_MS = 60_000;

/**
 * The kitchen makes what its printer says. So only orders are printed that nobody can take back without a trace, and from then
 * on not their customers either. Who has had all of it made, or something again, and for which table, stands in the order, with
 * what the guests were told to pay: it may have become cheaper since they did.
 */
export function impressoes({ documents, duties, equipe, memory }: Business): void {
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
    if (comALoja(pedido)) documents.update(caminho, { impresso: true });
    const { after, local, time, uid } = change;
    const { completo, impressora } = after!;
    const { impressoes = [], numero_mesa, tipo, valor_total: total } = pedido;
    const naMesa = tipo === TipoPedido.consumir;
    const inteiro = completo || !naMesa;
    if (!encerrado(pedido) && !fazDeNovo(memory, caminho, pedido, { impressora, inteiro }) && !inteiro) return;
    const nome = equipe.membro(local, uid)?.nome ?? '';
    const nova = { nome, mesa: naMesa ? numero_mesa : null, total, data: storedTime(time), impressoras: [impressora] };
    documents.update(caminho, { impressoes: comMaisUma(impressoes, nova) });
  });

  duties.follow<Pedido>('pedidos', ({ after, path }) => {
    if (!after || encerrado(after)) esquecerPratos(memory, path);
  });
}

/** One tap prints on every printer, and on each of them once. */
function comMaisUma(impressoes: Impressoes, nova: Impressoes[number]): Impressoes {
  const ultima = impressoes.at(-1);
  const mesmoToque =
    ultima?.nome === nova.nome &&
    ultima.mesa === nova.mesa &&
    ultima.total === nova.total &&
    +nova.data - +ultima.data < UM_MINUTO_MS &&
    !nova.impressoras.some((impressora) => ultima.impressoras.includes(impressora));
  if (!mesmoToque) return [...impressoes, nova];
  return [...impressoes.slice(0, -1), { ...ultima, impressoras: [...ultima.impressoras, ...nova.impressoras] }];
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
