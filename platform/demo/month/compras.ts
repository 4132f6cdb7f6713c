/*
 * Refills the stock from a fixed price list, supplier by supplier. For each product comprar
 * decides whether it runs short, records the purchase as a stock movement and answers its cost;
 * repor adds these up and books one paid expense per supplier through pagarCompra. Movements and
 * expenses both take their time from the business clock, so the caller sets it first.
 */
import { centavos, decimal } from '../../../app/core/dinheiro';
import { OperacaoMovimentacao, TipoMovimentacao } from '../../../app/stock/movimentacao';
import type { Business } from '../../business/business';
import { idDe } from '../catalogo';
import { pagarCompra } from './contas';
import type { Sorteio } from './sorteio';

/** Who sells what, with the price of one unit in reais. What nobody sells here is hard to get these days. */
const PRECOS: Record<string, Record<string, number>> = {
  'Laticínios Serra Clara': { Mussarela: 42.9, 'Presunto cozido': 31.5 },
  'Hortifrúti do Vale': { 'Tomate italiano': 8.9, Manjericão: 3.5 },
  'Açougue Três Irmãs': { 'Carne moída': 36.9, Hambúrguer: 4.2, Frango: 21.5 },
  'Distribuidora Boa Taça': {
    'Refrigerante lata': 2.9,
    'Água mineral 500 ml': 1.2,
    Chope: 11.5,
    'Vinho tinto': 34,
  },
  'Atacado Planalto': {
    'Farinha de trigo 00': 5.2,
    'Molho de tomate': 9.8,
    'Azeite de oliva': 46,
    'Caixa de pizza grande': 2.1,
    Tiramisù: 8.5,
  },
};

/** Buys what runs short, at prices that change from time to time. */
export class Compras {
  constructor(
    private readonly business: Business,
    private readonly local: string,
    private readonly sorteio: Sorteio,
  ) {}

  repor(): void {
    for (const [fornecedor, precos] of Object.entries(PRECOS)) {
      const valores = Object.entries(precos).map(([nome, preco]) => this.comprar(nome, preco));
      // Summed in whole cents and divided at the end, so that fractions of reais don't pile up. A
      // sum of 0 means nothing ran short, and no expense is booked.
      const valor = valores.reduce((soma, parte) => soma + centavos(parte), 0) / 100;
      if (valor) pagarCompra(this.business, this.local, fornecedor, valor);
    }
  }

  /** Answers what it has cost. */
  private comprar(nome: string, preco: number): number {
    const { clock, insumos, movimentos } = this.business;
    // Each name in PRECOS needs a stock item under idDe(nome); without one the next line would
    // throw.
    const insumo = insumos.buscar(this.local, idDe(nome))!;
    // With a minimum of 5, anything above 7.5 is enough; at 7.5 or less, 10 more are bought,
    // whatever is left.
    if (insumo.quantidade > insumo.quantidadeMinima * 1.5) return 0;
    const quantidade = insumo.quantidadeMinima * 2;
    // A draw of 104 turns a price of 21.50 into 22.36.
    const precoCusto = decimal(preco * (this.sorteio.inteiro(96, 106) / 100));
    const data = clock.now();
    const compra = { operacao: OperacaoMovimentacao.ENTRADA, tipo: TipoMovimentacao.COMPRA, quantidade, precoCusto };
    movimentos.registrar(this.local, insumo, { ...compra, data }, data);
    return precoCusto * quantidade;
  }
}
