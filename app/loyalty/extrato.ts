import type { Timestamp } from 'firebase/firestore';
import type { PontoFidelidade } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { Recusa } from '../core/recusa';
import type { Pedido } from '../orders/record/pedido';
import { devolver, type Conta, type ContaCompleta } from './conta';
import { pontosCobrem, pontosDoDesconto, pontosUsaveis } from './pontos';
import { custoDasRecompensas, recompensasDisponiveis, unidadesResgatadas } from './recompensas';

/**
 * Takes out of the account what an order costs there, in place of what it had taken before: points for its discount, and
 * products for its rewards.
 */
export function cobrarPedido(conta: Conta, pedido: Pedido, programa: Fidelidade, data: Timestamp): ContaCompleta {
  const antes = devolver(conta, pedido.id!, programa);
  return tirarRecompensas(pedido.desc ? tirarPontos(antes, pedido, programa, data) : antes, pedido, programa, data);
}

function tirarPontos(conta: ContaCompleta, pedido: Pedido, programa: Fidelidade, data: Timestamp): ContaCompleta {
  const valor = pedido.desc!;
  if (!pontosCobrem(programa, conta.score, valor)) throw new Recusa('Os seus pontos já foram utilizados.');
  // What the discount costs was told before it made the order smaller. It costs at least what it is worth.
  const semDesconto = { ...pedido, valor_total: pedido.valor_total + valor };
  const utilizou = Math.max(pontosUsaveis(programa, semDesconto, conta.score), pontosDoDesconto(programa, valor));
  const entrada: PontoFidelidade = { pedido: pedido.id, data, utilizou, valor, score: conta.score };
  return { ...conta, pontos: [...conta.pontos, entrada], score: Math.max(conta.score - utilizou, 0) };
}

function tirarRecompensas(
  conta: ContaCompleta,
  { id: pedido, produtos }: Pedido,
  programa: Fidelidade,
  data: Timestamp,
): ContaCompleta {
  const unidades = unidadesResgatadas(produtos);
  if (unidades > recompensasDisponiveis(programa, conta)) {
    throw new Recusa('Acabou a quantidade disponível para resgate');
  }
  const custou = custoDasRecompensas(programa, unidades);
  const entradas = produtos
    .filter(({ qntResgatado }) => qntResgatado)
    .map(({ id, produto, qntResgatado }): PontoFidelidade => ({
      pedido,
      data,
      utilizou: qntResgatado,
      score: conta.scoreProdutos,
      resgatouProduto: true,
      custou,
      produtoId: id,
      nomeProduto: produto.nome,
      quantidade: qntResgatado,
    }));
  const scoreProdutos = Math.max(conta.scoreProdutos - custou, 0);
  return { ...conta, pontos: [...conta.pontos, ...entradas], scoreProdutos };
}
