import { dinheiro, numero } from '../core/dinheiro';
import { numeroLegivel } from '../core/numero-legivel';
import { TipoValorCupom, type Cupom } from './cupom';

type Anunciado = Pick<Cupom, 'tipoValor' | 'valorDesconto' | 'primeiraCompra' | 'codigo' | 'valorMinimo' | 'validade'>;

/** What customers are told about a coupon whose business has written no text of its own. `hoje` as "YYYY-MM-DD". */
export function mensagemDoCupom(cupom: Anunciado, hoje: string): string {
  const { tipoValor, primeiraCompra, codigo, valorMinimo, validade } = cupom;
  const valorDesconto = cupom.valorDesconto ?? 0;
  return [
    'Você ganhou ',
    tipoValor === TipoValorCupom.pct ? `${numeroLegivel(valorDesconto)}%` : dinheiro(valorDesconto),
    ' de desconto',
    primeiraCompra ? ' no primeiro pedido' : '',
    codigo ? `, com o código ${codigo}` : '',
    '. Acesse o nosso app e aproveite.',
    numero(valorMinimo) ? ` Compre no mínimo ${dinheiro(valorMinimo)}. ` : ' ',
    validade === hoje ? 'Válido somente hoje!' : '',
  ].join('');
}
