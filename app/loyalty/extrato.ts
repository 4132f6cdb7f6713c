import type { Timestamp } from 'firebase/firestore';
import type { PontoFidelidade } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { Recusa } from '../core/recusa';
import type { Pedido } from '../orders/record/pedido';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { devolver, type Conta, type ContaCompleta } from './conta';
import { pontosCobrem, pontosDoDesconto, pontosUsaveis } from './pontos';
import { custoDasRecompensas, recompensasDisponiveis, unidadesResgatadas } from './recompensas';

/** Spends points for the discount of an order. Spending again for the same order replaces what it spent before. */
export function gastarPontos(conta: Conta, pedido: Pedido, programa: Fidelidade, data: Timestamp): ContaCompleta {
  const antes = devolver(conta, pedido.id!, programa);
  const valor = pedido.desc ?? 0;
  // The discount was worked out from a balance that may have been spent on another device since.
  if (!pontosCobrem(programa, antes.score, valor)) {
    throw new Recusa('Os seus pontos já foram utilizados.');
  }
  // The total may have changed since the discount was worked out. It costs at least what it is worth.
  const utilizou = Math.max(pontosUsaveis(programa, pedido, antes.score), pontosDoDesconto(programa, valor));
  const entrada: PontoFidelidade = { pedido: pedido.id, data, utilizou, valor, score: antes.score };
  return { ...antes, pontos: [...antes.pontos, entrada], score: Math.max(antes.score - utilizou, 0) };
}

/** Takes the rewards of an order out of the account, in place of those that it had taken before. */
export function resgatar(
  conta: Conta,
  pedido: string,
  linhas: Pick<ProdutoPedido, 'id' | 'produto' | 'qntResgatado' | 'qnt'>[],
  programa: Fidelidade,
  data: Timestamp,
): ContaCompleta {
  const antes = devolver(conta, pedido, programa);
  const unidades = unidadesResgatadas(linhas);
  if (unidades > recompensasDisponiveis(programa, antes)) {
    throw new Recusa('Acabou a quantidade disponível para resgate');
  }
  const entradas = linhas
    .filter(({ qntResgatado }) => qntResgatado)
    .map(({ id, produto, qntResgatado }): PontoFidelidade => ({
      pedido,
      data,
      utilizou: qntResgatado,
      score: antes.scoreProdutos,
      resgatouProduto: true,
      produtoId: id,
      nomeProduto: produto.nome,
      quantidade: qntResgatado,
    }));
  const scoreProdutos = Math.max(antes.scoreProdutos - custoDasRecompensas(programa, unidades), 0);
  return { ...antes, pontos: [...antes.pontos, ...entradas], scoreProdutos };
}
