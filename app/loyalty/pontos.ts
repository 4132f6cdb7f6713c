import type { Usuario } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { centavos, numero } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';

type Programa = Fidelidade | null | undefined;
type Compra = Pick<Pedido, 'valor_total' | 'valor_entrega' | 'produtos' | 'cupomId' | 'cliente'>;

/** The business can leave companies and single customers out of its programme. */
export function foraDoPrograma(fidelidade: Programa, cliente: Usuario | null | undefined): boolean {
  return Boolean((fidelidade?.desativarCnpj && cliente?.cnpj) || cliente?.fidelidadeBloqueada);
}

/** The part of the order's total that counts. */
export function totalFidelidade(fidelidade: Programa, { valor_total, valor_entrega }: Compra): number {
  const taxa = valor_entrega && !fidelidade?.aceitaTaxaEntrega ? valor_entrega : 0;
  return centavos(valor_total - taxa) / 100;
}

export function atingeMinimo(fidelidade: Programa, pedido: Compra): boolean {
  if (!pedido.cliente || !fidelidade?.on) return false;
  return centavos(totalFidelidade(fidelidade, pedido)) >= centavos(fidelidade.valMin);
}

/** Whole points for an amount: R$ 95,00 at R$ 10,00 a point are 9. */
export function pontosPorValor(total: number, valorDoPonto: number): number {
  return valorDoPonto > 0 ? Math.max(Math.floor(centavos(total) / centavos(valorDoPonto)), 0) : 0;
}

/** Whether so many points are worth the discount. It was worked out from the balance, so it may differ by a cent. */
export function pontosCobrem({ descPt }: Fidelidade, pontos: number, desconto: number): boolean {
  return pontos * numero(descPt) >= desconto - 0.01;
}

/** The fewest points that are worth the discount. */
export function pontosDoDesconto({ descPt }: Fidelidade, desconto: number): number {
  return desconto > 0 ? Math.ceil((desconto - 0.01) / numero(descPt)) : 0;
}

/** Points that the order earns. */
export function pontosGanhos(fidelidade: Programa, pedido: Compra): number {
  if (!participa(fidelidade, pedido) || !atingeMinimo(fidelidade, pedido)) return 0;
  return pontosPorValor(totalFidelidade(fidelidade, pedido), numero(fidelidade.valPto));
}

/** Points that the order may spend of a balance: at most the limit, or as many as it earns itself. */
export function pontosUsaveis(fidelidade: Programa, pedido: Compra, saldo: number): number {
  if (!fidelidade || recusaPromocoes(fidelidade, pedido)) return 0;
  const limite = Number(fidelidade.limDes ?? 0);
  const minimo = Number(fidelidade.minPto ?? 0);
  const ganhos = pontosGanhos(fidelidade, pedido);
  if (ganhos > minimo && saldo > minimo && ganhos > limite && ganhos < saldo) return ganhos;
  return Math.max(Math.min(limite, saldo), 0);
}

/** Discount in reais that the order gets for a balance. It is not rounded. */
export function descontoDosPontos(fidelidade: Programa, pedido: Compra, saldo: number): number {
  if (!participa(fidelidade, pedido) || !atingeMinimo(fidelidade, pedido)) return 0;
  if (saldo < Number(fidelidade.minPto ?? 0)) return 0;
  const desconto = pontosUsaveis(fidelidade, pedido, saldo) * numero(fidelidade.descPt);
  return Math.min(desconto, totalFidelidade(fidelidade, pedido));
}

/**
 * Whether an order with this coupon and these promotions earns or spends anything. Where products are collected, a
 * promotion leaves out only itself.
 */
export function participa(fidelidade: Programa, pedido: Compra): fidelidade is Fidelidade {
  const comCupom = fidelidade?.onCupom || !pedido.cupomId;
  return Boolean(fidelidade && comCupom && (fidelidade.tipo === 'produto' || !recusaPromocoes(fidelidade, pedido)));
}

function recusaPromocoes({ aceitaPromocao }: Fidelidade, { produtos }: Compra): boolean {
  return !aceitaPromocao && (produtos ?? []).some(({ produto }) => produto.isPromocao);
}
