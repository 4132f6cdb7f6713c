/*
 * Keeps a ledger of credit sales under each customer, derived from the orders. While an order
 * changes, its settlement date and its sellers are filled in; a follower then creates, updates or
 * removes the matching sale. A second follower watches those sales and carries their differences
 * into the customer's pending total and standing. New sales also leave an appointment for their
 * due date, and a recurring job turns the unpaid ones overdue. The sale is thus the link between
 * order and customer: the order's follower leaves the total to the second one.
 */
import type { Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { diaEm, fimDoDia } from '../../../app/core/time/fuso';
import { vendidoAPrazo } from '../../../app/orders/record/recebimentos';
import {
  estaFaturada,
  SituacaoClientePrazo,
  StatusVendaPrazo,
  type ClientePrazo,
  type VendaPrazo,
} from '../../../app/finance/venda-prazo';
import type { Usuario } from '../../../app/accounts/usuario';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { faltaPagar } from '../../../app/orders/record/partes-pagas';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { compraAPrazo, creditoDe } from '../customers/clientes-a-prazo';
import { Appointments } from '../frame/appointments';
import type { Data, Stored } from '../frame/plain-values';
import { devedor } from '../orders/assinaturas';
import { terminou } from '../orders/terminou';
import { pagouDivida } from './pedidos-no-caixa';
import { vencimentoDaVenda } from './vencimento-da-venda';

const DE_UMA_VEZ = 100;

/** Who owes what for finished orders that are paid later. */
export function vendasPrazo(business: Business): void {
  const { clock, documents, duties, equipe, timetable } = business;
  const vencimentos = new Appointments(business, 'venda-a-prazo-vence/');

  duties.keep('pedidos', ['data_quitacao']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, time } = change;
    // The stamp needs an earlier state to compare with, so an order that is created already paid
    // gets none here. One that is unpaid again loses its date, and paying it later stamps a new
    // one.
    if (before && pagouDivida(before, after)) change.set({ data_quitacao: time });
    else if (!after.pago && after.data_quitacao) change.set({ data_quitacao: undefined });
  });

  // Who takes the cash of a bill can have anybody owe it.
  duties.keep('pedidos', ['quemVendeuAPrazo']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, uid } = change;
    // Without a debtor the list goes too, so a later debt starts with an empty one.
    if (!devedor(after)) return change.set({ quemVendeuAPrazo: undefined });
    const jaDevia = devedor(after) === devedor(before);
    // A name joins when the debtor changes or when the order finishes. If A names the debtor and B
    // finishes the order, the list is [A, B]; a later edit by C leaves it alone.
    const nome = (!jaDevia || terminou(before, after)) && equipe.nome(local, uid);
    // Whoever has sold to one customer does not answer for what another one is made to owe.
    const antes = (jaDevia && after.quemVendeuAPrazo) || [];
    // A Set keeps the order of insertion, so the first seller stays in front. quemLiberou relies
    // on that: it takes the first name.
    if (nome) change.set({ quemVendeuAPrazo: [...new Set([...antes, nome])] });
  });

  duties.follow<Pedido>('pedidos', ({ before, after, local, id, time }) => {
    const era = aPrazo(before);
    const venda = aPrazo(after);
    // A changed debtor, or an order that is no sale on credit any more, takes the entry away from
    // the customer who had it.
    if (era && era.cliente !== venda?.cliente) documents.remove(caminhoDa(local, era.cliente, id));
    // Comparing as text works because aPrazo builds its keys in one fixed order. Edits that touch
    // neither customer, amount nor payment stop here.
    if (!venda || (era && JSON.stringify(era) === JSON.stringify(venda))) return;
    const caminho = caminhoDa(local, venda.cliente, id);
    const guardada = documents.get<VendaPrazo>(caminho);
    const { valor: valorPedido, pago } = venda;
    if (guardada) {
      // False while the payment state is the same, and spreading false adds nothing. So a new
      // amount alone leaves status and payment time as they were.
      const mudou = pago !== estaFaturada(guardada) && {
        ...situacao(pago, guardada.dataVencimento, time),
        quemRecebeu: pago ? after!.quemRecebeu : null,
      };
      documents.update(caminho, { valorPedido, ...mudou });
    } else {
      const { quemVendeuAPrazo: quemVendeu = [] } = after!;
      // Comes before registrarCliente, which reads the same customer record that this call may
      // update.
      const quemLiberouPrazo = quemLiberou(`locais/${local}/usuarios/${venda.cliente}`, quemVendeu);
      const datas = registrarCliente(local, venda.cliente, after!, time);
      const nova = { pedidoId: id, valorPedido, dataRegistro: time, quemLiberouPrazo, quemVendeu, ...datas };
      documents.set(caminho, { ...nova, ...situacao(pago, datas.dataVencimento, time) });
      // A sale that is already paid gets an appointment as well; the job below passes over it.
      vencimentos.make(datas.dataVencimento, caminho);
    }
  });

  duties.follow<VendaPrazo>('clientes_prazo/vendas_prazo', ({ before, after, path }) => {
    // Drops the last two segments: locais/L/clientes_prazo/C/vendas_prazo/P becomes
    // locais/L/clientes_prazo/C.
    const cliente = path.split('/').slice(0, -2).join('/');
    // Works by difference, in cents. With 50.00 pending, a sale that goes from 20.00 to 25.00
    // gives 5000 + 2500 - 2000 = 5500, stored as 55. A sale that is created or removed counts as 0
    // on the side where it does not exist.
    const total = centavos(documents.get<ClientePrazo>(cliente)?.valorPendenteTotal) + deve(after) - deve(before);
    // One overdue sale is enough to change the customer's standing, so one is all that is fetched.
    const vencidas = documents.find(`${cliente}/vendas_prazo`, {
      where: { status: StatusVendaPrazo.vencido },
      limit: 1,
    });
    const { inadimplente, regular } = SituacaoClientePrazo;
    documents.update(cliente, {
      valorPendenteTotal: total / 100,
      situacao: vencidas.length ? inadimplente : regular,
    });
  });

  timetable.every(1, () => {
    vencimentos.keep(DE_UMA_VEZ, ({ subject: caminho }) => {
      // Read again, since the sale may have been paid or removed after the appointment was made.
      const venda = documents.get<VendaPrazo>(caminho);
      if (venda && !estaFaturada(venda)) documents.update(caminho, situacao(false, venda.dataVencimento, clock.now()));
    });
  });

  /** Whoever sells on credit to somebody who had none lets him have it, and from then on his colleagues do the same. */
  function quemLiberou(registro: string, quemVendeu: string[]): string | null {
    const { permiteVendaPrazo, quemLiberouPrazo } = creditoDe(business, registro);
    // Where credit exists already, the sale names whoever granted it, or null when nobody is
    // noted.
    if (quemLiberouPrazo || compraAPrazo(business, registro)) return quemLiberouPrazo ?? null;
    const [vendedor = null] = quemVendeu;
    // An explicit false is not overwritten, while an unset permission counts as open. Either way
    // the seller is returned and noted on the sale.
    if (permiteVendaPrazo !== false && documents.get(registro)) {
      documents.update(registro, { quemLiberouPrazo: vendedor });
    }
    return vendedor;
  }

  /** Notes who the customer is, and answers until when he has to pay. */
  function registrarCliente(local: string, id: string, { cliente }: Stored<Pedido>, agora: Date) {
    const caminho = `locais/${local}/clientes_prazo/${id}`;
    const guardado = documents.get<ClientePrazo>(caminho);
    const registro = `locais/${local}/usuarios/${id}`;
    // Whoever has no credit may call himself otherwise since he has bought, or has deleted his record.
    const conhecido = compraAPrazo(business, registro) ? documents.get<Usuario>(registro) : guardado;
    // The later spread wins, so a known name replaces the one in the order. On a first purchase
    // without credit there is nothing known, and the order's own data are used.
    const { nome, celular } = { ...cliente, ...conhecido };
    documents.set(caminho, { ...guardado, nome: nome ?? '', celular });
    const { config, timezone } = documents.get<Local>(`locais/${local}`) ?? {};
    const dias = vencimentoDaVenda(diaEm(agora, timezone), config ?? {}, guardado?.diaFaturamento);
    // The whole due day still counts, by the clock of the business's time zone.
    const dataVencimento = fimDoDia(dias.vencimento, timezone);
    if (!dias.fechamento) return { dataVencimento };
    // One bill is due on one day, also when the customer pays the next ones on another.
    const dataFechamento = fimDoDia(dias.fechamento, timezone);
    // Sales with the same closing date form one bill. If its first sale is due on the 5th and the
    // customer's day then moves to the 10th, the next sale of that bill is still due on the 5th.
    const conta = { where: { dataFechamento }, limit: 1 };
    const [naConta] = documents.find<VendaPrazo>(`${caminho}/vendas_prazo`, conta);
    return { dataFechamento, dataVencimento: naConta?.dataVencimento ?? dataVencimento };
  }
}

/** A sale on credit, also one that has been paid since. Who buys without a name owes nobody. */
function aPrazo(pedido: Stored<Pedido> | undefined): { cliente: string; valor: number; pago: boolean } | undefined {
  const cliente = chaveDoCliente(pedido?.cliente);
  if (!pedido || !cliente || !vendidoAPrazo(pedido)) return undefined;
  const { valor_total, partesPagas } = pedido;
  return { cliente, valor: faltaPagar({ valor_total, partesPagas }), pago: pedido.pago };
}

/**
 * Status, flag and payment time are set together so that they cannot disagree. A sale is overdue
 * only after its due time, not at that very moment, and one without a due date stays pending.
 */
function situacao(pago: boolean, vencimento: Date | null | undefined, agora: Date): Data {
  if (pago) return { status: StatusVendaPrazo.pago, faturado: true, faturamento: agora };
  const vencida = vencimento && vencimento < agora;
  return { status: vencida ? StatusVendaPrazo.vencido : StatusVendaPrazo.pendente, faturado: false, faturamento: null };
}

/** In cents. */
function deve(venda: Stored<VendaPrazo> | undefined): number {
  return venda && !estaFaturada(venda) ? centavos(venda.valorPedido) : 0;
}

/**
 * The order's id ends the path, so an order has one sale per customer, and a later change finds
 * the same document.
 */
function caminhoDa(local: string, cliente: string, pedido: string): string {
  return `locais/${local}/clientes_prazo/${cliente}/vendas_prazo/${pedido}`;
}
