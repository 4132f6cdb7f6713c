import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import type { Insumo } from '../insumo';
import { OperacaoMovimentacao, type AlteracaoLote } from '../movimentacao';
import { lerQuantidade, quantidadeMinimaDe, textoQuantidade } from '../quantidade-estoque';

/** What all rows have in common. */
export interface Lote {
  /** What is on hand was counted; else something is moved. */
  contado: boolean;
  operacao: OperacaoMovimentacao | null;
  compra: boolean;
  /** No more may go out than there is. */
  limitado: boolean;
  observacao: string | null;
}

/** One stock item of a batch. */
export class LinhaDaAlteracao extends FormGroup<ReturnType<typeof criarCampos>> {
  constructor(readonly insumo: Insumo) {
    super(criarCampos(insumo));
  }

  /** Which fields count, and how much may be typed. */
  seguir({ contado, operacao, limitado }: Lote): void {
    const { quantidade, quantidadeFinal } = this.controls;
    const minimo = Validators.min(quantidadeMinimaDe(this.insumo.unidadeMedida));
    const saidaLimitada = limitado && operacao === OperacaoMovimentacao.SAIDA;
    const maximo: ValidatorFn[] = saidaLimitada ? [Validators.max(this.insumo.quantidade)] : [];
    quantidade.setValidators(contado ? null : [Validators.required, minimo, ...maximo]);
    // What is not there and is left as it is would keep everything else from being saved.
    const minimoContado: ValidatorFn = (controle) => (controle.dirty ? minimo(controle) : null);
    quantidadeFinal.setValidators(contado ? [Validators.required, minimoContado] : null);
    quantidade.updateValueAndValidity();
    quantidadeFinal.updateValueAndValidity();
  }

  /** What will be on hand after what was typed. */
  previsao(operacao: OperacaoMovimentacao | null): string {
    const { quantidade, unidadeMedida } = this.insumo;
    const movida = lerQuantidade(this.controls.quantidade.value, unidadeMedida);
    const sinal = operacao === OperacaoMovimentacao.SAIDA ? -1 : 1;
    return textoQuantidade(quantidade + sinal * movida, unidadeMedida);
  }

  ler({ contado, compra, observacao }: Lote): AlteracaoLote {
    const { quantidade, quantidadeFinal, precoCusto } = this.getRawValue();
    const { id, unidadeMedida } = this.insumo;
    return {
      insumoId: id,
      quantidade: contado ? null : lerQuantidade(quantidade, unidadeMedida),
      quantidadeFinal: contado ? lerQuantidade(quantidadeFinal, unidadeMedida) : null,
      precoCusto: (!contado && compra && precoCusto) || null,
      observacao,
    };
  }
}

function criarCampos({ quantidade }: Insumo) {
  return {
    quantidade: new FormControl<number | null>(null),
    // What is below zero has to be counted.
    quantidadeFinal: new FormControl<number | null>(quantidade < 0 ? null : quantidade),
    precoCusto: new FormControl<number | null>(null),
  };
}
