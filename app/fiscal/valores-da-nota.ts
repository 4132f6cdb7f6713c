import { centavos } from '../core/dinheiro';
import { StatusNotaFiscal, type ItemNotaFiscal, type NotaFiscal } from './nota-fiscal';

/** An authorized receipt with the amounts that were declared: only what is issued on receipts counts. */
export function comValoresDeclarados<T extends NotaFiscal>(nota: T): T {
  if (nota.status !== StatusNotaFiscal.autorizado) return nota;
  const declarados = (nota.produtos ?? []).filter(({ produto }) => produto?.notaFiscal?.emiteNf);
  const produtos = dividirDesconto(centavos(nota.desconto) / 100, declarados);
  const linhas = produtos.reduce((soma, { valor }) => soma + centavos(valor), 0);
  const desconto = produtos.reduce((soma, linha) => soma + centavos(linha.desconto), 0);
  return {
    ...nota,
    produtos,
    desconto: desconto / 100,
    total: (linhas + centavos(nota.valorEntrega) - desconto) / 100,
  };
}

/** Splits a discount over the lines in whole reais. The first lines carry the odd ones, and the very first the cents. */
export function dividirDesconto(desconto: number, linhas: ItemNotaFiscal[]): ItemNotaFiscal[] {
  const reais = Math.floor(desconto);
  const base = Math.floor(reais / linhas.length);
  const resto = reais % linhas.length;
  return linhas.map((linha, i) => ({
    ...linha,
    desconto: base + (i < resto ? 1 : 0) + (i ? 0 : (centavos(desconto) - centavos(reais)) / 100),
  }));
}
