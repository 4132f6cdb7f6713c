import type { Local } from '../../../app/core/business-document/local';
import { centavos, numero } from '../../../app/core/dinheiro';
import { encerrado } from '../../../app/orders/movimentos';
import { atualizarConta, somar } from '../../../app/orders/record/conta-do-pedido';
import { CENTAVO, descontado } from '../../../app/orders/record/descontado';
import type { Pedido } from '../../../app/orders/record/pedido';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import { taxaDeConsumo } from '../../../app/orders/record/taxa-de-consumo';
import { isSameValue, type Stored } from '../frame/plain-values';
import { naMesa } from '../orders/com-a-loja';

type Guardado = Stored<Pedido>;

/**
 * Whoever changes an order reckons with the prices that it had. What its dishes cost more by now, or elsewhere, is no discount of
 * his: the bill goes with them, and he reads its new total.
 */
export function comNovosPrecos(after: Guardado, encareceu: number): Partial<Guardado> {
  if (!centavos(encareceu)) return {};
  return comServico({ ...after, valor_total: somar(after.valor_total, encareceu) });
}

/** Before they sit down, its guests are told of no service. Whoever brings them to a table would take it off. */
export function servicoDaEmpresa(
  before: Guardado | undefined,
  after: Guardado,
  { config }: Partial<Stored<Local>>,
): Partial<Guardado> {
  if (naMesa(after) || (before && naMesa(before))) return {};
  const { valorAcrescimo, acrescimoReais } = before ?? { valorAcrescimo: taxaDeConsumo(config), acrescimoReais: false };
  return { valorAcrescimo, acrescimoReais };
}

/**
 * What somebody puts onto a bill without a word is a surcharge. At an open table the service follows its rate, and there is no
 * other one: whoever changes the bill next would take that off in his own name.
 */
export function contaCerta(before: Guardado | undefined, conta: Guardado, novo: Partial<Guardado>): Partial<Guardado> {
  const [eram, sao] = [before, conta].map((pedido) => centavos(somaDasLinhas(pedido?.produtos)));
  const mudou = eram !== sao || ['tipo', 'valorAcrescimo', 'acrescimoReais'].some((campo) => campo in novo);
  const aMais = eram !== sao || 'valor_total' in novo || 'acrescimo' in novo ? -descontado(conta) : 0;
  const acrescimo = aMais > CENTAVO ? somar(conta.acrescimo, aMais) : conta.acrescimo;
  const digitou = !encerrado(conta) && !isSameValue(before?.acrescimo, acrescimo);
  if (naMesa(conta) && (mudou || digitou)) return comServico({ ...conta, acrescimo });
  return acrescimo === conta.acrescimo ? {} : { acrescimo };
}

/** The bill with the service as its rate says. Nothing is left to take off one that was given away. */
function comServico(conta: Guardado): Partial<Guardado> {
  const total = Math.max(numero(conta.valor_total), numero(conta.acrescimo));
  const { acrescimo, valor_total } = atualizarConta({ ...conta, valor_total: total } as Pedido);
  return { acrescimo, valor_total };
}
