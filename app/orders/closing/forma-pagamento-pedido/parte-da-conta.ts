import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { decimal, numero } from '../../../core/dinheiro';
import type { FormaPagamentoPedido } from '../../record/pedido';

const { maquininha, pix } = FormaPagamentoTipo;

/** A part of the bill as it is typed in. */
export interface ParteDigitada {
  fp: FormaPagamentoTipo | null;
  valor: string | number | null;
  tipoCartao?: string | null;
  chavePix?: string | null;
}

/** With only what belongs to its way of payment. */
export function parteDaConta({ fp, valor, tipoCartao, chavePix }: ParteDigitada): FormaPagamentoPedido {
  return {
    fp: fp!,
    valor: numero(valor),
    ...(fp === maquininha && { tipoCartao }),
    ...(fp === pix && { chavePix }),
  };
}

/** A part of an earlier split, to go on with. A business with one PIX key has received it there. */
export function parteDeAntes(parte: FormaPagamentoPedido, chaves: string[]): FormaPagamentoPedido {
  return parteDaConta({
    ...parte,
    valor: Math.max(decimal(parte.valor), 0),
    chavePix: chaveUnica(parte, chaves),
  });
}

export function chaveUnica({ chavePix }: Pick<ParteDigitada, 'chavePix'>, chaves: string[]): string | null {
  return chavePix || (chaves.length === 1 ? chaves[0]! : null);
}

/** The parts with the share that each has in the bill. */
export function comPercentual(partes: FormaPagamentoPedido[], total: number): FormaPagamentoPedido[] {
  return partes.map((parte) => ({ ...parte, percentual: (parte.valor / total) * 100 }));
}
