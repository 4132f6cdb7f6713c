/** An average kept in hundredths of a star, as people read it: 467 is "4,7". */
export function notaMedia(mediaAvaliacoes: number): string {
  return (Math.round(mediaAvaliacoes / 10) / 10).toFixed(1).replace('.', ',');
}
