/** How near a booked slot is. */
export interface Etiqueta {
  texto: string;
  nivel: 'danger' | 'warning' | 'success';
}

/** Counted in calendar days, with every month as 30. */
export function etiqueta(inicio: Date, hoje: Date): Etiqueta {
  const meses = (inicio.getFullYear() - hoje.getFullYear()) * 12 + inicio.getMonth() - hoje.getMonth();
  const dias = meses * 30 + inicio.getDate() - hoje.getDate();
  if (dias > 7) return { texto: '+7 dias', nivel: 'success' };
  // A device whose clock runs ahead may already have the next day.
  if (dias <= 0) return { texto: 'Em breve', nivel: 'danger' };
  return { texto: `${dias} dia${dias > 1 ? 's' : ''}`, nivel: 'warning' };
}
