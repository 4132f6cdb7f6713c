import { Medida, type Produto } from '../../catalog/produto';
import { centavos, decimal, numero } from '../../core/dinheiro';
import type { ItemNotaFiscal } from '../nota-fiscal';

/** One unit or one kilogram of a product, as the receipt keeps it. */
export function novaLinha(produto: Produto): ItemNotaFiscal {
  const { id, nome, preco, categoria, codigoInterno = null, medida, minPeso, maxPeso } = produto;
  // What is priced by its choices has no price of its own, and somebody has to say one.
  const copia = { id, nome, preco: numero(preco) ? preco : null, categoria, codigoInterno, medida };
  return medida === Medida.unidade
    ? comValor({ qnt: 1, valor: 0, produto: copia })
    : comValor({ peso: 1, valor: 0, produto: { ...copia, minPeso, maxPeso } });
}

export function comQuantidade(linha: ItemNotaFiscal, quantidade: number): ItemNotaFiscal {
  return comValor(linha.peso ? { ...linha, peso: quantidade } : { ...linha, qnt: quantidade });
}

export function comPreco(linha: ItemNotaFiscal, preco: string | null): ItemNotaFiscal {
  return comValor({ ...linha, produto: { ...linha.produto, preco } });
}

/** It may be nothing, such as that of a gift. */
export function temPreco({ produto }: ItemNotaFiscal): boolean {
  return Boolean(produto.preco);
}

/** Added up anew from its parts, in whole cents; below 0 when the discount is larger than what it is for. */
export function totalDaNota(linhas: ItemNotaFiscal[], valorEntrega: number | null, desconto: number | null): number {
  const soma = linhas.reduce((total, { valor }) => total + centavos(valor), 0);
  return (soma + centavos(valorEntrega) - centavos(desconto)) / 100;
}

function comValor(linha: ItemNotaFiscal): ItemNotaFiscal {
  return { ...linha, valor: decimal(numero(linha.produto.preco) * (linha.peso ?? linha.qnt ?? 1)) };
}
