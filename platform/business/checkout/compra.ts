import { Recusa } from '../../../app/core/recusa';
import { isDeepStrictEqual } from 'node:util';
import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { recebidoNaLoja } from '../../../app/orders/record/recebimentos';
import { lerLinhas, lerPedido } from '../../../app/orders/record/ler-pedido';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import { trocoDoCliente } from '../../../app/orders/record/troco';
import { chavesPix } from '../../../app/payment/formas-de-pagamento';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import type { Data, Stored } from '../frame/plain-values';
import { DE_OUTRO_DIA, ficouParaTras } from '../orders/com-a-loja';
import { peloCliente } from '../orders/pelo-cliente';
import { exigirLegivel } from './desejo';
import { linhasDoBalcao } from './linhas-do-balcao';
import { JA_PAGO, MontarPedido } from './montar-pedido';
import { VersoesRecentes } from './versoes-recentes';

type Guardado = Stored<Pedido>;

const { pix, pixOnline } = FormaPagamentoTipo;
/** A bill grows all evening, and nobody keeps it open for the prices of last month. */
const UM_DIA_MS = 24 * 60 * 60 * 1000;
const RASCUNHO: unknown[] = [null, StatusPedido.emCadastro];

/**
 * What a customer sends is a wish. The order that is stored, the server writes, whenever he saves it. The staff decides on
 * the whole order, except for what its lines are called and cost.
 */
export function compra(business: Business): void {
  const { duties, equipe } = business;
  const versoes = new VersoesRecentes(business);
  versoes.lembrar();

  duties.fulfil<Pedido>('pedidos', (change) => {
    const { before, after, id, local, time, uid } = change;
    if (!after) return undefined;
    if (!peloCliente(equipe, change)) return doBalcao(versoes, change);
    // Judged together, each of them would have the last use of a coupon or the last place in a slot.
    if (change.hasSiblings) throw new Recusa('Faça um pedido de cada vez.');
    // The drawer would give back what nobody has asked for there.
    const naLoja = before ? recebidoNaLoja(before) : 0;
    // Whoever gives up an order changes nothing else in it.
    if (before && after.status === StatusPedido.cancelado) {
      if (naLoja) throw new Recusa('Não é possível cancelar, pois você já pagou na loja. Fale com a equipe.');
      if (before.atendente) throw new Recusa('A equipe já mexeu neste pedido. Para cancelar, fale com ela.');
      return desistencia(before);
    }
    const catalogo = versoes.agora();
    // It would come into this shift at the prices of its own.
    if (before && ficouParaTras(before, catalogo.turno(local), time)) throw new Recusa(DE_OUTRO_DIA);
    const guardado = before && lerPedido(before);
    const enviado = guardado ? comoLido(after, before, guardado) : after;
    const pedido = new MontarPedido(business, catalogo, local, id).montar(uid!, enviado, guardado);
    if (centavos(pedido.valor_total ?? before?.valor_total) < naLoja) throw new Recusa(JA_PAGO);
    // The staff's list of a shift finds its orders by this date.
    return { ...pedido, data_hora: catalogo.turno(local)?.inicio ?? time };
  });
}

/** What he has left as an older app had stored it is read as his screen has read it. */
function comoLido(after: Guardado, before: Guardado, lido: Guardado): Guardado {
  const campos = Object.entries(after).map(([nome, valor]) => {
    const campo = nome as keyof Guardado;
    return [campo, isDeepStrictEqual(valor, before[campo]) ? lido[campo] : valor];
  });
  return Object.fromEntries(campos) as Guardado;
}

function doBalcao(versoes: VersoesRecentes, { before, after, local, time }: DocumentChange<Pedido>): Data | undefined {
  exigirLegivel({ ...after! }, { ...before });
  const { chavePix, formasPagamento, troco_do_cliente } = after!;
  // His customer is shown where to pay to.
  const daEmpresa = (chave: string) => chavesPix(versoes.agora().de<Local>(`locais/${local}`)[0] ?? {}).includes(chave);
  // Screens send all lines as they have read them.
  const [guardadas, enviadas] = [lerLinhas(before?.produtos), lerLinhas(after!.produtos)];
  const rascunho = RASCUNHO.includes(before?.status);
  const mesmas = before && !rascunho && isDeepStrictEqual(guardadas, enviadas);
  const antigas =
    !RASCUNHO.includes(after!.status) &&
    Boolean(before?.data_insercao) &&
    Number(time) - Number(before!.data_insercao) > UM_DIA_MS;
  const montar = () => linhasDoBalcao(versoes.agora(), local, enviadas, { linhas: guardadas, rascunho, antigas });
  const mudancas = {
    // The kitchen would see it, and nobody would miss what is taken out of it.
    ...(!after!.status && before?.status !== null && { status: StatusPedido.emCadastro }),
    // A draft costs what the menu says when it is placed, and not what it said when somebody began it.
    ...((rascunho || !isDeepStrictEqual(before?.produtos, after!.produtos)) && {
      produtos: mesmas ? before.produtos : montar(),
    }),
    ...(chavePix && chavePix !== before?.chavePix && !daEmpresa(chavePix) && { chavePix: null }),
    ...(!isDeepStrictEqual(before?.formasPagamento, formasPagamento) && {
      formasPagamento: comoRecebidas(formasPagamento, daEmpresa),
    }),
    ...((before?.troco_do_cliente ?? null) !== (troco_do_cliente ?? null) && {
      troco_do_cliente: trocoDoCliente({ ...after!, partesPagas: before?.partesPagas }),
    }),
  };
  if (!Object.keys(mudancas).length) return undefined;
  const retirados = Object.fromEntries(Object.keys(before ?? {}).map((campo) => [campo, undefined]));
  return { ...retirados, ...after, ...mudancas };
}

/** Only a customer is charged in the app. What the staff has received by PIX is a plain one, to a key of the business. */
function comoRecebidas(
  partes: Pedido['formasPagamento'],
  daEmpresa: (chave: string) => boolean,
): Pedido['formasPagamento'] {
  if (!Array.isArray(partes)) return partes;
  return partes.map((parte) => ({
    ...parte,
    ...(parte?.fp === pixOnline && { fp: pix }),
    ...(parte?.chavePix && !daEmpresa(parte.chavePix) && { chavePix: null }),
  }));
}

function desistencia({ notaFiscal, produtos }: Stored<Pedido>): Data {
  if (notaFiscal?.emitida) throw new Recusa('Não é possível cancelar, pois já emitimos a NFC-e!');
  const cancelados = (produtos ?? []).map((linha) => ({ ...linha, statusProduto: StatusProduto.cancelado }));
  return { status: StatusPedido.cancelado, produtos: cancelados, cli_cancelou: true };
}
