/*
 * Reduces the finished orders of one day to a small record that can be stored and read in place of
 * them. The number and value of orders cover all that are passed, while kinds, promotions and
 * payment methods cover the paid ones alone. It keeps no state and relies on the caller to pass
 * only finished orders of a single day; an empty list gives zeros.
 */
import { TipoCartao } from '../../../app/core/business-document/local';
import { centavos, numero } from '../../../app/core/dinheiro';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { TipoPedido, type CartaoDoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto, type ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import {
  DO_FATURAMENTO,
  Faturamento,
  recebido,
  type ParteRecebida,
  type RespostaFaturamento,
} from '../../../app/reports/faturamento';
import type { Stored } from '../frame/plain-values';

/** What the finished orders of a day add up to. */
export interface VendasDoDia {
  pedidos: number;
  /** In cents, as every sum but `pagos`. */
  faturamento: number;
  /** Of those that are paid, as all that follows. */
  pagos: RespostaFaturamento;
  tipos: { entrega: number; retirar: number; retirarSemCadastro: number; consumo: number };
  promocao: number;
  /** Without what was owed: that comes in on the day on which it is paid. */
  formas: ParteRecebida[];
}

/** The members of an order that count. */
export const DAS_VENDAS = [...DO_FATURAMENTO, 'pago', 'cliente', 'cartaoPagamento', 'produtos'] as const;
/**
 * Built from the same list that tells the query what to read, so code that uses a member outside
 * it does not compile.
 */
type Venda = Stored<Pick<Pedido, (typeof DAS_VENDAS)[number]>>;

const CARTAO_NO_APP: Record<CartaoDoPedido['tipo'], TipoCartao | undefined> = {
  CREDITO: TipoCartao.Credito,
  DEBITO: TipoCartao.Debito,
  VOUCHER: undefined,
};

export function vendasDoDia(finalizados: Venda[]): VendasDoDia {
  const pagos = finalizados.filter(({ pago }) => pago);
  const tipos = { entrega: 0, retirar: 0, retirarSemCadastro: 0, consumo: 0 };
  const formas = new Map<string, ParteRecebida>();
  for (const venda of pagos) {
    const tipo = tipoDa(venda);
    // An order of no known kind is in none of these sums but still counts in `faturamento` and
    // `pagos`, so the kinds may add up to less.
    if (tipo) tipos[tipo] += centavos(venda.valor_total);
    for (const parte of recebido(venda).filter(({ divida }) => !divida)) {
      const { fp, valor } = parte;
      // The card noted on the order fills in only where the part names none. A voucher has no
      // counterpart and stays undefined.
      const tipoCartao = parte.tipoCartao ?? (venda.cartaoPagamento && CARTAO_NO_APP[venda.cartaoPagamento.tipo]);
      const chave = `${fp}/${tipoCartao}`;
      // Parts with the same method and card type merge: Pix for 300 and then for 3010 cents leaves
      // one entry of 3310.
      formas.set(chave, { fp, tipoCartao, valor: valor + (formas.get(chave)?.valor ?? 0) });
    }
  }
  return {
    pedidos: finalizados.length,
    faturamento: somar(finalizados, ({ valor_total }) => centavos(valor_total)),
    pagos: new Faturamento().somar(pagos).resposta(),
    tipos,
    promocao: somar(pagos, ({ produtos }) => somar(produtos ?? [], descontoDaPromocao)),
    formas: [...formas.values()],
  };
}

function tipoDa({ tipo, cliente }: Venda): keyof VendasDoDia['tipos'] | undefined {
  switch (tipo) {
    case TipoPedido.entregar:
      return 'entrega';
    case TipoPedido.consumir:
      return 'consumo';
    case TipoPedido.levar:
      // A customer who is only a name, as one written down at the counter, has no key and counts
      // as not registered.
      return chaveDoCliente(cliente) ? 'retirar' : 'retirarSemCadastro';
    default:
      return undefined;
  }
}

/** What the line would have cost more at the regular price. Rewards cost nothing anyway. */
function descontoDaPromocao(linha: Stored<ProdutoPedido>): number {
  const { produto, qnt = 0, peso, qntResgatado = 0, statusProduto } = linha;
  const { precoOriginal, precoInicial } = produto ?? {};
  if (!precoOriginal || precoInicial === undefined || statusProduto === StatusProduto.cancelado) return 0;
  // Of 3 units with 1 redeemed, 2 count. A line sold by weight counts in full or, once redeemed,
  // not at all.
  const quantidade = peso ? (qntResgatado ? 0 : peso) : qnt - qntResgatado;
  // From '40,00' down to 30 for 2 units gives 2000 cents. A line sold above its regular price
  // gives 0, so it takes nothing from the discounts of the others.
  return Math.max(0, Math.round((numero(precoOriginal) - precoInicial) * quantidade * 100));
}

function somar<T>(itens: T[], valor: (item: T) => number): number {
  return itens.reduce((soma, item) => soma + valor(item), 0);
}
