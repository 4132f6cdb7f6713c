/*
 * Turns the loyalty situation of an order into the lines of its summary, without state or side
 * effects. An order that reaches the minimum, or already has a discount, is told what it gains or
 * why it gains nothing; one below it may be told what is missing. These two never appear together,
 * but a redemption is announced after either.
 */
import type { Fidelidade } from '../core/business-document/fidelidade';
import { dinheiro } from '../core/dinheiro';
import { quantos } from '../core/quantos';

/** What the summary says about loyalty; `forte` begins or marks a line. */
export interface LinhaDaFidelidade {
  titulo?: boolean;
  texto: string;
}

export interface SituacaoDaFidelidade {
  programa: Fidelidade;
  cashback: boolean;
  /** The order is large enough for the programme. */
  valorMinimo: boolean;
  desconto: number;
  pontosReceber: number;
  produtosAcumulados: number;
  produtosResgatados: number;
  faltamProdutos: number;
  temCupom: boolean;
  temPromocao: boolean;
  temLinhas: boolean;
}

/** The lines about loyalty in the summary of an order, in the order in which they are read. */
export function resumoDaFidelidade(situacao: SituacaoDaFidelidade): LinhaDaFidelidade[] {
  const { programa, valorMinimo, desconto, produtosResgatados, temLinhas } = situacao;
  const linhas = valorMinimo || desconto ? doPedido(situacao) : [];
  // The hint to buy more is left out for an empty order, a programme that is off, or an order that
  // redeems products.
  const longe = !valorMinimo && !desconto && programa.on && temLinhas && !produtosResgatados;
  return [
    ...linhas,
    ...(longe ? oQueFalta(situacao) : []),
    ...(produtosResgatados ? [titulo(`você está resgatando ${quantos(produtosResgatados, 'produto')}`)] : []),
  ];
}

function doPedido(situacao: SituacaoDaFidelidade): LinhaDaFidelidade[] {
  const { programa, cashback, desconto, pontosReceber, produtosAcumulados, produtosResgatados } = situacao;
  const { temCupom, temPromocao, faltamProdutos } = situacao;
  const recusaCupom = temCupom && !programa.onCupom;
  const recusaPromocao = temPromocao && !programa.aceitaPromocao;
  // An order that redeems products accumulates none, and a refused coupon or promotion stops it as
  // well. This one flag governs both the title and the closing promise, so neither can outlive a
  // refusal.
  const acumula = produtosAcumulados > 0 && !produtosResgatados && !recusaCupom && !recusaPromocao;
  const linhas: LinhaDaFidelidade[] = [];
  if (desconto) linhas.push(titulo(`você ganhou um desconto de ${dinheiro(desconto)}`));
  // A discount takes the place of the titles about points and products, so at most one of them
  // tells of a gain unless both points and products are due.
  if (!desconto && pontosReceber) linhas.push(titulo(`você vai ganhar ${quantos(pontosReceber, 'ponto')}`));
  if (!desconto && acumula) linhas.push(titulo(`você vai acumular ${quantos(produtosAcumulados, 'produto')}`));
  // The coupon goes first: with both refused, only its reason is given.
  if (recusaCupom) {
    const oQue = cashback ? 'ganhar pontos na' : 'acumular produtos na';
    linhas.push({ texto: `Não vai ${oQue} fidelidade, pois está utilizando cupom` });
  } else if (recusaPromocao) {
    linhas.push({ texto: 'Não vai ganhar fidelidade, pois está comprando uma promoção' });
  }
  if (acumula) {
    // Zero missing products means the next order can redeem one; otherwise the number still to go
    // is named.
    const texto = faltamProdutos
      ? `Falta ${faltamProdutos} produtos do programa de fidelidade para poder ganhar 1 produto`
      : 'Você vai poder resgatar um produto no seu próximo pedido!';
    linhas.push({ texto });
  }
  return linhas;
}

function oQueFalta({ programa, cashback }: SituacaoDaFidelidade): LinhaDaFidelidade[] {
  const paraQue = cashback ? 'ganhar os pontos' : 'acumular produtos comprados';
  // The minimum is followed by the note on delivery only when the programme does not count the
  // fee.
  return [
    titulo(`para ${paraQue}, compre no mínimo ${dinheiro(programa.valMin)}`),
    ...(programa.aceitaTaxaEntrega ? [] : [{ texto: 'O valor da entrega não está incluso!' }]),
  ];
}

function titulo(texto: string): LinhaDaFidelidade {
  return { titulo: true, texto };
}
