import { horaEm } from '../../app/core/time/fuso';
import { novaSemana } from '../../app/hours/dia-funcionamento';
import { recebePedidos } from '../../app/hours/horario';
import type { Business } from '../business/business';
import { ultimoTurno } from '../business/hours/turno';

const HORA_MS = 3_600_000;
/** Somebody who tries out the shop should not find it closing. */
const HORAS_ABERTA = 6;

/** Open from lunch until late, and longer at the weekend. */
export function criarSemana() {
  return novaSemana().map((dia, i) => ({
    ...dia,
    id: `dia-${i + 1}`,
    horariosDia: [
      {
        id: `periodo-${i + 1}`,
        aberto: true,
        inicio: '11:00',
        termino: ['Sexta-feira', 'Sábado'].includes(dia.diaDaSemana) ? '01:00' : '23:00',
        agendamento: true,
        agendaOutroCaixa: true,
        qtDiasAgendarPedido: 3,
        intervalo: 60,
        vendas: Array.from({ length: 12 }, (_, hora) => ({
          id: `vaga-${hora + 11}`,
          inicio: `${hora + 11}:00`,
          termino: `${hora + 12}:00`,
          agendamento: true,
          maximo: { entregar: 6, retirar: 10 },
        })),
      },
    ],
  }));
}

/** Opens a shop outside its hours, as its staff could, or keeps it open longer. What the staff has closed stays so. */
export function abrirParaVisitas({ clock, documents }: Business, local: string): void {
  const ultimo = ultimoTurno(documents, local);
  const aberto = recebePedidos(ultimo) ? ultimo : undefined;
  if (ultimo && !aberto && !ultimo.fechouAuto) return;
  const agora = clock.now();
  const termino = new Date(agora.getTime() + HORAS_ABERTA * HORA_MS);
  if (aberto && (!aberto.termino || aberto.termino >= termino)) return;

  documents.together(() => {
    const id = aberto?.id ?? documents.newId();
    const caminho = `locais/${local}/horarios_caixa/${id}`;
    const novo = { id, status: 'Aberto', pausado: false, manual: true, inicio: agora, termino };
    if (aberto) documents.update(caminho, { termino });
    else documents.set(caminho, { ...novo, agendamento: true, exibeAlerta: false });
    for (const vaga of criarVagas(agora)) {
      if (!documents.get(`${caminho}/horarios/${vaga.id}`)) documents.set(`${caminho}/horarios/${vaga.id}`, vaga);
    }
  });
}

/** One slot for each full hour to come. */
function criarVagas(agora: Date) {
  const horaCheia = Math.floor(agora.getTime() / HORA_MS) * HORA_MS;
  return Array.from({ length: HORAS_ABERTA - 1 }, (_, i) => {
    const inicio = new Date(horaCheia + (i + 1) * HORA_MS);
    return {
      id: `vaga-${Number(horaEm(inicio).slice(0, 2))}`,
      inicio,
      termino: new Date(inicio.getTime() + HORA_MS),
      agendamento: true,
      maximo: { entregas: 6, retiradas: 10 },
    };
  });
}
