import { somarDias, somarMeses } from '../core/time/calendario';
import type { Despesa } from './despesa';

/** How often an expense comes again, in the order of every list of choices. */
export const FREQUENCIAS = {
  semanal: { rotulo: 'Semanal', dias: 7 },
  quinzenal: { rotulo: 'Quinzenal', dias: 15 },
  mensal: { rotulo: 'Mensal', meses: 1 },
  bimestral: { rotulo: 'Bimestral', meses: 2 },
  trimestral: { rotulo: 'Trimestral', meses: 3 },
  semestral: { rotulo: 'Semestral', meses: 6 },
  anual: { rotulo: 'Anual', meses: 12 },
} satisfies Record<string, { rotulo: string; dias: number } | { rotulo: string; meses: number }>;
export type Frequencia = keyof typeof FREQUENCIAS;

/** Expenses that were entered together (`recorrencias_despesa`). What becomes of them later is not noted here. */
export interface RecorrenciaDespesa {
  id: string;
  /** How many follow the first one. */
  quantidade: number;
  frequencia: Frequencia;
  despesas: Pick<Despesa, 'id' | 'descricao' | 'valor'>[];
}

/** How often an expense comes again, and how many times. */
export type Repeticao = Pick<RecorrenciaDespesa, 'quantidade' | 'frequencia'>;

/** An expense as it is entered, with its due day as "2024-03-10". */
export interface Parcela {
  descricao: string;
  valor: number;
  dataVencimento: string;
}

/** What follows the first expense, numbered from 2 on. */
export function criarRecorrencia(
  { descricao, valor, dataVencimento }: Parcela,
  { quantidade, frequencia }: Repeticao,
): Parcela[] {
  return diasSeguintes(dataVencimento, frequencia, quantidade).map((dia, i) => ({
    descricao: `${descricao.trim()} (${i + 2}/${quantidade + 1})`,
    valor,
    dataVencimento: dia,
  }));
}

/** Each day is counted from the one before, so what a short month has moved forward stays there. */
export function diasSeguintes(dia: string, frequencia: Frequencia, quantos: number): string[] {
  const passo = FREQUENCIAS[frequencia];
  const dias = [dia];
  while (dias.length <= quantos) {
    const anterior = dias.at(-1)!;
    dias.push('dias' in passo ? somarDias(anterior, passo.dias) : somarMeses(anterior, passo.meses));
  }
  return dias.slice(1);
}
