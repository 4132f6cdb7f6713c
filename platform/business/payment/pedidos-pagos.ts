import { comLinhas, type Carrinho } from '../../../app/checkout/carrinho';
import { StatusPagamento, StatusPedido, type Pedido, type VagaDoPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { attemptEach } from '../frame/timetable';
import { recebePedidos, ultimoTurno } from '../hours/turno';
import { Cobrancas } from './cobrancas';

const ESPERANDO: (string | null)[] = [StatusPedido.emCadastro, StatusPedido.aguardandoPagamento];
/** Within this time the app places a paid order by itself, unless its connection was lost. */
const FOLGA_MS = 2 * 60 * 1000;

/** An order that was paid in the app reaches the business, whatever becomes of the customer's phone. */
export function pedidosPagos(business: Business): void {
  const { clock, documents, duties, timetable } = business;
  const cobrancas = new Cobrancas(business);

  duties.complete<Pedido>('pedidos', (change) => {
    const { after, local, id } = change;
    if (!ESPERANDO.includes(after.status) || !(after.pendenteNovo || after.pendenteAgendamento)) return;
    if (!cobrancas.cobrem(local, id, after)) return;
    const colocado = { pago: true, pendenteNovo: false, pendenteAgendamento: false };
    if (after.pendenteAgendamento && after.agendamento) {
      return change.set({ ...colocado, status: StatusPedido.agendado });
    }
    // The staff's list of a shift finds its orders by this date, and the payment may have taken until the next one.
    const turno = ultimoTurno(documents, local);
    const doTurno = recebePedidos(turno) ? { data_hora: turno.inicio } : {};
    change.set({ ...colocado, ...doTurno, status: StatusPedido.novo });
  });

  // An app that places its order itself books the slot in the same commit.
  duties.follow<Pedido>('pedidos', ({ before, after, local, id }) => {
    if (after?.status !== StatusPedido.agendado || before?.status === StatusPedido.agendado) return;
    if (after.agendamento && cobrancas.cobrem(local, id, after)) agendar(local, id, after.agendamento);
  });

  timetable.every(10, () => {
    attemptEach(documents.find('locais'), ({ id }) => colocarEsquecidos(id));
  });

  function colocarEsquecidos(local: string): void {
    const pedidos = `locais/${local}/pedidos`;
    const limite = clock.now().getTime() - FOLGA_MS;
    attemptEach(documents.find<Pedido>(pedidos, { where: { status: 'Em cadastro', pago: true } }), (pedido) => {
      const [pagamento] = cobrancas.doPedido(local, pedido.id, StatusPagamento.confirmado);
      if (!pagamento || pagamento.dataPagamento.getTime() > limite) return;
      // A slot of another shift has no id.
      const depois = Boolean(pedido.agendado && pedido.agendamento && !pedido.agendamento.id);
      documents.update(`${pedidos}/${pedido.id}`, { pendenteNovo: !depois, pendenteAgendamento: depois });
      esvaziarCarrinho(local, pedido);
    });
  }

  /** Otherwise the customer finds there what he has paid for, and orders it again. */
  function esvaziarCarrinho(local: string, { cliente, produtos }: Pick<Pedido, 'cliente' | 'produtos'>): void {
    const pedidas = new Set(produtos?.map(({ id }) => id));
    const carrinhos = `locais/${local}/carrinhos`;
    attemptEach(documents.find<Carrinho>(carrinhos, { where: { uid: cliente?.uid ?? '' } }), (carrinho) => {
      const restantes = carrinho.produtos.filter(({ id }) => !pedidas.has(id));
      if (restantes.length === carrinho.produtos.length) return;
      const { total } = comLinhas(carrinho, restantes);
      documents.update(`${carrinhos}/${carrinho.id}`, { produtos: restantes, total });
    });
  }

  function agendar(local: string, pedidoId: string, { inicio, termino }: Stored<VagaDoPedido>): void {
    const agendamentos = `locais/${local}/agendamentos`;
    const [anterior] = documents.find(agendamentos, { where: { pedidoId } });
    documents.set(`${agendamentos}/${anterior?.id ?? pedidoId}`, { inicio, termino, pedidoId });
  }
}
