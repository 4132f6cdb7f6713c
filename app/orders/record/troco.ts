import { FormaPagamentoTipo } from '../../core/business-document/local';
import { centavos, numero } from '../../core/dinheiro';
import { jaPago } from './partes-pagas';
import type { Pedido } from './pedido';

type Conta = Pick<Pedido, 'forma_pagamento' | 'troco' | 'valor_total' | 'partesPagas'>;

/** What the customer gets back for the cash that he hands over; null when he has not said how much that is. */
export function trocoDoCliente({ forma_pagamento, troco, valor_total, partesPagas }: Conta): number | null {
  const emDinheiro = forma_pagamento === FormaPagamentoTipo.dinheiro && numero(troco) > 0;
  return emDinheiro ? (centavos(troco) + centavos(jaPago({ partesPagas })) - centavos(valor_total)) / 100 : null;
}

/** The cash does not pay for the order. */
export function trocoInvalido(conta: Conta): boolean {
  return (trocoDoCliente(conta) ?? 0) < 0;
}

/** The deliverers do not carry that much. */
export function trocoSuperior(conta: Conta, trocoMaximo: string | number | null | undefined): boolean {
  return Boolean(trocoMaximo) && (trocoDoCliente(conta) ?? 0) > numero(trocoMaximo);
}
