/*
 * Words single fields of a coupon for display, with a text of its own where the validity or the
 * number of uses is missing.
 */
import { dinheiro } from '../core/dinheiro';
import { numeroLegivel } from '../core/numero-legivel';
import { dataLegivel } from '../core/time/calendario';
import { TipoCupom, TipoValorCupom, type Cupom } from './cupom';

/** What a coupon gives: "10%", or "R$ 5,00". */
export function valorDoCupom({ tipoValor, valorDesconto }: Pick<Cupom, 'tipoValor' | 'valorDesconto'>): string {
  // Whatever is not a percentage is written as money, a missing kind included. A percentage
  // without a value counts as 0.
  return tipoValor === TipoValorCupom.pct ? `${numeroLegivel(valorDesconto ?? 0)}%` : dinheiro(valorDesconto);
}

export function validadeDoCupom({ validade }: Pick<Cupom, 'validade'>): string {
  return dataLegivel(validade) || 'não configurado';
}

export function usoDoCupom({ qntUtilizado }: Pick<Cupom, 'qntUtilizado'>): string {
  // Zero uses and a missing count read the same.
  return qntUtilizado ? `${qntUtilizado} cliente(s)` : 'nenhum cliente utilizou';
}

export function nomeDoCupom({ tipo, codigo }: Pick<Cupom, 'tipo' | 'codigo'>): string {
  return tipo === TipoCupom.auto ? 'Desconto Automático' : `Código: ${codigo}`;
}
