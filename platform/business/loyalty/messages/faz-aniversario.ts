import { somarDias } from '../../../../app/core/time/calendario';

interface Pessoa {
  /** "05-03", the day first. */
  dataAniversario?: string | null;
  /** "1990-03-05", all that is known of customers whom the staff entered. */
  dataNascimento?: string | null;
}

/** Whether somebody's birthday is on this day, "2027-03-05". Whoever was born on 29 February has one every year. */
export function fazAniversario({ dataAniversario, dataNascimento }: Pessoa, dia: string): boolean {
  const aniversario = dataAniversario?.split('-').reverse().join('-') ?? dataNascimento?.slice(5, 10);
  if (aniversario === dia.slice(5)) return true;
  return aniversario === '02-29' && dia.endsWith('02-28') && somarDias(dia, 1).endsWith('03-01');
}
