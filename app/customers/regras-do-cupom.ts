import { centavos, decimal } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';
import { TipoValorCupom, type Cupom } from './cupom';

type Total = Pick<Pedido, 'valor_total' | 'valor_entrega'>;

export interface DescontoDoCupom {
  /** What the coupon gives, not rounded. */
  desconto: number;
  /** The order's total with it. */
  total: number;
  /** What it really took off the total: less than `desconto` when there was less to take. */
  reducao: number;
}

/** The total that the coupon applies to, of an order that carries no coupon discount yet. */
function totalParaCupom(pedido: Total, cupom: Cupom): number {
  return decimal(pedido.valor_total - taxaForaDoCupom(pedido, cupom));
}

/** The part of the fee that the coupon leaves to be paid. Points may have paid for some of it. */
function taxaForaDoCupom({ valor_total, valor_entrega }: Total, { incluiValorEntrega }: Cupom): number {
  return incluiValorEntrega === false ? Math.min(Math.max(valor_entrega || 0, 0), valor_total) : 0;
}

/** Undefined for a coupon that gives nothing. */
export function descontarCupom(pedido: Total, cupom: Cupom): DescontoDoCupom | undefined {
  const { valorDesconto, tipoValor } = cupom;
  if (!valorDesconto || !tipoValor) return undefined;
  const desconto =
    tipoValor === TipoValorCupom.pct ? (totalParaCupom(pedido, cupom) * valorDesconto) / 100 : valorDesconto;
  const total = decimal(Math.max(pedido.valor_total - desconto, taxaForaDoCupom(pedido, cupom)));
  return { desconto, total, reducao: decimal(pedido.valor_total - total) };
}

/** The order is too small. `reducao` is what the coupon has already taken off its total. */
export function abaixoDoMinimo(pedido: Total, cupom: Cupom, reducao = 0): boolean {
  const total = totalParaCupom({ ...pedido, valor_total: pedido.valor_total + reducao }, cupom);
  return centavos(total) < centavos(cupom.valorMinimo);
}

/** The coupon does not go together with the promotions in the order. */
export function recusaPromocao({ produtos }: Pick<Pedido, 'produtos'>, { aceitaPromocao }: Cupom): boolean {
  return aceitaPromocao === false && produtos.some(({ produto }) => produto.isPromocao);
}

/** Everybody together, or this customer, has used it as often as it allows. */
export function limiteAlcancado(
  { limiteUso, limiteUsoCliente, qntUtilizado }: Pick<Cupom, 'limiteUso' | 'limiteUsoCliente' | 'qntUtilizado'>,
  usosDoCliente: number,
): boolean {
  const alcancado = (limite: number | null, usos: number) => Number(limite) > 0 && Number(usos) >= Number(limite);
  return alcancado(limiteUso, qntUtilizado ?? 0) || alcancado(limiteUsoCliente, usosDoCliente);
}

/** `primeiroPedido` is the customer's earliest order, which may be the one being built. */
export function exigePrimeiraCompra(
  { primeiraCompra }: Cupom,
  pedidoId: string | undefined,
  primeiroPedido: Pick<Pedido, 'id'> | null | undefined,
): boolean {
  return primeiraCompra && Boolean(primeiroPedido) && (!pedidoId || primeiroPedido!.id !== pedidoId);
}

/** `hoje` as "YYYY-MM-DD". The last day still counts. */
export function expirou({ validade }: Pick<Cupom, 'validade'>, hoje: string): boolean {
  return Boolean(validade) && validade!.slice(0, 10) < hoje;
}

/** The coupon of that code, in whatever case it was typed; one written exactly so comes first. */
export function encontrarPorCodigo<C extends Pick<Cupom, 'codigo'>>(cupons: C[], digitado: string): C | undefined {
  // Phones put a blank behind a word that they have suggested.
  const procurado = digitado.trim();
  const mesmo = cupons.find(({ codigo }) => codigo && codigo === procurado);
  return mesmo ?? cupons.find(({ codigo }) => codigo && codigo.toLowerCase() === procurado.toLowerCase());
}
