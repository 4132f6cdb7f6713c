import { centavos } from '../../core/dinheiro';
import { lerLinhas } from './ler-pedido';
import { SEM_VENDA, type Pedido } from './pedido';
import { StatusProduto } from './produto-pedido';

type Conta = Pick<Pedido, 'produtos'> & Partial<Pick<Pedido, 'status'>>;

interface Porcao {
  produto: string;
  unidades: number;
  /** Of one of them, in cents. */
  preco: number;
  /** When they were ordered. */
  momentos: number[];
}

/**
 * Less of a product, or something cheaper of it: what a business may guard with its password. Whoever has eaten the dear
 * one still has when two cheap ones stand in its place, or another one of the same price.
 */
export function tirouProduto(before: Conta, after: Conta): boolean {
  const [eram, sao] = [porcoes(before), porcoes(after)];
  return eram.some((porcao) => comoEsta(sao, porcao) < comoEsta(eram, porcao)) || fazDeNovo(eram, sao);
}

/**
 * At a table the kitchen makes what has a new time. Where more of a product has one than was added, something is gone that it
 * has made.
 */
function fazDeNovo(eram: Porcao[], sao: Porcao[]): boolean {
  return [...new Set(eram.map(({ produto }) => produto))].some((produto) => {
    const [antes, agora] = [eram, sao].map((todas) => todas.filter((porcao) => porcao.produto === produto));
    const conhecidos = new Set(antes!.flatMap(({ momentos }) => momentos));
    const novas = agora!.map(({ momentos, unidades }) => {
      const novos = momentos.filter((momento) => !conhecidos.has(momento)).length;
      // One time may be that of several units.
      return novos && novos === momentos.length ? unidades : novos;
    });
    return conhecidos.size > 0 && somar(novas) > somar(agora!.map(unidadesDe)) - somar(antes!.map(unidadesDe));
  });
}

function unidadesDe({ unidades }: Porcao): number {
  return unidades;
}

function somar(parcelas: number[]): number {
  return parcelas.reduce((soma, parcela) => soma + parcela, 0);
}

/** Units of the same product that cost as much, or more. Rounded, the price of one may miss it by a part of a cent. */
function comoEsta(porcoes: Porcao[], { produto, preco }: Porcao): number {
  return somar(porcoes.filter((outra) => outra.produto === produto && outra.preco > preco - 1).map(unidadesDe));
}

/** What is sold by weight counts once for each line. */
function porcoes({ produtos, status = null }: Conta): Porcao[] {
  return lerLinhas(produtos).flatMap(({ produto, qnt = 1, peso, valor, ps, statusProduto }) => {
    // A line that was called off is out, unless it was so with the whole order.
    if (statusProduto === StatusProduto.cancelado && !SEM_VENDA.includes(status)) return [];
    const unidades = (!peso && qnt) || 1;
    return { produto: produto.id, unidades, preco: centavos(valor) / unidades, momentos: ps.map(Number) };
  });
}
