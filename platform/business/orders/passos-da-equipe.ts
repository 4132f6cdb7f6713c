import { isDeepStrictEqual } from 'node:util';
import { PermissaoPedido } from '../../../app/accounts/usuario';
import { decimal, numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import type { Cupom } from '../../../app/customers/cupom';
import { abaixoDoMinimo, descontarCupom } from '../../../app/customers/regras-do-cupom';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { encerrado } from '../../../app/orders/movimentos';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { tirouProduto } from '../../../app/orders/record/tirou-produto';
import { SEM_PERMISSAO } from '../accounts/equipe';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { ultimoTurno } from '../hours/turno';
import { peloCliente } from './pelo-cliente';

/** What a customer has decided, or the back end for him. */
const DO_CLIENTE = [
  'cliente_solicitou',
  'cli_cancelou',
  'desc',
  'pontos',
  'cupom',
  'cupomId',
  'cartaoPagamento',
  'adquirentePix',
  'pendenteNovo',
  'pendenteAgendamento',
] satisfies (keyof Pedido)[];

/** Nobody works on these yet. */
const A_COMECAR: unknown[] = [null, StatusPedido.emCadastro, StatusPedido.agendado];

/** Totals carry parts of a cent, from percentages. */
const CENTAVO = 0.011;

/** What the staff enters and changes is noted, and whoever only takes orders further changes nothing of what was ordered. */
export function passosDaEquipe({ documents, duties, equipe }: Business): void {
  duties.keep<Pedido>('pedidos', DO_CLIENTE, (change) => !peloCliente(equipe, change));
  // Whoever has ordered in the app earns and owes what the order brings.
  duties.keep<Pedido>('pedidos', ['cliente'], ({ before, after }) => {
    return Boolean(before?.cliente_solicitou && before.cliente?.uid !== after?.cliente?.uid);
  });
  // Whoever brings it asks for what the customer was told. What the staff takes off then is a discount.
  duties.keep<Pedido>('pedidos', ['tipo', 'valor_entrega'], ({ before, after }) => {
    const semTaxa = after?.tipo !== before?.tipo || numero(after?.valor_entrega) < numero(before?.valor_entrega);
    // Whatever somebody calls it since.
    return Boolean(before?.data_entrega) && semTaxa;
  });
  duties.complete<Pedido>('pedidos', (change) => {
    if (!change.byClient || peloCliente(equipe, change)) return;
    const { before, after, local, uid } = change;
    // Whoever enters something signs it, and so does he who takes something off: nobody for anybody else.
    const descontou = numero(after.descontoEquipe) > numero(before?.descontoEquipe);
    const mudou = !before || !mesmasLinhas(before, after);
    if (mudou || descontou || !isDeepStrictEqual(after.atendente ?? null, before.atendente ?? null)) {
      change.set({ atendente: { uid, nome: equipe.membro(local, uid)?.nome ?? '' } });
    }
    // In the next rounds of the same order, the shift is not looked up once more.
    const feito = !before && (after.cliente_solicitou as boolean | undefined) !== undefined;
    if (!feito) change.set({ data_hora: dataDoTurno(change), ...(!before && { cliente_solicitou: false }) });
    // What is taken off a bill without a word is a discount, too, and the owner finds it among the others.
    const cupom = cupomQueFica(change);
    const perdeu = numero(before?.cupom) - cupom;
    if (perdeu > 0) change.set({ cupom });
    const tirado = faltaNoTotal(after) - Math.max(faltavaNoTotal(before) - perdeu, 0);
    if (tirado > CENTAVO) change.set({ descontoEquipe: decimal(numero(after.descontoEquipe) + tirado) });
  });

  /** A coupon gives its part of what is ordered, and nothing below its least amount, also when lines are taken off later. */
  function cupomQueFica({ before, after, local }: DocumentChange<Pedido>): number {
    const dado = numero(before?.cupom);
    const cupom = dado && before?.cupomId && documents.get<Cupom>(`locais/${local}/cupons_desconto/${before.cupomId}`);
    if (!cupom) return dado;
    const valor_entrega = numero(before.valor_entrega);
    const [antes, agora] = [before, after!].map((pedido) => {
      const cheio = { valor_total: somaDasLinhas(pedido) + valor_entrega - numero(before.desc), valor_entrega };
      return abaixoDoMinimo(cheio, cupom) ? 0 : (descontarCupom(cheio, cupom)?.reducao ?? 0);
    }) as [number, number];
    return agora < antes ? decimal((dado * agora) / antes) : dado;
  }

  /**
   * With other lines, saved again or begun only then, an order belongs to the shift of that moment, or else to the last
   * opening of the cash drawer.
   */
  function dataDoTurno({ before, after, local, time }: DocumentChange<Pedido>): Date | null | undefined {
    const comecou = A_COMECAR.includes(before?.status) && after!.status !== before?.status;
    const mesma = before && isDeepStrictEqual(after!.data_hora, before.data_hora) && mesmasLinhas(before, after!);
    if ((mesma && !comecou) || (before && encerrado(before))) return before.data_hora;
    const ultimo = { orderBy: 'dataHora', descending: true, limit: 1 };
    const caixa = () => documents.find<CaixaFinanceiro>(`locais/${local}/caixas_financeiro`, ultimo)[0];
    return ultimoTurno(documents, local)?.inicio ?? caixa()?.dataHora ?? time;
  }

  // Which fields and steps each permission opens, the access rules say. They cannot look into the lines, nor add up.
  duties.refuse<Pedido>('pedidos', (change) => {
    const { before, after, byClient, local, uid } = change;
    if (!byClient || !before || !after || peloCliente(equipe, change)) return;
    const membro = equipe.membro(local, uid);
    if (membro?.permissoes.pedidos.includes(PermissaoPedido.cadastrar)) return;
    const mesmaConta = mesmasLinhas(before, after) && Math.abs(semAjustes(before) - semAjustes(after)) < CENTAVO;
    const entregou = after.entregou !== before.entregou;
    const carrega = membro?.entregador?.id && membro.entregador.id === before.entregador?.id;
    // What a line took would be back in the stock, and nobody else would know what became of it.
    const tirou = tirouProduto(before, after);
    if (!mesmaConta || tirou || (entregou && !carrega)) throw new Recusa(SEM_PERMISSAO);
  });
}

/** Wherever the kitchen stands with them. */
function mesmasLinhas(...pedidos: [Pedido, Pedido]): boolean {
  const [antes, agora] = pedidos.map(({ produtos }) =>
    lerLinhas(produtos).map(({ statusProduto, ...linha }): Partial<ProdutoPedido> => linha),
  );
  return isDeepStrictEqual(antes, agora);
}

/** By how much the total lies below the lines with fee, surcharge and discount: what coupons and points have taken off. */
function faltaNoTotal(pedido: Pedido | undefined): number {
  if (!pedido) return 0;
  // Whoever takes off what was too much gives no discount.
  return Math.max(somaDasLinhas(pedido) - semAjustes(pedido), 0);
}

function somaDasLinhas({ produtos }: Pick<Pedido, 'produtos'>): number {
  return (produtos ?? []).reduce((soma, linha) => soma + numero(linha?.valor), 0);
}

/** The same before a change. A cent too little counts each time, or a bill could go down to nothing cent by cent. */
function faltavaNoTotal(pedido: Pedido | undefined): number {
  const faltava = faltaNoTotal(pedido);
  const doCliente = numero(pedido?.cupom) + numero(pedido?.desc);
  return Math.abs(faltava - doCliente) < CENTAVO ? doCliente : faltava;
}

function semAjustes({ valor_total, valor_entrega, acrescimo, descontoEquipe }: Pedido): number {
  return numero(valor_total) - numero(valor_entrega) - numero(acrescimo) + numero(descontoEquipe);
}
