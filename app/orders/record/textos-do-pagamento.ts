/*
 * Turns the way an order is paid into the words shown for it, with the fixed wording in two lookup
 * tables and no state of its own.
 */
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { dinheiro } from '../../core/dinheiro';
import type { CartaoDoPedido, FormaPagamentoPedido } from './pedido';

const FORMAS: Partial<Record<FormaPagamentoTipo, string>> = {
  [FormaPagamentoTipo.pix]: 'Chave PIX',
  [FormaPagamentoTipo.pixOnline]: 'Transferência por PIX',
  [FormaPagamentoTipo.online]: 'Pagamento pelo app',
};

const CARTOES: Record<CartaoDoPedido['tipo'], string> = {
  CREDITO: 'Cartão de crédito',
  DEBITO: 'Cartão de débito',
  VOUCHER: 'Voucher',
};

export function exibirFormaPagamento(forma: FormaPagamentoTipo): string {
  // A form that has no entry in FORMAS is shown by its own value.
  return FORMAS[forma] ?? forma;
}

/** One part of a split payment: "Maquininha de cartão - Débito - R$ 30,00". */
export function parteDoPagamento({ fp, chavePix, tipoCartao, valor }: FormaPagamentoPedido): string {
  // Missing parts drop out before the joining, so no stray dash is left.
  return [fp, chavePix, tipoCartao, dinheiro(valor)].filter(Boolean).join(' - ');
}

function getTipoCartao({ tipo }: CartaoDoPedido): string {
  // For a type outside the table the text is empty, and the trim in cartaoOnline takes away the
  // leading blank.
  return CARTOES[tipo] ?? '';
}

/** "Cartão de crédito Visa final 1111" */
export function cartaoOnline(cartao: CartaoDoPedido): string | undefined {
  return cartao.descricao ? `${getTipoCartao(cartao)} ${cartao.descricao}`.trim() : undefined;
}
