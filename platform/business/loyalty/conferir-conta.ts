import type { PontoFidelidade } from '../../../app/accounts/usuario';
import { ehQuantia } from '../../../app/core/quantia';
import { contaCompleta, devolver, type Conta, type ContaCompleta } from '../../../app/loyalty/conta';
import { custoDasRecompensas } from '../../../app/loyalty/recompensas';

/** Nobody begins more orders at once. */
const MAIS_RASCUNHOS = 50;

interface Regras {
  programa: Parameters<typeof devolver>[2];
  /** Whether an order has been placed: then the back end alone sees to what it spends. */
  colocado: (pedido: string) => boolean;
}

/**
 * A customer's account after he has changed it himself. His app books what an order is going to spend, and gives it
 * back when the order comes to nothing; the balances follow from that, whatever he wrote into them. Undefined when he
 * spends more than he has, or on more orders than anybody begins.
 */
export function conferirConta(antes: Conta, depois: Conta, { programa, colocado }: Regras): ContaCompleta | undefined {
  const guardada = contaCompleta(antes);
  const deRascunho = (entrada: PontoFidelidade) => !entrada.ganho && !!entrada.pedido && !colocado(entrada.pedido);
  const enviados = (Array.isArray(depois.pontos) ? depois.pontos : []).filter(
    (entrada) => entrada && deRascunho(entrada) && ehQuantia(entrada.utilizou),
  );
  if (enviados.length > MAIS_RASCUNHOS) return undefined;
  const rascunhos = new Set(guardada.pontos.filter(deRascunho).map(({ pedido }) => pedido!));
  const livre = [...rascunhos].reduce((conta: ContaCompleta, pedido) => devolver(conta, pedido, programa), guardada);

  const gastos = Map.groupBy(enviados, ({ pedido }) => pedido!);
  const conta = [...gastos.values()].reduce((saldo, entradas) => {
    const soma = (resgate: boolean) =>
      entradas.reduce((total, { utilizou, resgatouProduto }) => {
        return total + (Boolean(resgatouProduto) === resgate ? utilizou! : 0);
      }, 0);
    return {
      pontos: [...saldo.pontos, ...entradas],
      score: saldo.score - soma(false),
      scoreProdutos: saldo.scoreProdutos - custoDasRecompensas(programa, soma(true)),
    };
  }, livre);
  return conta.score < 0 || conta.scoreProdutos < 0 ? undefined : conta;
}
