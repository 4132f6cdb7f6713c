const numeros = new Intl.NumberFormat('pt-BR', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** What one unit of a stock item has cost: "1.234,50", or a dash where nobody said. */
export function textoPreco(preco: number | null): string {
  return preco ? numeros.format(preco) : '-';
}
