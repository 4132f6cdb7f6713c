import { PermissaoMenu, TipoUsuario } from '../../../app/accounts/usuario';
import { Recusa } from '../../../app/core/recusa';
import { adiar, lerDia, type DiaFuncionamento, type HorarioDia } from '../../../app/hours/dia-funcionamento';
import { recebePedidos, StatusHorario } from '../../../app/hours/horario';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { fusoDoLocal } from './fuso-do-local';
import { inicioDoPeriodo, proximoTermino } from './periodo';
import { lembrarQuemEncerra } from './quem-encerrou';
import { ultimoTurno, type Turno } from './turno';

/** What people may change of a shift, and of the opening periods by which it begins and ends. */
export function turnoPelaEquipe(business: Business): void {
  const { documents, duties, equipe } = business;

  /** The staff can ask for a shift outside the schedule. It is open from the moment of asking. */
  const pedeAbertura = ({ before, after }: DocumentChange<Turno>) => !before && after?.manual && !after.inicio;
  duties.refuse<Turno>('horarios_caixa', (change) => {
    if (pedeAbertura(change) && recebePedidos(ultimoTurno(documents, change.local))) {
      throw new Recusa('O caixa já está aberto.');
    }
  });
  duties.complete<Turno>('horarios_caixa', (change) => {
    const { before, after, byClient, time } = change;
    if (pedeAbertura(change)) change.set({ status: 'Aberto', inicio: time });
    if (!byClient || !after) return;
    const fechou = recebePedidos(before) && !recebePedidos(after);
    // With an end of long ago, what is still open would count as forgotten when the next one begins.
    const acabou = after.termino && after.termino < time && Number(after.termino) !== Number(before?.termino);
    if (fechou || acabou) change.set({ termino: time });
  });
  duties.keep<Turno>('horarios_caixa', ['horarioId']);
  duties.keep<Turno>('horarios_caixa', ['inicio'], ({ before }) => !!before);
  // The reports of its day have been read. What is sold from now on belongs to a shift of its own.
  duties.keep<Turno>('horarios_caixa', ['status', 'pausado', 'termino'], ({ before }) => {
    return Boolean(before?.status) && !recebePedidos(before);
  });
  // Open or closed, its orders are on the screens. Nor does the same request close the shop when it arrives once more.
  duties.keep<Turno>('horarios_caixa', ['status'], ({ before, after }) => {
    return !!before && !Object.values<unknown>(StatusHorario).includes(after?.status);
  });

  // Whoever only opens and closes the shop may put off the end of its shift. Another period, made longer for a minute, would
  // bring back what is sold in it alone.
  duties.fulfil<DiaFuncionamento>('dias_funcionamento', ({ before, after, local, uid }) => {
    const gerencia = equipe.membro(local, uid)?.tipo === TipoUsuario.gerencia;
    if (!before || !after || gerencia || equipe.pode(local, uid, PermissaoMenu.funciona)) return undefined;
    const turno = ultimoTurno(documents, local);
    const emCurso = ({ id }: HorarioDia) => recebePedidos(turno) && id === turno?.horarioId;
    const desejado = lerDia(after).horariosDia.find(emCurso);
    const adiado = (periodo: HorarioDia) => (desejado && emCurso(periodo) ? adiar(periodo, desejado.termino) : periodo);
    return { horariosDia: lerDia(before).horariosDia.map(adiado) };
  });

  // By hours that nobody can read, the shop would not open.
  duties.refuse<DiaFuncionamento>('dias_funcionamento', ({ after, byClient }) => {
    if (!byClient || !after) return;
    const { aberto, horariosDia } = lerDia(after);
    const abertos = horariosDia.filter((periodo) => aberto && periodo.aberto);
    if (!abertos.every((periodo) => [periodo, ...periodo.vendas].every(temHoras))) {
      throw new Recusa('Verifique os horários de funcionamento.');
    }
  });

  /** A shift ends when its period does, also when the staff changes that during it. */
  duties.follow<DiaFuncionamento>('dias_funcionamento', (change) => {
    const { before, after, byClient, local, time } = change;
    const turno = ultimoTurno(documents, local);
    const doTurno = (dia?: DiaFuncionamento) => dia?.horariosDia?.find(({ id }) => id === turno?.horarioId);
    const periodo = doTurno(after);
    if (!turno || !periodo || !byClient || periodo.termino === doTurno(before)?.termino) return;
    const { id, fechouAuto } = turno;
    const caminho = `locais/${local}/horarios_caixa/${id}`;
    if (recebePedidos(turno)) {
      const fuso = fusoDoLocal(documents, local);
      // Put off, it ends the next time that the clock shows the new hour. Otherwise it may have ended already.
      const desde = periodo.adiou ? time : inicioDoPeriodo(periodo, turno.inicio!, fuso);
      const fim = proximoTermino(periodo.termino, desde, fuso);
      documents.update(caminho, { termino: fim > time ? fim : time, exibeAlerta: false });
      lembrarQuemEncerra(business, change, turno, documents.get<Turno>(caminho));
    } else if (fechouAuto) {
      // With longer hours the period goes on, and opens once more.
      documents.update(caminho, { horarioId: null });
    }
  });
}

function temHoras({ inicio, termino }: Pick<HorarioDia, 'inicio' | 'termino'>): boolean {
  return [inicio, termino].every((hora) => /^\d{1,2}:\d{2}(:\d{2})?$/.test(hora));
}
