import { FormControl, Validators } from '@angular/forms';
import type { Timestamp } from 'firebase/firestore';
import { criarChave } from '../../core/forms/chave';
import { exigidoSe } from '../../core/forms/exigido-se';
import { inicioDoDia } from '../../core/time/data-hora';
import { diaEm } from '../../core/time/fuso';
import type { Conta } from '../conta';
import { StatusFinanceiro } from '../despesa';

/** What is entered of an expense and of a revenue alike. */
export function camposDaConta() {
  const pago = criarChave();
  const dataPagamento = new FormControl<Timestamp | null>(
    null,
    exigidoSe(() => pago.value),
  );
  pago.valueChanges.subscribe(() => dataPagamento.updateValueAndValidity());
  return {
    descricao: new FormControl('', { nonNullable: true, validators: Validators.required }),
    formaPagamento: new FormControl<string | null>(null, Validators.required),
    valor: criarValor(),
    dataCompetencia: new FormControl<Timestamp | null>(inicioDoDia(diaEm(new Date())), Validators.required),
    dataVencimento: new FormControl<Timestamp | null>(null, Validators.required),
    pago,
    dataPagamento,
  };
}

/** It may be 0: what was waived is settled, too. */
export function criarValor(): FormControl<number | null> {
  return new FormControl<number | null>(null, Validators.required);
}

/** A stored one, as the form shows it. */
export function emCampos<T extends Conta>(conta: T): T & { pago: boolean } {
  return { ...conta, pago: conta.status === StatusFinanceiro.pago };
}

/** What "Já foi pago?" makes of an expense or revenue. Switched off, it takes no payment back. */
export function comStatus(pago: boolean | undefined): Partial<Pick<Conta, 'status'>> {
  return pago ? { status: StatusFinanceiro.pago } : {};
}
