/*
 * Turns typed cells into Brazilian text. The outer call builds the date formats for one time zone,
 * and the function it returns reuses them for each cell.
 */
import { dinheiro } from '../dinheiro';
import type { Celula } from './tabela';

/**
 * Without grouping 1234.5 becomes "1234,5", and a negative value that rounds to zero gets no minus
 * sign.
 */
const numeros = (minimumFractionDigits: number, maximumFractionDigits: number) =>
  new Intl.NumberFormat('pt-BR', {
    minimumFractionDigits,
    maximumFractionDigits,
    useGrouping: false,
    signDisplay: 'negative',
  });
const FORMATOS = {
  numero: numeros(0, 3),
  inteiro: numeros(0, 0),
  quantidade: numeros(3, 3),
  percentual: numeros(2, 2),
};

/** Writes cells as people read them, dates by the clock of the business. */
export function escritor(timeZone = 'America/Sao_Paulo'): (celula: Celula | undefined) => string {
  const dia = new Intl.DateTimeFormat('pt-BR', { timeZone, dateStyle: 'short' });
  const hora = new Intl.DateTimeFormat('pt-BR', { timeZone, timeStyle: 'short' });
  return (celula) => {
    if (!celula) return '';
    const { tipo, valor } = celula;
    if (valor instanceof Date) return dia.format(valor) + (tipo === 'data' ? '' : ` ${hora.format(valor)}`);
    if (typeof valor === 'string') return valor;
    if (tipo === 'dinheiro') return dinheiro(valor);
    // A type without a format of its own is written as "numero". Percentages are not multiplied:
    // 12.5 gives "12,50%".
    const texto = (tipo in FORMATOS ? FORMATOS[tipo as keyof typeof FORMATOS] : FORMATOS.numero).format(valor);
    return tipo === 'percentual' ? `${texto}%` : texto;
  };
}
