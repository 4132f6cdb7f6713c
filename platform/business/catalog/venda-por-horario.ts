import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';
import { periodosEmCurso, type DiaFuncionamento } from '../hours/periodo';
import { recebePedidos, type Turno } from '../hours/turno';
import { chaveDoMotivo } from './categorias';

interface Produto {
  on?: boolean;
  desativado?: string | null;
}

interface Local {
  id: string;
  timezone?: string;
}

/**
 * Products that are sold in certain opening periods go on and off with these. What the staff has switched off until the
 * end of the shift comes back after it.
 */
export function vendaPorHorario({ clock, documents, duties, memory, timetable }: Business): void {
  /** Set while a product is off only because it is not its time. */
  const chaveForaDeHora = (local: string, produto: string) => `fora-de-hora/${local}/${produto}`;

  timetable.every(1, () => {
    attemptEach(documents.find<Local>('locais'), acompanharPeriodos);
  });

  duties.follow('produtos/horarios', ({ local, path }) => {
    const produto = path.split('/')[3]!;
    const atual = documents.get<Produto>(`locais/${local}/produtos/${produto}`);
    if (atual) atualizar(local, { ...atual, id: produto }, lerPeriodos(local));
  });

  // A switch by hand holds until the next period begins or ends.
  duties.follow<Produto>('produtos', ({ before, after, byClient, local, id }) => {
    if (byClient && before?.on !== after?.on) memory.remove(chaveForaDeHora(local, id));
  });

  duties.follow<Turno>('horarios_caixa', ({ before, after, local }) => {
    if (recebePedidos(before) && !recebePedidos(after)) religarTemporarios(local);
  });

  function acompanharPeriodos({ id: local }: Local): void {
    const periodos = lerPeriodos(local);
    const chave = `periodos-em-curso/${local}`;
    const emCurso = [...periodos.emCurso].join();
    if ((memory.get<string>(chave) ?? '') === emCurso) return;
    documents.together(() => {
      memory.set(chave, emCurso);
      for (const produto of documents.find<Produto>(`locais/${local}/produtos`)) atualizar(local, produto, periodos);
    });
  }

  function atualizar(local: string, { id, on }: Produto & { id: string }, periodos: Periodos): void {
    const chave = chaveForaDeHora(local, id);
    const vende = estaNaHora(local, id, periodos);
    if (vende && memory.get(chave)) {
      memory.remove(chave);
      documents.update(`locais/${local}/produtos/${id}`, { on: true });
    } else if (!vende && on) {
      memory.set(chave, true);
      documents.update(`locais/${local}/produtos/${id}`, { on: false });
    }
  }

  function religarTemporarios(local: string): void {
    for (const { id, status } of documents.find<{ status: string }>(`locais/${local}/categorias`)) {
      const motivo = memory.get<string>(chaveDoMotivo(local, id));
      if (status === 'Ativado' || motivo !== 'temporario') continue;
      memory.remove(chaveDoMotivo(local, id));
      documents.update(`locais/${local}/categorias/${id}`, { status: 'Ativado' });
    }
    const periodos = lerPeriodos(local);
    const where = { on: false, desativado: 'temporario' };
    for (const { id } of documents.find<Produto>(`locais/${local}/produtos`, { where })) {
      if (estaNaHora(local, id, periodos)) documents.update(`locais/${local}/produtos/${id}`, { on: true });
      else memory.set(chaveForaDeHora(local, id), true);
    }
  }

  /** A product without periods of its own is sold at any time. */
  function estaNaHora(local: string, produto: string, { todos, emCurso }: Periodos): boolean {
    const horarios = documents.find<{ horarioId: string }>(`locais/${local}/produtos/${produto}/horarios`);
    // A period that the schedule no longer has cannot come again.
    const proprios = horarios.filter(({ horarioId }) => todos.has(horarioId));
    return !proprios.length || proprios.some(({ horarioId }) => emCurso.has(horarioId));
  }

  function lerPeriodos(local: string): Periodos {
    const { timezone } = documents.get<Local>(`locais/${local}`) ?? {};
    const dias = documents.find<DiaFuncionamento>(`locais/${local}/dias_funcionamento`);
    return {
      todos: new Set(dias.flatMap(({ horariosDia }) => horariosDia.map(({ id }) => id))),
      emCurso: new Set(periodosEmCurso(dias, clock.now(), timezone).map(({ periodo }) => periodo.id)),
    };
  }
}

/** Ids of the opening periods: all of the schedule, and those under way. */
interface Periodos {
  todos: Set<string>;
  emCurso: Set<string>;
}
