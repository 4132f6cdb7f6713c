import type { Documents } from '../frame/documents';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { periodosEmCurso } from '../hours/periodo';
import { lerSemana } from '../hours/semana';

type Ids = Set<string | undefined>;

/** The opening periods of a business at some moment, and what is sold in them. */
export class PeriodosDeVenda {
  readonly emCurso: Ids;
  private readonly todos: Ids;

  constructor(
    private readonly documents: Documents,
    private readonly local: string,
    momento: Date,
  ) {
    const dias = lerSemana(documents, local);
    const emCurso = periodosEmCurso(dias, momento, fusoDoLocal(documents, local));
    this.emCurso = new Set(emCurso.map(({ periodo }) => periodo.id));
    this.todos = new Set(dias.flatMap(({ horariosDia }) => horariosDia.map(({ id }) => id)));
  }

  /** A product without periods of its own is sold at any time. */
  vendem(produto: string): boolean {
    const horarios = this.documents.find<{ horarioId: string }>(`locais/${this.local}/produtos/${produto}/horarios`);
    // A period that the schedule no longer has cannot come again.
    const proprios = horarios.filter(({ horarioId }) => this.todos.has(horarioId));
    return !proprios.length || proprios.some(({ horarioId }) => this.emCurso.has(horarioId));
  }
}
