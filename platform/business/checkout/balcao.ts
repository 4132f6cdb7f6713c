import { isDeepStrictEqual } from 'node:util';
import { PermissaoPedido } from '../../../app/accounts/usuario';
import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { numero } from '../../../app/core/dinheiro';
import { ehRascunho } from '../../../app/orders/movimentos';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import { StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { trocoDoCliente } from '../../../app/orders/record/troco';
import { cartoesDaMaquininha, chavesPix } from '../../../app/payment/formas-de-pagamento';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { emLinhas } from '../frame/em-uma-linha';
import type { Stored } from '../frame/plain-values';
import { semResposta } from '../orders/com-a-loja';
import { contaSemAjustes } from '../orders/descontos-da-equipe';
import { pelaEquipe } from '../orders/pelo-cliente';
import { comIdsProprios } from './desejo';
import { linhasDoBalcao } from './linhas-do-balcao';
import { paragrafos } from './leitores';
import { exigirLegivel } from './pedido-legivel';
import { VersoesRecentes, type Catalogo } from './versoes-recentes';

type Guardado = Stored<Pedido>;

const { pix, pixOnline } = FormaPagamentoTipo;
/** They decide about the change. Whoever brings the order counts out as much as it says. */
const DO_TROCO = ['forma_pagamento', 'troco', 'troco_do_cliente', 'valor_total'] satisfies (keyof Pedido)[];
/** Whom the kitchen and whoever brings the order read of. */
const DO_TICKET = ['cliente', 'numero_mesa', 'endereco_entrega', 'enderecoRetirar'] satisfies (keyof Pedido)[];
/** A bill grows all evening, and nobody keeps it open for the prices of last month. */
const UM_DIA_MS = 24 * 60 * 60 * 1000;

/** The staff decides on the whole order, except for what its lines are called and cost, and whom its money reaches. */
export function balcao(business: Business): void {
  const { duties, equipe } = business;
  const versoes = new VersoesRecentes(business);

  duties.correct<Pedido>('pedidos', (change) => {
    const { before, after } = change;
    if (!after || !pelaEquipe(equipe, change)) return undefined;
    exigirLegivel({ ...after }, { ...before });
    const catalogo = versoes.agora(change.local);
    const empresa: Partial<Stored<Local>> = catalogo.empresa() ?? {};
    // His customer is shown where to pay to, and how.
    const daEmpresa = (dito: string) => [...chavesPix(empresa), ...cartoesDaMaquininha(empresa)].includes(dito);
    const mudou = (campo: keyof Pedido, agora = after) =>
      !isDeepStrictEqual(before?.[campo] ?? null, agora[campo] ?? null);
    const status = statusCerto(before, after);
    const certo: Partial<Guardado> = { status, ...comoSaiu(before, after) };
    const produtos = linhasCertas(catalogo, change, status);
    if (produtos !== undefined) certo.produtos = produtos;
    if (!empresa.config?.permiteAcrescimoJuros) {
      Object.assign(certo, contaSemAjustes(business, change.local, before, { ...after, ...certo }));
    }
    // No name or address looks like another dish on the ticket, nor does it command the printer.
    const mudados = DO_TICKET.filter((campo) => mudou(campo)).map((campo) => [campo, emLinhas(after[campo])]);
    Object.assign(certo, Object.fromEntries(mudados));
    if (after.observacoes && mudou('observacoes')) certo.observacoes = paragrafos(String(after.observacoes));
    if (after.chavePix && mudou('chavePix') && !daEmpresa(after.chavePix)) certo.chavePix = null;
    if (after.tipoCartao && mudou('tipoCartao') && !daEmpresa(after.tipoCartao)) certo.tipoCartao = null;
    if (mudou('formasPagamento')) certo.formasPagamento = comoRecebidas(after.formasPagamento, daEmpresa);
    const conta = { ...after, ...certo };
    if (DO_TROCO.some((campo) => mudou(campo, conta))) {
      // Whoever only brings the order was given that much change for it, and brings it back.
      const soLeva = !equipe.pode(change.local, change.uid, PermissaoPedido.cadastrar);
      const troco = soLeva && numero(after.troco) < numero(before?.troco) ? before!.troco : after.troco;
      certo.troco = troco;
      certo.troco_do_cliente = trocoDoCliente({ ...conta, troco, partesPagas: before?.partesPagas });
    }
    return certo;
  });
}

/**
 * Whoever brings an order asks for what its customer was told, whatever somebody calls it since. What the staff takes off then is
 * a discount.
 */
function comoSaiu(before: Guardado | undefined, after: Guardado): Partial<Guardado> {
  if (!before?.data_entrega) return {};
  const { tipo, valor_entrega } = before;
  const semTaxa = after.tipo !== tipo || numero(after.valor_entrega) < numero(valor_entrega);
  return semTaxa ? { tipo, valor_entrega } : {};
}

/**
 * The dining room shows every order of a table as one that is being served, so it is one. Otherwise it could be eaten and paid
 * for, and then be called off by its customer, or left behind as a draft.
 */
function statusCerto(before: Guardado | undefined, { status, tipo }: Guardado): StatusPedido | null {
  if (tipo === TipoPedido.consumir && semResposta({ status })) return StatusPedido.andamento;
  // Without one the kitchen would see it, and nobody would miss what is taken out of it.
  return !status && before?.status !== null ? StatusPedido.emCadastro : status;
}

/** Undefined where nobody has changed them. */
function linhasCertas(
  catalogo: Catalogo,
  { before, after, time }: DocumentChange<Pedido>,
  status: StatusPedido | null,
): Guardado['produtos'] | undefined {
  // A draft costs what the menu says when it is placed, and not what it said when somebody began it.
  const rascunho = Boolean(before && ehRascunho(before));
  if (!rascunho && isDeepStrictEqual(before?.produtos, after!.produtos)) return undefined;
  // Screens send all lines as they have read them.
  const [guardadas, enviadas] = [lerLinhas(before?.produtos), lerLinhas(after!.produtos)];
  if (before && !rascunho && isDeepStrictEqual(guardadas, enviadas)) return before.produtos;
  const desde = before?.data_insercao;
  const antigo = !ehRascunho({ status }) && Boolean(desde) && Number(time) - Number(desde) > UM_DIA_MS;
  return comIdsProprios(linhasDoBalcao(catalogo, enviadas, { linhas: guardadas, rascunho, antigo, agora: time }));
}

/** Only a customer is charged in the app. What the staff has received by PIX is a plain one, to a key of the business. */
function comoRecebidas(
  partes: Pedido['formasPagamento'],
  daEmpresa: (dito: string) => boolean,
): Pedido['formasPagamento'] {
  if (!Array.isArray(partes)) return partes;
  return partes.map((parte) => ({
    ...parte,
    ...(parte?.fp === pixOnline && { fp: pix }),
    ...(parte?.chavePix && !daEmpresa(parte.chavePix) && { chavePix: null }),
    ...(parte?.tipoCartao && !daEmpresa(parte.tipoCartao) && { tipoCartao: null }),
  }));
}
