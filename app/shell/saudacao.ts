/** How the menu greets, by the device's clock. */
export function saudacao(agora: Date): string {
  const hora = agora.getHours();
  if (hora >= 18 || hora <= 4) return 'Boa noite e aproveite!';
  return hora >= 12 ? 'Boa tarde e aproveite!' : 'Bom dia e aproveite!';
}
