/*
 * Holds the form for one stock movement and keeps its linked choices consistent. Each change of
 * operation or type runs `conferirEscolhas`, which first drops a type that the operation does not
 * allow, and then empties, fills in or rechecks the reason. The date begins at the current moment,
 * and `ler` turns the valid form into the fields of a new movement.
 */
import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { merge } from 'rxjs';
import { exigidoSe } from '../core/forms/exigido-se';
import { diaEm, horaEm } from '../core/time/fuso';
import {
  motivosDe,
  OperacaoMovimentacao,
  TipoMovimentacao,
  tiposDe,
  type MotivoCorrecao,
  type NovaMovimentacao,
} from './movimentacao';

/** When something came in or went out, as what, and why. What no longer fits another choice is emptied. */
export class FormMovimentacao extends FormGroup<ReturnType<typeof criarCampos>> {
  constructor() {
    super(criarCampos());
    const { operacao, tipo, motivoCorrecao } = this.controls;
    // Added after `super`, because the rule looks at the `tipo` control of this same form.
    motivoCorrecao.addValidators(exigidoSe(() => tipo.value === TipoMovimentacao.CORRECAO));
    // A control reports its change before the group has taken it over, so `conferirEscolhas` reads
    // the controls and not the value of the group.
    merge(operacao.valueChanges, tipo.valueChanges).subscribe(() => this.conferirEscolhas());
  }

  get compra(): boolean {
    const { operacao, tipo } = this.controls;
    return operacao.value === OperacaoMovimentacao.ENTRADA && tipo.value === TipoMovimentacao.COMPRA;
  }

  /** Only what has been checked is read. */
  ler(): Pick<NovaMovimentacao, 'data' | 'operacao' | 'tipo' | 'motivoCorrecao' | 'observacao'> {
    // The two `!` rely on a valid form, as both fields are required. An empty note goes out as
    // null.
    const { operacao, tipo, observacao, ...outros } = this.getRawValue();
    return { ...outros, operacao: operacao!, tipo: tipo!, observacao: observacao || null };
  }

  private conferirEscolhas(): void {
    const { operacao, tipo, motivoCorrecao } = this.controls;
    // Without this, emptying `tipo` would set off the subscription and start this method again
    // from within.
    const semAviso = { emitEvent: false };
    if (tipo.value && !tiposDe(operacao.value).includes(tipo.value)) tipo.setValue(null, semAviso);
    // Any type but a correction gives an empty list, so the reason is emptied. If a correction has
    // a single possible reason and the operation is chosen, it is filled in. With several, the
    // current one stays and is checked again, since whether it is required depends on `tipo`.
    const [motivo, ...outros] = tipo.value === TipoMovimentacao.CORRECAO ? motivosDe(operacao.value) : [];
    if (!motivo) motivoCorrecao.setValue(null);
    else if (!outros.length && operacao.value) motivoCorrecao.setValue(motivo);
    else motivoCorrecao.updateValueAndValidity();
  }
}

function criarCampos() {
  const agora = new Date();
  const data = `${diaEm(agora)}T${horaEm(agora)}`;
  return {
    data: new FormControl(data, { nonNullable: true, validators: [Validators.required, semFuturo] }),
    operacao: new FormControl<OperacaoMovimentacao | null>(null, Validators.required),
    tipo: new FormControl<TipoMovimentacao | null>(null, Validators.required),
    motivoCorrecao: new FormControl<MotivoCorrecao | null>(null),
    observacao: new FormControl<string | null>(null),
  };
}

/** Later today is all right: clocks differ. */
const semFuturo: ValidatorFn = ({ value }) =>
  typeof value === 'string' && value.slice(0, 10) > diaEm(new Date()) ? { futura: true } : null;
