import type { PontoFidelidade, Usuario } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { custoDasRecompensas } from './recompensas';

export type Conta = Pick<Usuario, 'pontos' | 'score' | 'scoreProdutos'>;
/** A customer's ledger with both balances. */
export type ContaCompleta = { [Membro in keyof Conta]-?: NonNullable<Conta[Membro]> };
type Programa = Pick<Fidelidade, 'qntProdutos' | 'qntProdutosParaGanhar'>;

export function contaCompleta<Entrada extends PontoFidelidade>({
  pontos,
  score,
  scoreProdutos,
}: Omit<Conta, 'pontos'> & { pontos?: Entrada[] | null }) {
  return { pontos: pontos ?? [], score: score ?? 0, scoreProdutos: scoreProdutos ?? 0 };
}

/** The account as if the order had spent nothing. One that names no order is left as it is. */
export function devolver(conta: Conta, pedido: string, programa: Programa): ContaCompleta {
  const { pontos, score, scoreProdutos } = contaCompleta(conta);
  const gastos = pontos.filter((entrada) => pedido && gastoDe(pedido, entrada));
  const somar = (entradas: PontoFidelidade[]) => entradas.reduce((soma, { utilizou }) => soma + (utilizou ?? 0), 0);
  const resgates = gastos.filter(({ resgatouProduto }) => resgatouProduto);
  return {
    pontos: pontos.filter((entrada) => !gastos.includes(entrada)),
    score: score + somar(gastos.filter(({ resgatouProduto }) => !resgatouProduto)),
    // The programme may ask for more since, or for less.
    scoreProdutos: scoreProdutos + (resgates[0]?.custou ?? custoDasRecompensas(programa, somar(resgates))),
  };
}

export function gastoDe(pedido: string, entrada: PontoFidelidade): boolean {
  return entrada.pedido === pedido && !entrada.ganho;
}
