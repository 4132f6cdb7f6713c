import { Component, input } from '@angular/core';
import { CabecalhoTela } from '../../shell/cabecalho-tela';
import type { HorarioDia, HorarioVenda } from '../dia-funcionamento';

export type Periodo = Pick<HorarioVenda, 'inicio' | 'termino' | 'agendamento' | 'maximo'>;

@Component({
  selector: 'page-edit-horario-venda',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Configurar" saida="fechar" />`,
})
export class EditHorarioVendaPage {
  /** The starting values: those of an opening period, or of one slot. */
  readonly periodo = input.required<Periodo>();
  /** The opening period whose slots are made here. */
  readonly funcionamento = input<HorarioDia>();
  /** Makes the slots of a period; otherwise one slot is edited. */
  readonly configurar = input(false);
}
