import type { ProdutoPedido } from '../../app/orders/produto-pedido';
import { itensPorUnidade } from '../../app/stock/limites-de-estoque';
import type { Consumo, Estocado } from './estoque-guardado';

/** What the lines of an order take from the stock. */
export function consumir(produtos: ProdutoPedido[] | null | undefined): Consumo {
  const consumo: Consumo = { produtos: {}, itens: {} };
  const somar = (de: Estocado, id: string, quantidade: number) => {
    consumo[de][id] = (consumo[de][id] ?? 0) + quantidade;
  };
  for (const { produto, qnt, peso, opcoes } of produtos ?? []) {
    somar('produtos', produto.id, peso ?? qnt ?? 1);
    for (const { item, qnt: porUnidade } of (opcoes ?? []).flatMap(itensPorUnidade)) {
      somar('itens', item.id, porUnidade * (qnt ?? 1));
    }
  }
  return consumo;
}
