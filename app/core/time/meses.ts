/**
 * Portuguese month names in calendar order, so January stands at index 0.
 */
export const MESES = [
  'Janeiro',
  'Fevereiro',
  'Março',
  'Abril',
  'Maio',
  'Junho',
  'Julho',
  'Agosto',
  'Setembro',
  'Outubro',
  'Novembro',
  'Dezembro',
];

/** "JAN" */
export const MESES_CURTOS = MESES.map((mes) => mes.slice(0, 3).toUpperCase());
