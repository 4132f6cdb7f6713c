/*
 * Puts into words whether orders are taken; a pause is looked at first, then an open shift, and
 * what remains counts as closed.
 */
import { horaEm } from '../../core/time/fuso';
import { estaPausado, recebePedidos, type Horario } from '../../hours/horario';

/** Whether the business takes orders, line by line. `proximaAbertura` is a text such as "hoje - 18:00". */
export function avisoDoMenu(
  horario: Horario | null,
  proximaAbertura: string | undefined,
  aceitaAgendar: boolean,
  timezone?: string | null,
): string[] {
  if (estaPausado(horario)) {
    // `proximaAbertura` only decides whether this line is shown; its time comes from `fimPausa`.
    const fim = horario?.fimPausa ? horaEm(horario.fimPausa.toDate(), timezone) : 'em breve';
    return ['Não estamos recebendo pedidos no momento', ...(proximaAbertura ? [`Retornaremos ${fim}`] : [])];
  }
  if (recebePedidos(horario)) return ['Estamos funcionando'];
  return [
    'Estamos fechados',
    ...(proximaAbertura ? [`Vamos abrir ${proximaAbertura}`] : []),
    ...(aceitaAgendar ? ['Agende seu pedido!'] : []),
  ];
}
