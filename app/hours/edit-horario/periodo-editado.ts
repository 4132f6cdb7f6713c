import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { criarChave, exigir } from '../../core/forms/chave';
import { criarHora } from '../criar-hora';
import type { HorarioDia, HorarioVenda } from '../dia-funcionamento';

/** An opening period while it is being edited: the fields of its card, and beside them what has no field. */
export class PeriodoEditado {
  readonly form = new FormGroup({
    inicio: criarHora(),
    termino: criarHora(),
    aberto: criarChave(),
    agendamento: criarChave(),
    agendaOutroCaixa: criarChave(),
    qtDiasAgendarPedido: new FormControl<string | number | null>(null, Validators.min(1)),
  });
  readonly valores = toSignal(this.form.valueChanges, { manualCleanup: true, initialValue: this.form.value });

  constructor(private periodo: HorarioDia) {
    const { agendamento, agendaOutroCaixa, qtDiasAgendarPedido } = this.form.controls;
    // What does not show cannot be mended.
    this.form.valueChanges.subscribe(() => exigir(agendamento.value && agendaOutroCaixa.value, [qtDiasAgendarPedido]));
    this.form.patchValue(periodo);
  }

  /** The number of days counts only while orders are taken on earlier days. */
  exigirDias(): void {
    const { agendaOutroCaixa, qtDiasAgendarPedido } = this.form.controls;
    qtDiasAgendarPedido.setValidators(agendaOutroCaixa.value ? [Validators.required, Validators.min(1)] : null);
    qtDiasAgendarPedido.updateValueAndValidity();
  }

  /** Takes over the slots that were made for the period, and its hours, which may have become shorter. */
  receberVendas({ inicio, termino }: HorarioVenda, { vendas = [], intervalo }: Partial<HorarioDia>): void {
    this.form.patchValue({ inicio, termino });
    this.periodo = { ...this.periodo, vendas, intervalo };
    const maximo = vendas[0]?.maximo;
    if (maximo) {
      this.periodo.maximoVendaEntrega = maximo.entregar;
      this.periodo.maximoVendaRetirar = maximo.retirar;
    }
  }

  ler(): HorarioDia {
    const { qtDiasAgendarPedido, ...valores } = this.form.getRawValue();
    const periodo = {
      ...this.periodo,
      ...valores,
      qtDiasAgendarPedido: qtDiasAgendarPedido === null ? null : Number(qtDiasAgendarPedido),
    };
    // The end that comes back after a postponement would undo the new one.
    if (periodo.adiou && valores.termino !== this.periodo.termino)
      return { ...periodo, adiou: false, terminoBkp: null };
    return periodo;
  }
}
