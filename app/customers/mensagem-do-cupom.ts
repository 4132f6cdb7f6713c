import { dinheiro, numero } from '../core/dinheiro';
import type { Cupom } from './cupom';
import { valorDoCupom } from './textos-do-cupom';

export type Anunciado = Pick<
  Cupom,
  'tipoValor' | 'valorDesconto' | 'primeiraCompra' | 'codigo' | 'valorMinimo' | 'validade'
>;

/** What customers are told about a coupon whose business has written no text of its own. `hoje` as "YYYY-MM-DD". */
export function mensagemDoCupom(cupom: Anunciado, hoje: string): string {
  const { primeiraCompra, codigo, valorMinimo, validade } = cupom;
  return [
    'Você ganhou ',
    valorDoCupom(cupom),
    ' de desconto',
    primeiraCompra ? ' no primeiro pedido' : '',
    codigo ? `, com o código ${codigo}` : '',
    '. Acesse o nosso app e aproveite.',
    numero(valorMinimo) ? ` Compre no mínimo ${dinheiro(valorMinimo)}. ` : ' ',
    validade === hoje ? 'Válido somente hoje!' : '',
  ].join('');
}
