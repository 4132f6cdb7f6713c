import type { Business } from '../business';
import { ultimoTurno } from './turno';
import type { Vaga } from './vagas';

interface Pedido {
  status: string;
  tipo: string | null;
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
const SEM_LUGAR = ['Em cadastro', 'Cancelado', 'Rejeitado'];

/** An order takes a place in its slot of the current shift, however often it is saved, until it is called off. */
export function reservas({ documents, duties, memory }: Business): void {
  duties.follow<Pedido>('pedidos', ({ after, local, path }) => {
    const chave = `vaga-reservada/${path}`;
    const atual = memory.get<Reserva>(chave);
    const pedida = after && descrever(after);
    if (atual?.pedida === pedida) return;
    if (atual) {
      somar(atual, 1);
      memory.remove(chave);
    }
    const vaga = pedida && encontrarVaga(local, after.agendamento!);
    if (!vaga) return;
    const nova = { pedida, vaga, servico: SERVICOS[after.tipo!]! };
    somar(nova, -1);
    memory.set(chave, nova);
  });

  function encontrarVaga(local: string, { id, inicio }: NonNullable<Pedido['agendamento']>): string | undefined {
    const turno = ultimoTurno(documents, local);
    if (!turno?.inicio) return undefined;
    const vagas = `locais/${local}/horarios_caixa/${turno.id}/horarios`;
    const vaga = documents.find<Vaga>(vagas).find((candidata) => {
      // The staff may have moved the slot since. The slots of another week have the same ids.
      const movida = candidata.id === id && inicio! >= turno.inicio!;
      return movida || candidata.inicio.getTime() === inicio!.getTime();
    });
    return vaga && `${vagas}/${vaga.id}`;
  }

  function somar({ vaga, servico }: Reserva, lugares: number): void {
    const maximo = documents.get<Vaga>(vaga)?.maximo;
    if (maximo) documents.update(vaga, { [`maximo.${servico}`]: maximo[servico] + lugares });
  }
}

/** The place that an order asks for; nothing when it needs none. */
function descrever({ status, tipo, agendado, agendamento }: Pedido): string | undefined {
  const precisa = agendado && agendamento?.inicio && tipo && SERVICOS[tipo] && !SEM_LUGAR.includes(status);
  return precisa ? `${tipo} ${agendamento.inicio!.toISOString()}` : undefined;
}
