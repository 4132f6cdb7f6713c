import { diaDaSemana, somarDias, somarMeses } from './calendario';
import { fimDoDia, momentoDe } from './fuso';

/** Whole days, such as "2024-03-10", the last one included. */
export interface Periodo {
  inicio: string;
  termino: string;
}

/** Periods that go by today's date, by their names. */
export const PERIODOS = {
  hoje: 'Hoje',
  ontem: 'Ontem',
  semanaAtual: 'Semana atual: domingo a sábado',
  mesAtual: 'Mês atual',
  mesPassado: 'Mês passado',
  anoAtual: 'Ano atual',
  anoAnterior: 'Ano anterior',
};
export type NomeDoPeriodo = keyof typeof PERIODOS;
export const TODOS_OS_PERIODOS = Object.keys(PERIODOS) as NomeDoPeriodo[];

/** Weeks, months and years are whole ones: they include the days still to come. */
export function periodoDe(nome: NomeDoPeriodo, hoje: string): Periodo {
  switch (nome) {
    case 'hoje':
      return { inicio: hoje, termino: hoje };
    case 'ontem':
      return periodoDe('hoje', somarDias(hoje, -1));
    case 'semanaAtual': {
      const domingo = somarDias(hoje, 1 - diaDaSemana(hoje));
      return { inicio: domingo, termino: somarDias(domingo, 6) };
    }
    case 'mesAtual': {
      const inicio = `${hoje.slice(0, 7)}-01`;
      return { inicio, termino: somarDias(somarMeses(inicio, 1), -1) };
    }
    case 'mesPassado':
      return periodoDe('mesAtual', somarMeses(hoje, -1));
    case 'anoAtual':
      return { inicio: `${hoje.slice(0, 4)}-01-01`, termino: `${hoje.slice(0, 4)}-12-31` };
    case 'anoAnterior':
      return periodoDe('anoAtual', somarMeses(hoje, -12));
  }
}

/** The first and the last moment of a period, for queries. */
export function limitesDe({ inicio, termino }: Periodo): { inicio: Date; termino: Date } {
  return { inicio: momentoDe(inicio), termino: fimDoDia(termino) };
}
