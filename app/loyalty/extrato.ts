import type { Timestamp } from 'firebase/firestore';
import type { PontoFidelidade, ProdutosUsados } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { decimal } from '../core/dinheiro';
import { Recusa } from '../core/recusa';
import type { Pedido } from '../orders/record/pedido';
import { contaCompleta, devolver, gastoDe, type Conta, type ContaCompleta } from './conta';
import { pontosCobrem, pontosDoDesconto, pontosUsaveis } from './pontos';
import { produtosGuardados } from './produtos-guardados';
import { custoDasRecompensas, recompensasDisponiveis, unidadesResgatadas } from './recompensas';

/**
 * Takes out of the account what an order costs there, in place of what it had taken before: points for its discount, and
 * products for its rewards.
 */
export function cobrarPedido(conta: Conta, pedido: Pedido, programa: Fidelidade, data: Timestamp): ContaCompleta {
  const antes = devolver(conta, pedido.id!, programa);
  const gasto = conta.pontos?.find((entrada) => gastoDe(pedido.id!, entrada) && !entrada.resgatouProduto);
  const semPontos = pedido.desc ? tirarPontos(antes, pedido, programa, data, gasto) : antes;
  return tirarRecompensas(semPontos, pedido, programa, data, paraUsar(conta, pedido.id!));
}

function tirarPontos(
  conta: ContaCompleta,
  pedido: Pedido,
  programa: Fidelidade,
  data: Timestamp,
  gasto: PontoFidelidade | undefined,
): ContaCompleta {
  const valor = pedido.desc!;
  const utilizou = parteDoGasto(gasto, valor) ?? custoDoDesconto(conta, pedido, programa);
  const entrada: PontoFidelidade = { pedido: pedido.id, data, utilizou, valor, score: conta.score };
  return { ...conta, pontos: [...conta.pontos, entrada], score: Math.max(conta.score - utilizou, 0) };
}

/** Of a discount that has become smaller, as many points fewer, whatever the programme asks for by now. */
function parteDoGasto(gasto: PontoFidelidade | undefined, desconto: number): number | undefined {
  const { utilizou, valor } = gasto ?? {};
  return utilizou && valor && desconto < valor ? Math.ceil(decimal((utilizou * desconto) / valor)) : undefined;
}

function custoDoDesconto({ score }: ContaCompleta, pedido: Pedido, programa: Fidelidade): number {
  const valor = pedido.desc!;
  if (!pontosCobrem(programa, score, valor)) throw new Recusa('Os seus pontos já foram utilizados.');
  // What the discount costs was told before it made the order smaller. It costs at least what it is worth.
  const semDesconto = { ...pedido, valor_total: pedido.valor_total + valor };
  return Math.max(pontosUsaveis(programa, semDesconto, score), pontosDoDesconto(programa, valor));
}

function tirarRecompensas(
  conta: ContaCompleta,
  { id: pedido, produtos }: Pedido,
  programa: Fidelidade,
  data: Timestamp,
  guardados: ProdutosUsados[],
): ContaCompleta {
  const unidades = unidadesResgatadas(produtos);
  if (unidades > recompensasDisponiveis(programa, conta)) {
    throw new Recusa('Acabou a quantidade disponível para resgate');
  }
  const custou = custoDasRecompensas(programa, unidades);
  const entradas = produtos
    .filter(({ qntResgatado }) => qntResgatado)
    .map(({ id, produto, qntResgatado }, i): PontoFidelidade => ({
      pedido,
      data,
      utilizou: qntResgatado,
      score: conta.scoreProdutos,
      resgatouProduto: true,
      custou,
      ...(!i && { usados: usar(guardados, custou) }),
      produtoId: id,
      nomeProduto: produto.nome,
      quantidade: qntResgatado,
    }));
  const scoreProdutos = Math.max(conta.scoreProdutos - custou, 0);
  return { ...conta, pontos: [...conta.pontos, ...entradas], scoreProdutos };
}

/** Collected products in the order in which rewards take them: what the order has already it keeps, however old it is. */
function paraUsar(conta: Conta, pedido: string): ProdutosUsados[] {
  const { pontos, scoreProdutos } = contaCompleta(conta);
  const seus = pontos.flatMap((entrada) => (entrada.pedido === pedido ? (entrada.usados ?? []) : []));
  const outros = produtosGuardados(pontos, scoreProdutos).flatMap(({ entrada, guardados }) => {
    return entrada.pedido ? { pedido: entrada.pedido, produtoId: entrada.produtoId, quantos: guardados } : [];
  });
  return [...seus, ...outros];
}

function usar(produtos: ProdutosUsados[], quantos: number): ProdutosUsados[] {
  let faltam = quantos;
  const usados = produtos.map((usado) => {
    const tirados = Math.min(usado.quantos, faltam);
    faltam -= tirados;
    return { ...usado, quantos: tirados };
  });
  return usados.filter((usado) => usado.quantos);
}
