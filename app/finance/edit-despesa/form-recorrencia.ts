import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import type { Timestamp } from 'firebase/firestore';
import { inicioDoDia } from '../../core/time/data-hora';
import { diaEm } from '../../core/time/fuso';
import { criarValor } from '../campos-da-conta/campos-da-conta';
import type { Despesa } from '../despesa';
import { criarRecorrencia, type Frequencia, type Parcela } from '../recorrencia';

const MAXIMO = 48;

type Primeira = Pick<Despesa, 'descricao' | 'dataVencimento'> & { valor: number | null };

/** How often an expense comes again, and every one that follows it, which can be changed by itself. */
export class FormRecorrencia extends FormGroup<ReturnType<typeof criarCampos>> {
  constructor() {
    super(criarCampos());
  }

  /** Works out anew what follows the first expense. While that is incomplete, nothing does. */
  gerar({ descricao, valor, dataVencimento }: Primeira): void {
    const { copias, quantidade, frequencia } = this.controls;
    copias.clear();
    copias.markAsPristine();
    if (this.disabled || quantidade.invalid || !valor || !dataVencimento) return;
    const primeira = { descricao, valor, dataVencimento: diaEm(dataVencimento.toDate()) };
    const repeticao = { quantidade: quantidade.value!, frequencia: frequencia.value };
    for (const parcela of criarRecorrencia(primeira, repeticao)) copias.push(criarCopia(parcela));
  }
}

function criarCampos() {
  return {
    quantidade: new FormControl<number | null>(1, [Validators.required, Validators.min(1), Validators.max(MAXIMO)]),
    frequencia: new FormControl<Frequencia>('mensal', { nonNullable: true }),
    copias: new FormArray<ReturnType<typeof criarCopia>>([]),
  };
}

function criarCopia({ descricao, valor, dataVencimento }: Parcela) {
  return new FormGroup({
    descricao: new FormControl(descricao, { nonNullable: true, validators: Validators.required }),
    dataVencimento: new FormControl<Timestamp | null>(inicioDoDia(dataVencimento), Validators.required),
    valor: criarValor(valor),
  });
}
