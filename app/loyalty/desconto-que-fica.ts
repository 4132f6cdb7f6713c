import type { Fidelidade } from '../core/business-document/fidelidade';
import { decimal, numero } from '../core/dinheiro';
import { linhasGuardadas } from '../orders/record/linhas-guardadas';
import type { Pedido } from '../orders/record/pedido';
import { somaDasLinhas } from '../orders/record/soma-das-linhas';
import { descontoDosPontos } from './pontos';

type Conta = Pick<Pedido, 'produtos' | 'valor_entrega'>;
type Programa = Fidelidade | null | undefined;

/**
 * What the points of an order still take off it once the staff has changed its lines or its fee: no more than the programme
 * gives for what is ordered by now, whatever the balance.
 */
export function descontoQueFica(
  programa: Programa,
  antes: Conta & Pick<Pedido, 'desc' | 'cupomId' | 'cliente'>,
  depois: Conta,
): number {
  const maximo = ({ produtos, valor_entrega }: Conta) => {
    // What the programme leaves out could have been ordered by itself, so it takes nothing from the rest.
    const contam = linhasGuardadas(produtos).filter(({ produto }) => programa?.aceitaPromocao || !produto.isPromocao);
    const taxa = numero(valor_entrega);
    const valor_total = somaDasLinhas(contam) + taxa;
    const pedido = { ...antes, produtos: contam, valor_entrega: taxa, valor_total };
    return decimal(descontoDosPontos(programa, pedido, Infinity));
  };
  const dado = numero(antes.desc);
  // Where the programme has other terms by now, or none, he keeps what he was promised.
  return maximo(antes) < dado ? dado : Math.min(dado, maximo(depois));
}
