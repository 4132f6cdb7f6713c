import type { Usuario } from '../../../app/accounts/usuario';
import type { Fidelidade } from '../../../app/core/business-document/fidelidade';
import { devolver, type Conta } from '../../../app/loyalty/conta';
import { gastarPontos, resgatar } from '../../../app/loyalty/extrato';
import { pontosCobrem } from '../../../app/loyalty/pontos';
import { unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { storedTime } from '../frame/plain-values';
import { attemptEach } from '../frame/timetable';
import { peloCliente } from '../orders/pelo-cliente';
import { vale } from '../orders/vale';
import { ContasFidelidade, type ContaDoCliente } from './conta-do-cliente';

/** So long a customer may take to place the order for which his app has already booked points. */
const PRAZO_DO_RASCUNHO_MS = 30 * 60 * 1000;
/** Customers whose bookings are looked at in one go. */
const DE_UMA_VEZ = 5000;

/** Until when a customer may place each of the orders for which he has booked points. */
type Reservas = Record<string, string>;

/**
 * An order spends what its discount and its rewards cost: once, however often it is saved, and nothing when it comes to
 * nothing. The app books it before the order is placed; here it is made sure that this is so.
 */
export function gastos({ clock, documents, duties, equipe, memory, timetable }: Business): void {
  const contas = new ContasFidelidade(documents);

  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, byClient, id, local, time } = change;
    const usuario = contas.ler(local, (after ?? before)?.cliente);
    if (!usuario) return;
    // Whoever deletes an order that was finished only tidies up.
    if (!after && before?.status === StatusPedido.finalizado) return;
    const valia = before && vale(before);
    if (!after || !vale(after)) {
      if (valia || after?.status !== StatusPedido.emCadastro) devolverTudo(local, id, usuario);
    } else if (after.cliente_solicitou && (!byClient || peloCliente(equipe, change))) {
      // Later the balance may have grown, and the same discount must not become dearer.
      if (!valia || !mesmoGasto(before, after)) cobrar(local, { ...after, id }, usuario, time);
    }
  });

  function devolverTudo(local: string, id: string, usuario: ContaDoCliente): void {
    const programa = contas.programa(local);
    if (programa && gastou(usuario, id)) contas.gravar(local, usuario, devolver(usuario, id, programa));
  }

  function cobrar(local: string, pedido: Pedido & { id: string }, usuario: ContaDoCliente, agora: Date): void {
    const programa = contas.programa(local);
    if (!programa || pagou(programa, usuario, pedido)) return;
    const data = storedTime(agora);
    // What the discount costs was told before it made the order smaller.
    const conta = pedido.desc
      ? gastarPontos(usuario, { ...pedido, valor_total: pedido.valor_total + pedido.desc }, programa, data)
      : resgatar(usuario, pedido.id, pedido.produtos ?? [], programa, data);
    contas.gravar(local, usuario, conta);
  }

  // Points that were booked for an order which was never placed.
  const chave = (local: string, cliente: string) => `pontos-reservados/${local}/${cliente}`;

  duties.follow<Conta>('usuarios', ({ after, byClient, local, id }) => {
    if (!after || !byClient) return;
    const antes = memory.get<Reservas>(chave(local, id)) ?? {};
    const ate = new Date(clock.now().getTime() + PRAZO_DO_RASCUNHO_MS).toISOString();
    const pedidos = (after.pontos ?? []).flatMap(({ pedido }) => pedido || []);
    const rascunhos = pedidos.filter((pedido) => antes[pedido] || ehRascunho(local, pedido));
    guardar(local, id, Object.fromEntries(rascunhos.map((pedido) => [pedido, antes[pedido] ?? ate])));
  });

  function guardar(local: string, cliente: string, reservas: Reservas): void {
    if (Object.keys(reservas).length) memory.set(chave(local, cliente), reservas);
    else memory.remove(chave(local, cliente));
  }

  timetable.every(60, () => {
    attemptEach(documents.find('locais'), ({ id }) => devolverEsquecidos(id));
  });

  function devolverEsquecidos(local: string): void {
    const agora = clock.now().toISOString();
    attemptEach(memory.keys(chave(local, ''), chave(local, '~'), DE_UMA_VEZ), (chaveDoCliente) => {
      const reservas = memory.get<Reservas>(chaveDoCliente)!;
      const vencidas = Object.keys(reservas).filter((pedido) => reservas[pedido]! <= agora);
      if (!vencidas.length) return;
      const cliente = chaveDoCliente.split('/').at(-1)!;
      documents.together(() => {
        const abertas = Object.entries(reservas).filter(([pedido]) => !vencidas.includes(pedido));
        guardar(local, cliente, Object.fromEntries(abertas));
        for (const pedido of vencidas) {
          const usuario = contas.ler(local, { uid: cliente });
          if (usuario && ehRascunho(local, pedido)) devolverTudo(local, pedido, usuario);
        }
      });
    });
  }

  function ehRascunho(local: string, id: string): boolean {
    const pedido = documents.get<Pedido>(`locais/${local}/pedidos/${id}`);
    return !pedido || (pedido.status === StatusPedido.emCadastro && !vale(pedido));
  }
}

function mesmoGasto(a: Pedido, b: Pedido): boolean {
  return (a.desc ?? 0) === (b.desc ?? 0) && resgates(a) === resgates(b);
}

/** Whether what the app has booked is what the order costs. */
function pagou(programa: Fidelidade, usuario: Usuario, pedido: Pedido & { id: string }): boolean {
  const { id, desc } = pedido;
  const gasto = gastou(usuario, id);
  if (!desc) return gasto === resgates(pedido);
  const valor = (usuario.pontos ?? []).find(({ pedido }) => pedido === id)?.valor;
  return valor === desc && pontosCobrem(programa, gasto, desc);
}

function gastou({ pontos }: Usuario, pedido: string): number {
  return (pontos ?? []).reduce((soma, entrada) => soma + (entrada.pedido === pedido ? (entrada.utilizou ?? 0) : 0), 0);
}

function resgates({ produtos }: Pedido): number {
  return unidadesResgatadas(produtos ?? []);
}
