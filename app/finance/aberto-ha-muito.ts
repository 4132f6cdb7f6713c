const HORA_MS = 3_600_000;

/** What is said of a cash register that was left open; nothing before 12 hours. */
export function abertoHaMuito(abertura: Date, agora: Date): string | undefined {
  const horas = Math.floor(Math.abs(agora.getTime() - abertura.getTime()) / HORA_MS);
  if (horas < 12) return undefined;
  return `Seu caixa já está aberto ${tempo(horas)}!`;
}

function tempo(horas: number): string {
  if (horas === 12) return 'à 12 horas';
  if (horas < 24) return 'à mais de 12 horas';
  return horas <= 72 ? `a ${horas} horas` : `a ${Math.round(horas / 24)} dias`;
}
