import { numero } from '../../../app/core/dinheiro';
import type { Business } from '../business';
import { vale, type Situado } from '../orders/vale';
import { ultimoTurno } from './turno';
import { vagaDoTurno } from './vaga-do-turno';
import type { Vaga } from './vagas';

/** What of an order decides about its place. */
export interface PedidoAgendado extends Situado {
  tipo?: string | null;
  agendado?: boolean;
  /** The slot that was chosen for it. */
  agendamento?: { id?: string; inicio?: Date | null } | null;
}

interface Reserva {
  /** What the order asked for. */
  pedida: string;
  /** Path of the slot, and what it has one less of. */
  vaga: string;
  servico: keyof Vaga['maximo'];
}

const SERVICOS: Record<string, Reserva['servico']> = { Entregar: 'entregas', Levar: 'retiradas' };

/** The places that orders take in the slots of the current shift, and the times of other days that they have booked. */
export class Lugares {
  constructor(private readonly business: Pick<Business, 'documents' | 'memory'>) {}

  /** How many others are to be delivered, or fetched, from that moment on. */
  marcados(path: string, tipo: string, inicio: Date): number {
    const hora = chaveDaHora(path, `${tipo} ${inicio.toISOString()}`);
    return this.business.memory.keys(hora).filter((chave) => chave !== hora + path).length;
  }

  marcar(path: string, antes: PedidoAgendado | undefined, agora: PedidoAgendado | undefined): void {
    const { memory } = this.business;
    const [pedida, nova] = [antes, agora].map((pedido) => pedido && descrever(pedido));
    if (pedida === nova) return;
    if (pedida) memory.remove(chaveDaHora(path, pedida) + path);
    if (nova) memory.set(chaveDaHora(path, nova) + path, true);
  }

  /** Whether the order asks for a place in a slot that has none left, other than the one that it had `antes`. */
  falta(path: string, pedido: PedidoAgendado, antes?: PedidoAgendado): boolean {
    const pedida = descrever(pedido);
    const atual = this.reserva(path);
    if (!pedida || (atual?.pedida ?? (antes && descrever(antes))) === pedida) return false;
    const nova = this.procurar(path, pedida, pedido);
    // Moved within its slot, it keeps the place that it has.
    if (!nova || (atual?.vaga === nova.vaga && atual.servico === nova.servico)) return false;
    return this.business.documents.get<Vaga>(nova.vaga)!.maximo[nova.servico] <= 0;
  }

  /** Gives the order the place that it asks for now, and frees the one that it had. */
  acompanhar(path: string, pedido: PedidoAgendado | undefined): void {
    const { memory } = this.business;
    const atual = this.reserva(path);
    const pedida = pedido && descrever(pedido);
    if (atual?.pedida === pedida) return;
    if (atual) {
      this.somar(atual, 1);
      memory.remove(chave(path));
    }
    const nova = pedida && this.procurar(path, pedida, pedido);
    if (!nova) return;
    this.somar(nova, -1);
    memory.set(chave(path), nova);
  }

  private reserva(path: string): Reserva | undefined {
    return this.business.memory.get<Reserva>(chave(path));
  }

  private procurar(path: string, pedida: string, { tipo, agendamento }: PedidoAgendado): Reserva | undefined {
    const { documents } = this.business;
    const local = path.split('/')[1]!;
    const { id, inicio } = agendamento!;
    const turno = ultimoTurno(documents, local);
    const escolhida = turno && vagaDoTurno(documents, local, turno, { id, inicio: inicio! });
    const vaga = `locais/${local}/horarios_caixa/${turno?.id}/horarios/${escolhida?.id}`;
    return escolhida && { pedida, vaga, servico: SERVICOS[tipo!]! };
  }

  private somar({ vaga, servico }: Reserva, lugares: number): void {
    const { documents } = this.business;
    const maximo = documents.get<Vaga>(vaga)?.maximo;
    if (maximo) documents.update(vaga, { [`maximo.${servico}`]: numero(maximo[servico]) + lugares });
  }
}

function chave(path: string): string {
  return `vaga-reservada/${path}`;
}

function chaveDaHora(path: string, pedida: string): string {
  return `hora-marcada/${path.split('/')[1]}/${pedida}/`;
}

/** The place that an order asks for; nothing when it needs none. */
function descrever(pedido: PedidoAgendado): string | undefined {
  const { tipo, agendado, agendamento } = pedido;
  const precisa = agendado && agendamento?.inicio && tipo && SERVICOS[tipo] && vale(pedido);
  return precisa ? `${tipo} ${agendamento.inicio!.toISOString()}` : undefined;
}
