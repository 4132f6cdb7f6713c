import { isDeepStrictEqual } from 'node:util';
import { PermissaoPedido } from '../../../app/accounts/usuario';
import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { numero } from '../../../app/core/dinheiro';
import { ehRascunho } from '../../../app/orders/movimentos';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import { StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { trocoDoCliente } from '../../../app/orders/record/troco';
import { cartoesDaMaquininha, chavesPix } from '../../../app/payment/formas-de-pagamento';
import type { Equipe } from '../accounts/equipe';
import type { Business } from '../business';
import { clienteDoPedido } from '../customers/cliente-do-pedido';
import type { DocumentChange } from '../frame/document-change';
import type { Documents } from '../frame/documents';
import { textosEmUmaLinha } from '../frame/em-uma-linha';
import { isSameValue, type Stored } from '../frame/plain-values';
import { naMesa, semResposta } from '../orders/com-a-loja';
import { contaSemAjustes } from '../orders/descontos-da-equipe';
import { pelaEquipe } from '../orders/pelo-cliente';
import { comNovosPrecos, contaCerta, servicoDaEmpresa } from './conta-do-balcao';
import { comIdsProprios } from './desejo';
import { linhasDoBalcao } from './linhas-do-balcao';
import { paragrafos } from './leitores';
import { exigirLegivel } from './pedido-legivel';
import { VersoesRecentes, type Catalogo } from './versoes-recentes';

type Guardado = Stored<Pedido>;

const { pix, pixOnline, prazo } = FormaPagamentoTipo;
/** They decide about the change. Whoever brings the order counts out as much as it says. */
const DO_TROCO = ['forma_pagamento', 'troco', 'troco_do_cliente', 'valor_total'] satisfies (keyof Pedido)[];
/** Names and places that the kitchen, and whoever brings the order, read on its ticket. */
const DO_TICKET = ['cliente', 'numero_mesa', 'endereco_entrega', 'enderecoRetirar'] satisfies (keyof Pedido)[];
/** A bill grows all evening, and nobody keeps it open for the prices of last month. */
const UM_DIA_MS = 24 * 60 * 60 * 1000;

/** The staff decides on the whole order, except for what its lines are called and cost, and whom its money reaches. */
export function balcao(business: Business): void {
  const { documents, duties, equipe } = business;
  const versoes = new VersoesRecentes(business);

  duties.correct<Pedido>('pedidos', (change) => {
    const { before, after, local } = change;
    if (!after || !pelaEquipe(equipe, change)) return undefined;
    exigirLegivel({ ...after }, { ...before });
    const catalogo = versoes.agora(local);
    const empresa: Partial<Stored<Local>> = catalogo.empresa() ?? {};
    const novo = novidades(before, after);
    const status = statusCerto(before, after);
    const certo: Partial<Guardado> = {
      status,
      ...servicoDaEmpresa(before, after, empresa),
      ...comoSaiu(before, after),
      ...linhasCertas(catalogo, change, status),
      ...textosCertos(documents, local, novo),
      ...pagamentoCerto(novo, empresa),
    };
    Object.assign(certo, contaCerta(before, { ...after, ...certo }, novo));
    if (!empresa.config?.permiteAcrescimoJuros) {
      Object.assign(certo, contaSemAjustes(documents, { local, before, after: { ...after, ...certo } }));
    }
    return { ...certo, ...trocoCerto(equipe, change, { ...after, ...certo }) };
  });
}

/** What somebody has written that was not there yet, or has taken out. */
function novidades(before: Guardado | undefined, after: Guardado): Partial<Guardado> {
  const campos = Object.keys({ ...before, ...after }) as (keyof Pedido)[];
  const novos = campos.filter((campo) => !isSameValue(before?.[campo], after[campo]));
  return Object.fromEntries(novos.map((campo) => [campo, after[campo]]));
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

/** The lines, once somebody has changed them, and what they do to the bill. */
function linhasCertas(
  catalogo: Catalogo,
  { before, after, time }: DocumentChange<Pedido>,
  status: StatusPedido | null,
): Partial<Guardado> {
  // A draft costs what the menu says when it is placed, and not what it said when somebody began it.
  const rascunho = Boolean(before && ehRascunho(before));
  const mudouDeLugar = Boolean(before && before.tipo !== after!.tipo);
  if (!rascunho && !mudouDeLugar && isDeepStrictEqual(before?.produtos, after!.produtos)) return {};
  // Screens send all lines as they have read them.
  const [linhas, enviadas] = [lerLinhas(before?.produtos), lerLinhas(after!.produtos)];
  if (before && !rascunho && !mudouDeLugar && isDeepStrictEqual(linhas, enviadas)) return { produtos: before.produtos };
  const desde = before?.data_insercao;
  const antigo = !ehRascunho({ status }) && Boolean(desde) && Number(time) - Number(desde) > UM_DIA_MS;
  const venda = { agora: time, naMesa: naMesa(after!) };
  const anterior = { linhas, rascunho, antigo, mudouDeLugar };
  const { produtos, encareceu } = linhasDoBalcao(catalogo, enviadas, anterior, venda);
  return { produtos: comIdsProprios(produtos), ...comNovosPrecos(after!, encareceu) };
}

/**
 * No name or address looks like another dish on the ticket, nor does any text command the printer. And whoever gets the points,
 * or owes the money, is called as the business knows him.
 */
function textosCertos(documents: Documents, local: string, novo: Partial<Guardado>): Partial<Guardado> {
  const { observacoes } = novo;
  const campos = DO_TICKET.filter((campo) => campo in novo).map((campo) => [campo, textosEmUmaLinha(novo[campo])]);
  const textos: Partial<Guardado> = Object.fromEntries(campos);
  const nome = clienteDoPedido(documents, local, novo.cliente)?.nome;
  if (nome) textos.cliente = textosEmUmaLinha({ ...novo.cliente, nome });
  return { ...textos, ...(observacoes && { observacoes: paragrafos(String(observacoes)) }) };
}

/** Its customer is shown where to pay to, and how: only the business is paid. */
function pagamentoCerto(novo: Partial<Guardado>, empresa: Partial<Stored<Local>>): Partial<Guardado> {
  const daEmpresa = [...chavesPix(empresa), ...cartoesDaMaquininha(empresa)];
  const semAlheios = ({ chavePix, tipoCartao }: Pick<Partial<Pedido>, 'chavePix' | 'tipoCartao'>) => ({
    ...(chavePix && !daEmpresa.includes(chavePix) && { chavePix: null }),
    ...(tipoCartao && !daEmpresa.includes(tipoCartao) && { tipoCartao: null }),
  });
  // Only a customer is charged in the app. What the staff has received by PIX is a plain one.
  const formasPagamento = novo.formasPagamento?.map((parte) => {
    return { ...parte, ...(parte.fp === pixOnline && { fp: pix }), ...semAlheios(parte) };
  });
  // An order is paid in one way or in several. Whoever chooses one reads nothing of a split that was noted before.
  const umaSo = novo.forma_pagamento && !formasPagamento?.length && { formasPagamento: null };
  const varias = formasPagamento?.length && novo.forma_pagamento !== prazo && { forma_pagamento: null };
  return { ...semAlheios(novo), ...(formasPagamento && { formasPagamento }), ...umaSo, ...varias };
}

/** The change for its customer, once something is different that decides about it. */
function trocoCerto(
  equipe: Equipe,
  { before, local, uid }: DocumentChange<Pedido>,
  conta: Guardado,
): Partial<Guardado> {
  if (DO_TROCO.every((campo) => isSameValue(before?.[campo], conta[campo]))) return {};
  // Whoever only brings the order was given that much change for it, and brings it back.
  const soLeva = !equipe.pode(local, uid, PermissaoPedido.cadastrar);
  const troco = soLeva && numero(conta.troco) < numero(before?.troco) ? before!.troco : conta.troco;
  return { troco, troco_do_cliente: trocoDoCliente({ ...conta, troco, partesPagas: before?.partesPagas }) };
}
