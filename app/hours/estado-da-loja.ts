import { estaPausado, recebePedidos, type Horario } from './horario';

/** Whether the business takes orders at the moment. */
export interface EstadoDaLoja {
  situacao: 'aberta' | 'pausada' | 'fechada';
  /** What goes on during a pause: one of the services, or none. */
  somenteEntregar: boolean;
  somenteRetirar: boolean;
  naoRecebe: boolean;
}

/** `retira` tells whether the business offers pickup at all. */
export function estadoDaLoja(horario: Horario | null | undefined, retira: boolean): EstadoDaLoja {
  if (!recebePedidos(horario)) return semPausa('fechada');
  if (!estaPausado(horario)) return semPausa('aberta');
  const { entregas = false, retiradas = false } = horario.pausa ?? {};
  return {
    situacao: 'pausada',
    somenteEntregar: !entregas && (retiradas || !retira),
    somenteRetirar: retira && entregas && !retiradas,
    naoRecebe: entregas && (retiradas || !retira),
  };
}

function semPausa(situacao: 'aberta' | 'fechada'): EstadoDaLoja {
  return { situacao, somenteEntregar: false, somenteRetirar: false, naoRecebe: situacao === 'fechada' };
}

/** What customers read about it. `proximaAbertura` is a text such as "hoje - 18:00", where it is known. */
export function avisosDaLoja(
  { situacao, somenteEntregar, somenteRetirar, naoRecebe }: EstadoDaLoja,
  proximaAbertura?: string,
  agendaFechada?: boolean | null,
): string[] {
  if (situacao === 'aberta') return ['Estamos funcionando'];
  const avisos: [string, unknown][] =
    situacao === 'pausada'
      ? [
          ['Pedidos para entrega', somenteEntregar],
          ['Pedidos para retirar', somenteRetirar],
          ['Voltamos em breve', naoRecebe],
        ]
      : [
          ['Fechado', true],
          [`Vamos abrir ${proximaAbertura}`, proximaAbertura],
          ['Você pode agendar seu pedido!', agendaFechada],
        ];
  return avisos.filter(([, vale]) => vale).map(([texto]) => texto);
}
