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
  gerar(primeira: Primeira): void {
    const { copias } = this.controls;
    const parcelas = this.parcelas(primeira);
    // The fields stay as long as their number does: this happens with every letter of the first description.
    if (copias.length !== parcelas.length) {
      copias.clear();
      parcelas.forEach(() => copias.push(criarCopia()));
    }
    copias.reset(parcelas.map((parcela) => ({ ...parcela, dataVencimento: inicioDoDia(parcela.dataVencimento) })));
  }

  private parcelas({ descricao, valor, dataVencimento }: Primeira): Parcela[] {
    const { quantidade, frequencia } = this.controls;
    if (this.disabled || quantidade.invalid || !quantidade.value || valor === null || !dataVencimento) return [];
    const primeira = { descricao, valor, dataVencimento: diaEm(dataVencimento.toDate()) };
    return criarRecorrencia(primeira, { quantidade: quantidade.value, frequencia: frequencia.value });
  }
}

function criarCampos() {
  return {
    /** Left empty, nothing follows the first one. */
    quantidade: new FormControl<number | null>(1, [Validators.min(1), Validators.max(MAXIMO)]),
    frequencia: new FormControl<Frequencia>('mensal', { nonNullable: true }),
    copias: new FormArray<ReturnType<typeof criarCopia>>([]),
  };
}

function criarCopia() {
  return new FormGroup({
    descricao: new FormControl('', { nonNullable: true, validators: Validators.required }),
    dataVencimento: new FormControl<Timestamp | null>(null, Validators.required),
    valor: criarValor(),
  });
}
