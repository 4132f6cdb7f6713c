import type { DiaFuncionamento } from '../../../../app/hours/dia-funcionamento';

/** "Sexta-feira: 11:00 às 15:00 e 18:00 às 02:00", a line for each day on which the shop opens. */
export function horariosPorExtenso(dias: DiaFuncionamento[]): string {
  const periodos = ({ aberto, horariosDia }: DiaFuncionamento) => horariosDia.filter((um) => aberto && um.aberto);
  return dias
    .filter((dia) => periodos(dia).length)
    .map((dia) => {
      const horarios = periodos(dia).map(({ inicio, termino }) => `${inicio} às ${termino}`);
      return `${dia.diaDaSemana}: ${horarios.join(' e ')}`;
    })
    .join('\n');
}
