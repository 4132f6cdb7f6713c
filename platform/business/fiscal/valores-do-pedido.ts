import type { NotaFiscalProduto } from '../../../app/catalog/nota-fiscal-produto';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { repartir } from '../../../app/core/repartir';
import type { ItemNotaFiscal, NotaFiscal } from '../../../app/fiscal/nota-fiscal';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';

type Valores = Pick<Pedido, 'produtos' | 'valor_entrega' | 'acrescimo' | 'valor_total'>;

/**
 * What a receipt declares of an order. Its amounts add up to the order's total, to the cent: a surcharge is spread over
 * the lines, and whatever the customer did not pay for, by coupon, points or kindness, is the discount. A product that
 * is not issued on receipts takes its part of both with it.
 */
export function valoresDoPedido(
  { produtos, valor_entrega, acrescimo, valor_total }: Valores,
  codigosDe: (linha: ProdutoPedido) => NotaFiscalProduto | null | undefined,
): Pick<NotaFiscal, 'produtos' | 'valorEntrega' | 'desconto' | 'total'> {
  const vendidas = produtos.filter(({ valor }) => centavos(valor) > 0);
  const precos = vendidas.map(({ valor }) => centavos(valor));
  const entrega = centavos(valor_entrega);
  const bruto = somar(precos) + entrega;
  const aMais = Math.max(centavos(acrescimo), centavos(valor_total) - bruto);
  const partes = repartir(aMais, precos);
  const valores = precos.map((preco, i) => preco + partes[i]!);
  const descontos = repartir(bruto + aMais - centavos(valor_total), [...valores, entrega]);

  const linhas = vendidas.map((linha, i) => ({
    item: declarar(linha, valores[i]! / 100, codigosDe(linha)),
    desconto: descontos[i]!,
  }));
  const declaradas = linhas.filter(({ item }) => item.produto.notaFiscal?.emiteNf);
  if (!declaradas.length) throw new Recusa('Nenhum produto do pedido é emitido em nota fiscal.');
  const desconto = somar(declaradas.map((linha) => linha.desconto)) + descontos.at(-1)!;
  const total = somar(declaradas.map(({ item }) => centavos(item.valor))) + entrega - desconto;
  return {
    produtos: declaradas.map(({ item }) => item),
    valorEntrega: entrega / 100,
    desconto: desconto / 100,
    total: total / 100,
  };
}

function declarar(linha: ProdutoPedido, valor: number, codigos?: NotaFiscalProduto | null): ItemNotaFiscal {
  const { id, nome, preco, categoria, codigoInterno = null, medida } = linha.produto;
  if (!codigos) throw new Recusa(`Configure os dados fiscais de ${nome} ou da sua categoria.`);
  const quantidade = linha.peso ? { peso: linha.peso } : { qnt: linha.qnt ?? 1 };
  const produto = { id, nome, preco, categoria, codigoInterno, medida, notaFiscal: codigos };
  return { id: linha.id, ...quantidade, valor, produto };
}

function somar(valores: number[]): number {
  return valores.reduce((soma, valor) => soma + valor, 0);
}
