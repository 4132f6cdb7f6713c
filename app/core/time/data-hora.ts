import type { Timestamp } from 'firebase/firestore';

/** A moment as screens show it, in the time of the device: "05/03/2024 - 09:07"; without the year, "05/03 - 09:07". */
export function dataHora(quando: Timestamp | null | undefined, comAno = true): string {
  if (!quando) return '';
  const data = quando.toDate();
  const [dia, mes, hora, minuto] = [data.getDate(), data.getMonth() + 1, data.getHours(), data.getMinutes()].map(
    (numero) => String(numero).padStart(2, '0'),
  );
  return `${dia}/${mes}${comAno ? `/${data.getFullYear()}` : ''} - ${hora}:${minuto}`;
}

/** Its time alone, "09:07". */
export function horaDoDia(quando: Timestamp | null | undefined): string {
  return dataHora(quando).slice(-5);
}
