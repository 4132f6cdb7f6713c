import { avisosDaLoja, type EstadoDaLoja } from '../../hours/estado-da-loja';

/** What a unit says about itself. When it opens next says already that it is closed. */
export function avisosDaUnidade(estado: EstadoDaLoja, proximaAbertura?: string, agendaFechada?: boolean): string[] {
  const avisos = avisosDaLoja(estado, proximaAbertura, agendaFechada);
  return estado.situacao === 'fechada' && proximaAbertura ? avisos.slice(1) : avisos;
}
