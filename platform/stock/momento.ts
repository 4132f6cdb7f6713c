/*
 * Turns a day and time in text into a moment in the time zone of the business, and refuses what
 * does not give one.
 */
import { momentoDe } from '../../app/core/time/fuso';
import type { Documents } from '../business/frame/documents';
import { Refusal } from '../business/frame/api';
import { fusoDoLocal } from '../business/hours/fuso-do-local';

const DIA_E_HORA = /^([12]\d{3}-\d{2}-\d{2})[ T](\d{2}:\d{2}(:\d{2})?)$/;

/** A day and time as the clock of the business shows them: "2024-03-10 18:30". */
export function lerMomento(documents: Documents, local: string, texto: unknown): Date {
  const [, dia, hora] = (typeof texto === 'string' && DIA_E_HORA.exec(texto)) || [];
  const momento = dia && momentoDe(dia, hora, fusoDoLocal(documents, local));
  // The pattern only looks at digits and would let a month 13 through, so the result is checked
  // too.
  if (!momento || Number.isNaN(momento.getTime())) throw new Refusal(400, 'Digite uma data que existe.');
  return momento;
}
